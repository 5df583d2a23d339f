/*
 * Reports on the time vehicles spend in zones and the journeys between them. All three start from
 * stays, which applies the run's period to the zones it is given. Two list the stays themselves
 * with a least length, and the third pairs them up in travels.
 */
import { MINUTE, stateAt } from '../../world/days';
import type { Vehicle } from '../../world/fleet_types';
import { staysOf, type Stay } from '../../world/zone_stays';
import type { Zone } from '../../world/zones';
import { chosenZones } from '../facts';
import { byVehicle } from '../sections';
import type { Report, Row, Run } from '../types';

const stays = (run: Run, vehicle: Vehicle, zones: Zone[]) => staysOf(vehicle, zones, run.period, run.now);

const stayRow = ({ zone, from, to }: Stay): Row => ({ zone: zone.name, datein: from, dateout: to, delayin: to - from });

/** Each way from a zone to the next one, or each round that comes back to the zone it left by way of another. */
function travels(visited: Stay[], rounds: boolean): [left: Stay, reached: Stay][] {
  const found: [Stay, Stay][] = [];
  let left: Stay | undefined;
  let away = false;
  for (const stay of visited) {
    // For single ways, the visits A, B, A give A to B and B to A. For rounds, A, B, C, A give one
    // pair from the first A to the last, and A, A gives none, as no other zone lies between.
    const same = stay.zone === left?.zone;
    // Where zones overlap, a stay may begin before the other has ended; no journey lies between
    // them, so no pair is made.
    if (left && stay.from >= left.to && (rounds ? same && away : !same)) found.push([left, stay]);
    away = rounds && !!left && !same;
    // During a round the departure is held until the vehicle is back, so the first zone visited
    // stays the base for the whole list.
    if (!away) left = stay;
  }
  return found;
}

export const ZONE_REPORTS: Record<string, Report> = {
  GeozoneByVehicles: {
    french: 'Séjours dans les géozones',
    table: (run) => ({
      columns: ['tag', 'zone', 'datein', 'dateout', 'delayin', 'driver'],
      sections: byVehicle(run, (vehicle) =>
        stays(run, vehicle, chosenZones(run))
          .filter(({ from, to }) => to - from >= run.option('delayinzone') * MINUTE)
          .map(stayRow),
      ),
    }),
  },
  GeozoneWithDelayByVehicles: {
    french: 'Délais dans les géozones',
    table: (run) => ({
      columns: ['tag', 'zone', 'datein', 'dateout', 'delayin', 'ndelay', 'duration', 'driver'],
      sections: byVehicle(run, (vehicle) =>
        stays(
          run,
          vehicle,
          chosenZones(run).filter((zone) => zone.max_tinzone > 0),
        )
          .filter(({ from, to }) => to - from >= run.option('delayinzone') * MINUTE)
          .map((stay) => {
            // The limit is in minutes. A stay of 50 with 30 allowed shows 20, and a shorter one
            // keeps its row with 0.
            const allowed = stay.zone.max_tinzone * MINUTE;
            return { ...stayRow(stay), ndelay: allowed, duration: Math.max(0, stay.to - stay.from - allowed) };
          }),
      ),
      note: run.say('Duration is the time beyond what is allowed.', 'La durée est le dépassement du temps permis.'),
    }),
  },
  GeozoneTrips: {
    french: 'Trajets entre géozones',
    table: (run) => ({
      columns: ['tag', 'zone_out', 'dateout', 'zone_in', 'datein', 'duration', 'dist', 'driver'],
      sections: byVehicle(run, (vehicle) =>
        travels(stays(run, vehicle, chosenZones(run)), run.option('rotation') === 1).map(([left, reached]) => ({
          zone_out: left.zone.name,
          dateout: left.to,
          zone_in: reached.zone.name,
          datein: reached.from,
          duration: reached.from - left.to,
          dist: stateAt(vehicle, reached.from).km - stateAt(vehicle, left.to).km,
        })),
      ),
    }),
  },
};
