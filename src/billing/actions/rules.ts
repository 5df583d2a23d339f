import type { Translate } from '@/core/i18n';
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

export const ageColor = (days: number) => (days > 30 ? TONES.darkRed : days > 7 ? TONES.orange : TONES.darkGreen);

export function ageLabel(days: number, t: Translate) {
  if (days === 0) return t('Today');
  return days === 1 ? t('Yesterday') : `${days} ${t('days')}`;
}
