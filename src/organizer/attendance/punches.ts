/** Punches: how they are told apart, whose they are and when they are made. */
import type { TextKey } from '@/core/i18n';
import { finder } from '@/core/text/finder';
import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { formatDate, formatTime } from '@/core/time/days';

import type { AttendancePunch, AttendanceWorker, PunchType } from '../api/attendance';

const LEAVING = '#c0392b';

export const PUNCH_TYPES: { value: PunchType; label: TextKey; color: string }[] = [
  { value: 'IN', label: 'IN', color: TONES.darkGreen },
  { value: 'OUT', label: 'OUT', color: LEAVING },
];

/** Whatever is no coming looks like a going. */
export const punchLook = (type: string): { glyph: GlyphName; color: string } =>
  type === 'IN' ? { glyph: 'login', color: TONES.darkGreen } : { glyph: 'logout', color: LEAVING };

/** Where somebody belongs: "M-014 · Workshop · Team B". */
export const placeOf = (of: Pick<AttendancePunch, 'matricule' | 'service_name'> & { team_name?: string }) =>
  [of.matricule || '—', of.service_name, of.team_name].filter(Boolean).join(' · ');

/** Day and hour of one and the same moment: read apart, around midnight they would be a day from each other. */
export const momentOf = (now: Date) => ({
  punch_date: formatDate(now),
  punch_hour: `${formatTime(now)}:${String(now.getSeconds()).padStart(2, '0')}`,
});

export function findWorkers(workers: readonly AttendanceWorker[], search: string) {
  const isFound = finder(search);
  return workers.filter(({ fullname, matricule, badge_number }) => isFound(fullname, matricule, badge_number));
}
