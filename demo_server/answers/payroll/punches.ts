/** When people came and went. The past follows from chance, as everywhere; what is entered is kept beside it. */
import { midnight } from '../../world/clock';
import { DAY, HOUR, MINUTE } from '../../world/days';
import { perAccount } from '../../world/kept';
import { between, chance } from '../../world/random';
import type { Fleet } from '../../world/world';
import { TECHNICAL } from '../organizer/staff';
import type { Worker } from './people';

export interface Punch {
  id: number;
  worker: number;
  at: number;
  type: 'IN' | 'OUT';
  source: string;
}

/** Time from a coming to a going. */
export interface Stint {
  from: number;
  to: number;
}

/** Nobody stays longer; who seems to has forgotten to clock out. */
const LONGEST = 16 * HOUR;

export const enteredOf = perAccount((): Punch[] => []);

/** A number for each calendar day. */
function numberOf(day: number) {
  const date = new Date(day);
  return Math.round(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY);
}

/** Hours of the day's shift from midnight, or nothing on a day off. Dispatchers watch every other week at night. */
function shiftOf({ id, category, position, hired, left }: Worker, day: number) {
  if (day < hired || day > left) return undefined;
  const number = numberOf(day);
  const weekday = new Date(day).getDay();
  const week = Math.floor((number + 3) / 7);
  const isWeekend = weekday === 0 || weekday === 6;
  // Vehicles drive on Sundays too: some technicians come then, and the others on the Saturday.
  const turn = (id + week) % 2 ? 6 : 0;
  const isOff = isWeekend && (category !== TECHNICAL || weekday !== turn);
  if (isOff || chance(id, number, 511) < 0.04) return undefined;
  if (position === 'Dispatcher' && week % 2) return { begins: 19, ends: 28, breaks: false };
  if (isWeekend) return { begins: weekday ? 8 : 7, ends: 13, breaks: false };
  return { begins: 8, ends: category === TECHNICAL ? 17.5 : 17, breaks: category !== TECHNICAL };
}

function ofDay(worker: Worker, day: number): Punch[] {
  const shift = shiftOf(worker, day);
  if (!shift) return [];
  const number = numberOf(day);
  const around = (low: number, high: number, key: number) => between(low, high, worker.id, number, key) * MINUTE;
  const isLate = chance(worker.id, number, 512) < 0.09;
  const hour = (hours: number) => day + hours * HOUR;
  const times = [
    hour(shift.begins) + (isLate ? around(18, 75, 513) : around(-24, 6, 513)),
    ...(shift.breaks ? [hour(12.5) + around(-10, 15, 514), hour(13.25) + around(-8, 12, 515)] : []),
    hour(shift.ends) + around(-4, 70, 516),
  ];
  const source = worker.category === TECHNICAL ? 'MOBILE' : 'BADGE';
  return times.map((at, index) => ({
    id: (number - 18_000) * 12_000 + worker.place * 4 + index + 1,
    worker: worker.id,
    at: Math.floor(at / 1000) * 1000,
    type: index % 2 ? 'OUT' : 'IN',
    source,
  }));
}

/** A worker's punches from one moment up to another, which is not in the future; oldest first. */
export function punchesOf(fleet: Fleet, worker: Worker, from: number, to: number): Punch[] {
  const found = enteredOf(fleet).filter((punch) => punch.worker === worker.id);
  // Who works at night goes home on the next day.
  for (let day = midnight(from, -1); day < to; day = midnight(day, 1)) found.push(...ofDay(worker, day));
  return found.filter(({ at }) => at >= from && at < to).sort((a, b) => a.at - b.at);
}

/** Every stint that began from one moment up to another. Who is still there has worked until `now`. */
export function stintsOf(fleet: Fleet, worker: Worker, from: number, to: number, now: number): Stint[] {
  const stints: Stint[] = [];
  let came: number | undefined;
  for (const { at, type } of punchesOf(fleet, worker, from, Math.min(to + LONGEST, now + 1))) {
    if (type === 'IN' && at < to) came = at;
    if (type === 'OUT' && came !== undefined) {
      if (at - came <= LONGEST) stints.push({ from: came, to: at });
      came = undefined;
    }
  }
  if (came !== undefined && now - came <= LONGEST) stints.push({ from: came, to: now });
  return stints;
}
