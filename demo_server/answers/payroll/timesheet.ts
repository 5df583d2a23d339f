/*
 * Sums up a worker's week for the timesheet. The punches are paired into stints by stintsOf,
 * weekOf groups these by the day on which they began, and the totals, overtime, night hours,
 * absences and late arrivals all follow from those seven days.
 */
import { midnight } from '../../world/clock';
import { HOUR, MINUTE } from '../../world/days';
import type { Fleet } from '../../world/world';
import { serviceOf, type Worker } from './people';
import { stintsOf, type Stint } from './punches';

const DAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'] as const;

/** Hours beyond these in a week are paid at 120, 130 and 140 %. */
const [WEEK, FIRST_BAND, SECOND_BAND] = [40, 48, 56];
const LATE_AFTER = 15 * MINUTE;

const hours = (milliseconds: number) => Math.round((milliseconds / HOUR) * 100) / 100;

/** The part of a stint between 22:00 and 06:00. */
function atNight({ from, to }: Stint) {
  let night = 0;
  // Starts a day early, since the night that began the evening before lasts until 06:00 of the
  // stint's own day. A stint from 19:00 to 04:00 overlaps 22:00 to 06:00 by 6 hours.
  for (let day = midnight(from, -1); day < to; day = midnight(day, 1))
    night += Math.max(0, Math.min(to, day + 30 * HOUR) - Math.max(from, day + 22 * HOUR));
  return night;
}

function isLate({ from }: Stint) {
  const since = from - midnight(from);
  // Shifts begin at 8 or 19. Coming at 8:20 is late, at 8:15 sharp it is not, and from 10:00 on it
  // no longer counts as late.
  return [8, 19].some((begins) => since > begins * HOUR + LATE_AFTER && since < (begins + 2) * HOUR);
}

/** A worker's week from its Monday. A stint counts for the day on which it began. */
export function weekOf(fleet: Fleet, worker: Worker, monday: number, now: number) {
  const days = DAYS.map((name, index) => {
    const day = midnight(monday, index);
    const stints = stintsOf(fleet, worker, day, midnight(day, 1), now);
    return { name, day, stints, worked: hours(stints.reduce((sum, { from, to }) => sum + to - from, 0)) };
  });
  // The sum of the days as they are shown.
  const total = Math.round(days.reduce((sum, { worked }) => sum + worked, 0) * 100) / 100;
  const sunday = days[6]?.worked ?? 0;
  // Sunday is left out, being paid in a band of its own. With 60 hours, 5 of them on Sunday, 55
  // remain: 8 at 120 %, 7 at 130 % and none at 140 %.
  const beyond = (from: number, to = Infinity) =>
    Math.round(Math.max(0, Math.min(total - sunday, to) - from) * 100) / 100;
  // Days before hiring or after leaving cannot be absences; nor can weekends, whose names begin
  // with "s", or today, which is not over yet.
  const employed = days.filter(({ day }) => day >= worker.hired && day <= worker.left);
  return {
    worker_id: worker.id,
    fullname: worker.fullname || null,
    matricule: worker.matricule,
    team_name: serviceOf(worker).team,
    total_hours: total,
    ...Object.fromEntries(days.map(({ name, worked }) => [`${name}_hours`, worked])),
    overtime_120: beyond(WEEK, FIRST_BAND),
    overtime_130: beyond(FIRST_BAND, SECOND_BAND),
    overtime_140: beyond(SECOND_BAND),
    // Sundays.
    overtime_150: sunday,
    night_hours: hours(days.flatMap(({ stints }) => stints).reduce((sum, stint) => sum + atNight(stint), 0)),
    absences: employed.filter(({ day, name, stints }) => day < midnight(now) && !name.startsWith('s') && !stints.length)
      .length,
    lates: days.filter(({ stints }) => stints[0] && isLate(stints[0])).length,
  };
}
