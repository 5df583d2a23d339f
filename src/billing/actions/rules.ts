import { TONES } from '@/kit';

/** The server names the kinds freely, in French; the first stem that a name holds decides. */
const KINDS = [
  { stem: 'recouvr', color: TONES.darkRed },
  { stem: 'relance', color: TONES.orange },
  { stem: 'visite', color: TONES.darkGreen },
  { stem: 'factur', color: TONES.blue },
] as const;

export const kindColor = (typename: string) =>
  KINDS.find(({ stem }) => typename.toLowerCase().includes(stem))?.color ?? TONES.gray;

/** How long ago an action was taken; the label is a text for `t`, with its count before it. */
export function ageOf(days: number): { count?: number; label: string; color: string } {
  const color = days > 30 ? TONES.darkRed : days > 7 ? TONES.orange : TONES.darkGreen;
  if (days === 0) return { label: 'Today', color };
  if (days === 1) return { label: 'Yesterday', color };
  return { count: days, label: 'days', color };
}
