import { readDate } from '@/core/time/days';

/** What a vehicle is called, also one without a plate. */
export const vehicleLabel = ({ vindex, tag }: { vindex: number; tag: string }) => tag || `#${vindex}`;

/** A kind of fuel event, as an English text for `t`: "low_level" is "Low level". */
export const eventName = (type: string) => (type.charAt(0).toUpperCase() + type.slice(1)).replaceAll('_', ' ');

/** The day as a chart has room for it: "2027-05-03" is "03/05". What is no day is shown as it came. */
export function dayLabel(day: string) {
  const date = readDate(day);
  return date ? [date.getDate(), date.getMonth() + 1].map((part) => String(part).padStart(2, '0')).join('/') : day;
}
