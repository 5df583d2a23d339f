import type { State } from '../../world/days';
import type { Vehicle } from '../../world/fleet_types';
import { fuelOf, fuelUsed, refilled } from '../../world/fuel';
import type { Trip } from '../../world/history';
import { bars, curve } from '../drawings/charts';
import type { Point } from '../drawings/shapes';
import { daily, driving, place, sum, trips } from '../facts';
import { byVehicle, inGroups } from '../sections';
import type { Report, Row } from '../types';

const levelAt = (vehicle: Vehicle, state: State) => (fuelOf(vehicle, state) / vehicle.tank) * 100;

/** What some trips burnt, what was put in on them, and what was left afterwards. */
function fuel(vehicle: Vehicle, driven: Trip[]): Row {
  const last = driven.at(-1)?.to;
  return Object.assign(driving(driven), {
    fuel_used: sum(driven, ({ km }) => fuelUsed(vehicle, km)),
    refill: sum(driven, ({ from, to }) => refilled(vehicle, from, to)),
    volume: last && fuelOf(vehicle, last),
    level: last && levelAt(vehicle, last),
  });
}

export const FUEL_REPORTS: Record<string, Report> = {
  FuelSummary: {
    french: 'Synthèse du carburant',
    table: (run) => ({
      columns: ['group_name', 'tag', 'trips', 'dist', 'trip_dur', 'fuel_used', 'refill', 'volume', 'level'],
      sections: inGroups(
        byVehicle(run, (vehicle) => {
          const driven = trips(run, vehicle);
          return driven.length ? [fuel(vehicle, driven)] : [];
        }),
      ),
    }),
  },
  FuelDetails: {
    french: 'Détail du carburant',
    table: (run) => ({
      columns: ['tag', 'start_date', 'end_date', 'stp_loc', 'dist', 'fuel_used', 'refill', 'volume', 'level'],
      sections: byVehicle(run, (vehicle) =>
        trips(run, vehicle).map((trip) => Object.assign(fuel(vehicle, [trip]), { stp_loc: place(run, trip.to) })),
      ),
    }),
  },
  FuelLevelGraph: {
    french: 'Graphique du niveau de carburant',
    table: (run) => ({
      columns: ['tag', 'date', 'level', 'volume', 'odo', 'info', 'location'],
      layout: 'paged',
      sections: byVehicle(run, (vehicle) => {
        const driven = trips(run, vehicle);
        const rows = driven.map(({ from, to }) => {
          const level = levelAt(vehicle, to);
          const change = level - levelAt(vehicle, from);
          const word = change > 0 ? run.say('Refill +', 'Plein +') : run.say('Drop ', 'Baisse ');
          const info = Math.abs(change) < run.option('alarmlevel') ? '' : `${word}${Math.round(change)} %`;
          return { date: to.at, level, volume: fuelOf(vehicle, to), odo: to.km, info, location: place(run, to) };
        });
        const points = () =>
          driven.flatMap(({ from, to }) => [from, to]).map((state): Point => [state.at, levelAt(vehicle, state)]);
        return { rows, drawing: curve('level', run.say, run.entry.color, points) };
      }),
    }),
  },
  FuelUsageGraph: {
    french: 'Graphique de la consommation',
    table: (run) => ({
      columns: ['tag', 'day', 'trips', 'dist', 'fuel_used', 'refill', 'level'],
      sections: byVehicle(run, (vehicle) => {
        const rows = daily(run, trips(run, vehicle), (ofDay) => fuel(vehicle, ofDay));
        return { rows, drawing: bars(rows, 'day', 'fuel_used', run.say, run.entry.color) };
      }),
    }),
  },
};
