/** From the rating rule to what its form holds, and back. */
import type { TextKey } from '@/core/i18n';
import { alarmIcon } from '@/fleet/api/alarms';
import { numberText, readNumber, TONES } from '@/kit';

import type { ScoreSettings } from '../../api/score_settings';

/** One event of the kind costs the driver so many points. */
export const PENALTIES = [
  { code: 300, label: 'Impact', glyph: alarmIcon(300), color: TONES.darkRed },
  { code: 301, label: 'Overspeed', glyph: alarmIcon(301), color: '#ea580c' },
  { code: 302, label: 'Idling', glyph: alarmIcon(302), color: '#ca8a04' },
  { code: 304, label: 'Harsh braking', glyph: alarmIcon(304), color: '#0891b2' },
  { code: 305, label: 'Harsh acceleration', glyph: alarmIcon(305), color: '#0d9488' },
  { code: 306, label: 'Harsh cornering', glyph: alarmIcon(306), color: '#7c3aed' },
  { code: 400, label: 'Engine overspeed', glyph: 'engine', color: '#c026d3' },
  { code: 403, label: 'High engine torque', glyph: 'cogs', color: '#db2777' },
] as const;

const FIGURES = [{ code: 'totalscore', label: 'Monthly max score' }, ...PENALTIES] as const;
type Figure = (typeof FIGURES)[number]['code'];

/** Numbers are held as they are typed. */
export type RuleDraft = Omit<ScoreSettings, Figure> & Record<Figure, string>;

export const LIMITS = { min: 0 };

export function draftOf(rule: ScoreSettings): RuleDraft {
  const typed = FIGURES.map(({ code }) => [code, numberText(rule[code])]);
  return { ...rule, ...Object.fromEntries(typed) };
}

/** Why it cannot be saved, and the field that it is about. */
export function faultOf(draft: RuleDraft): { label: TextKey; error: TextKey } | undefined {
  if (!draft.rulename.trim()) return { label: 'Rule Name', error: 'This field is required' };
  const [fault] = FIGURES.flatMap(({ code, label }) => {
    const { error } = readNumber(draft[code], LIMITS);
    return error ? [{ label, error }] : [];
  });
  return fault;
}

/** An empty field costs nothing. */
export function ruleOf(draft: RuleDraft): ScoreSettings {
  const read = FIGURES.map(({ code }) => [code, readNumber(draft[code], LIMITS).value ?? 0]);
  return { ...draft, ...Object.fromEntries(read) };
}
