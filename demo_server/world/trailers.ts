import { DAY, dayOf, HOUR, legsOf, ownTime, realTime, stateAt } from './days';
import type { Vehicle } from './fleet_types';
import type { Period } from './history';
import { perAccount } from './kept';
import { chance } from './random';

export interface Trailer {
  id: number;
  name: string;
  /** The one vehicle that takes it along; it waits at that one's depot otherwise. */
  tractor: Vehicle;
}

const MOST_TRAILERS = 6;

export const trailersOf = perAccount(({ vehicles }): Trailer[] => {
  const working = vehicles.filter(({ habit, silentFrom }) => habit.hours && silentFrom === undefined);
  const trucks = working.filter(({ type }) => type === 'Truck');
  return (trucks.length ? trucks : working)
    .slice(0, MOST_TRAILERS)
    .map((tractor, index) => ({ id: index + 1, name: `Trailer ${index + 1}`, tractor }));
});

const TAKEN_ALONG = 0.75;

/** The shifts for which a trailer was coupled and that reach into a period. One that is not over ends with the period. */
export function couplingsOf({ tractor }: Trailer, period: Period): (Period & { over: boolean })[] {
  const couplings = [];
  const last = dayOf(tractor, ownTime(tractor, period.to));
  for (let day = dayOf(tractor, ownTime(tractor, period.from)); day <= last; day++) {
    const legs = legsOf(tractor, day);
    const [first, final] = [legs[0], legs.at(-1)];
    if (!first || !final || chance(tractor.vindex, day, 91) > TAKEN_ALONG) continue;
    const [from, to] = [realTime(tractor, first.start), realTime(tractor, final.end)];
    if (from <= period.to && to > period.from)
      couplings.push({ from, to: Math.min(to, period.to), over: to <= period.to });
  }
  return couplings;
}

/** Where a trailer is at a moment, and since when it has been coupled or unhitched. */
export function trailerAt(trailer: Trailer, at: number) {
  const { tractor } = trailer;
  const last = couplingsOf(trailer, { from: at - 14 * DAY, to: at }).at(-1);
  if (last && !last.over) return { coupled: true, since: last.from, state: stateAt(tractor, at) };
  // Its tractor is at the depot whenever a day of its own begins.
  const dawn = dayOf(tractor, ownTime(tractor, at)) * DAY + tractor.habit.begins * HOUR;
  return { coupled: false, since: last?.to, state: stateAt(tractor, last?.to ?? realTime(tractor, dawn)) };
}
