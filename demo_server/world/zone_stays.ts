import { realTime, stateAt } from './days';
import type { Vehicle } from './fleet_types';
import { legsIn, recorded, type Period } from './history';
import { inZone } from './places';
import type { Route } from './routes';
import type { Zone } from './zones';

/** Cut to the period that was asked for. */
export interface Stay extends Period {
  zone: Zone;
}

const borders = new WeakMap<Route, Map<string, number[]>>();

/** The spots of a route at which it enters or leaves a zone. Many vehicles share a route, on many days. */
function bordersOf(route: Route, zone: Zone): number[] {
  let known = borders.get(route);
  if (!known) borders.set(route, (known = new Map()));
  let found = known.get(zone.vertex);
  if (!found) {
    const inside = route.spots.map((spot) => inZone(zone, spot));
    found = inside.flatMap((is, index) => (index && is !== inside[index - 1] ? [index] : []));
    known.set(zone.vertex, found);
  }
  return found;
}

/** Every time that a vehicle was in one of the zones, standing or driving through, oldest first. */
export function staysOf(vehicle: Vehicle, zones: readonly Zone[], period: Period, now: number): Stay[] {
  const known = recorded(vehicle, period, now);
  if (!known) return [];
  const legs = legsIn(vehicle, known);
  const first = legs[0]?.run.route.spots[0] ?? stateAt(vehicle, known.from).spot;
  const stays = zones.flatMap((zone) => {
    const crossed = legs.flatMap(({ run, start }) =>
      bordersOf(run.route, zone).map((index) => realTime(vehicle, Math.round(start + (run.times[index] ?? 0) * 1000))),
    );
    // Entries and exits take turns.
    const turns = inZone(zone, first) ? [known.from, ...crossed] : crossed;
    return turns.flatMap((entered, index) => {
      const [from, to] = [Math.max(entered, known.from), Math.min(turns[index + 1] ?? known.to, known.to)];
      return index % 2 === 0 && from < to ? [{ zone, from, to }] : [];
    });
  });
  return stays.sort((a, b) => a.from - b.from);
}
