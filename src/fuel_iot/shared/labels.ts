import { readDate } from '@/core/time/days';
import { fmtAmount } from '@/kit';

import type { FuelEvent } from '../api/monitoring';

/** What a vehicle is called, also one without a plate. */
export const vehicleLabel = ({ vindex, tag }: { vindex: number; tag: string }) => tag || `#${vindex}`;

/** A kind of fuel event, as an English text for `t`: "low_level" is "Low level". */
export const eventName = (type: string) => (type.charAt(0).toUpperCase() + type.slice(1)).replaceAll('_', ' ');

/** The day as a chart has room for it: "2027-05-03" is "03/05". What is no day is shown as it came. */
export function dayLabel(day: string) {
  const date = readDate(day);
  return date ? [date.getDate(), date.getMonth() + 1].map((part) => String(part).padStart(2, '0')).join('/') : day;
}

/** Litres as they were measured: whoever reviews a refill must see that it took something away. */
export function changeText(litres: number) {
  // Half a litre counts as a whole one in either direction.
  const whole = Math.round(Math.abs(litres));
  const sign = litres < 0 ? '−' : '+';
  return `${whole ? sign : ''}${fmtAmount(whole, { unit: 'L' })}`;
}

/** What came into a tank or went out of it; empty for an event that is no change, such as a low level. */
export function litresText({ event_type, volume_delta }: Pick<FuelEvent, 'event_type' | 'volume_delta'>) {
  const litres = Math.abs(volume_delta);
  const isGain = event_type === 'refill' || (volume_delta > 0 && event_type !== 'loss' && event_type !== 'theft');
  return Math.round(litres) ? changeText(isGain ? litres : -litres) : '';
}

export function levelsText({ level_before, level_after }: Pick<FuelEvent, 'level_before' | 'level_after'>) {
  const [before, after] = [Math.round(level_before), Math.round(level_after)];
  return before === after ? `${after}%` : `${before}% → ${after}%`;
}
