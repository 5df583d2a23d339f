/*
 * Reports on speed: peaks, excesses, the speed curve of a vehicle and its impacts. Excesses start
 * as alarms with code 301, which excesses turns into rows that can be added up. With the trips
 * beside them, excessesBy sums these by day, by month or for the whole period, depending on the
 * keyOf it is given. The curve is sampled from the vehicle's state, and charts are attached to the
 * section whose rows they show.
 */
import { dayText, midnight } from '../../world/clock';
import { speedingAfter } from '../../world/conduct';
import { stateAt } from '../../world/days';
import type { Vehicle } from '../../world/fleet_types';
import type { Trip } from '../../world/history';
import { between } from '../../world/random';
import { totalOf } from '../cells';
import { bars, curve } from '../drawings/charts';
import { BLUE, RED, type Point } from '../drawings/shapes';
import { alarms, daily, dayOfTrip, highest, moment, trips, workingDay } from '../facts';
import { byVehicle, groupBy, inGroups, vehicleNames } from '../sections';
import type { Report, Row, Run } from '../types';

/**
 * Shared among the trips of one curve, so its size hardly grows with the length of the period.
 */
const SPEED_SAMPLES = 900;
const TOTALS = ['overspeed', 'duration', 'max_sp', 'dist'] as const;

/**
 * Each excess carries overspeed 1, so a sum over that field is a count.
 */
function excesses(run: Run, vehicle: Vehicle) {
  const raised = alarms(run, vehicle).filter(({ code }) => code === 301);
  return raised.map((alarm) => {
    // The drive is followed no further than now, or than the moment the vehicle fell silent if
    // that came first. With ?? a silentFrom of 0 counts as a moment and is not replaced by now.
    const { top, lasted } = speedingAfter(alarm, Math.min(run.now, vehicle.silentFrom ?? run.now));
    return { date: alarm.at, day: midnight(alarm.at), overspeed: 1, duration: lasted, max_sp: top };
  });
}

/** Excesses beside the distance that was driven, for each day or month, or for the whole period. */
function excessesBy<Key extends string | number>(run: Run, vehicles: Vehicle[], keyOf: (day: number) => Key) {
  // Trips bring distance and top speed, excesses bring count and duration. They are put in one
  // list so that a day with trips and no excess still shows its distance.
  const parts = vehicles.flatMap((vehicle) => [
    ...trips(run, vehicle).map((trip) => ({ day: dayOfTrip(run, trip), dist: trip.km, max_sp: trip.top.speed })),
    ...excesses(run, vehicle),
  ]);
  // Groups come out in the order in which their keys first appear. Unsorted, a day with excesses
  // alone would follow all days with trips, and the days of several vehicles would be mixed.
  const groups = groupBy(
    parts.sort((a, b) => a.day - b.day),
    ({ day }) => keyOf(day),
  );
  // The zeros stand first so that real totals replace them; a group made of trips alone then shows
  // 0 excesses and not an empty cell.
  return [...groups].map(([key, some]) => ({ key, total: { overspeed: 0, duration: 0, ...totalOf(TOTALS, some) } }));
}

const monthly = (run: Run, vehicles: Vehicle[]): Row[] =>
  excessesBy(run, vehicles, (day) => dayText(day).slice(0, 7)).map(({ key, total }) => ({ ...total, month: key }));

/** Samples would miss the stops' edges and the peaks, so those are put in. */
function speedCurve(vehicle: Vehicle, driven: Trip[]): Point[] {
  // With 7 trips each gets 128 samples, whether long or short. Beyond 900 trips the share is 0 and
  // just start, peak and end remain. Without trips the division gives Infinity, which is never
  // used, as there is nothing to map.
  const each = Math.floor(SPEED_SAMPLES / driven.length);
  return driven.flatMap(({ from, to, top }) => {
    // The first sample falls on the start itself and the last stays one step short of the end.
    // Sorting then moves the peak to its place in time.
    const moments = Array.from({ length: each }, (_, index) => from.at + ((to.at - from.at) * index) / each);
    return [from.at, ...moments, top.at, to.at]
      .sort((a, b) => a - b)
      .map((at): Point => [at, stateAt(vehicle, at).speed]);
  });
}

export const SPEED_REPORTS: Record<string, Report> = {
  MaxSpeed: {
    french: 'Vitesses maximales',
    table: (run) => ({
      columns: ['tag', 'day', 'max_sp', 'splimit', 'date', 'location', 'driver'],
      sections: byVehicle(run, (vehicle) =>
        daily(run, trips(run, vehicle), (ofDay) => {
          // The row describes the moment of the day's highest peak, and max_sp is set after the
          // spread so that it is the trip's own figure.
          const top = highest(ofDay, (trip) => trip.top.speed)?.top;
          return top ? { ...moment(run, vehicle, top.at), max_sp: top.speed } : {};
        }),
      ),
    }),
  },
  SpeedViolationCharts: {
    french: 'Graphiques des excès de vitesse',
    table: (run) => ({
      columns: ['tag', 'day', ...TOTALS],
      sections: byVehicle(run, (vehicle) => {
        const rows = excessesBy(run, [vehicle], (day) => day).map(({ key, total }) => ({ ...total, day: key }));
        // Rows exist for days that were merely driven, so a vehicle is left out unless at least
        // one day has an excess.
        return rows.some(({ overspeed }) => overspeed)
          ? { rows, drawing: bars(rows, 'day', 'overspeed', run.say, RED) }
          : [];
      }),
    }),
  },
  SpeedViolationDetails: {
    french: 'Excès de vitesse',
    table: (run) => ({
      columns: ['tag', 'date', 'speed', 'splimit', 'max_sp', 'duration', 'location', 'driver'],
      sections: byVehicle(run, (vehicle) =>
        excesses(run, vehicle).map((row) => ({ ...row, ...moment(run, vehicle, row.date) })),
      ),
      note: run.say(
        'Top speed and duration are those of the whole drive.',
        'Vitesse max. et durée sont celles du trajet entier.',
      ),
    }),
  },
  SpeedViolationSummary: {
    french: 'Synthèse des excès de vitesse',
    table: (run) => ({
      columns: ['group_name', 'tag', 'driver', ...TOTALS],
      sections: inGroups(byVehicle(run, (vehicle) => excessesBy(run, [vehicle], () => 0).map(({ total }) => total))),
    }),
  },
  SpeedViolationMonthly: {
    french: 'Excès de vitesse par groupe et par mois',
    table: (run) => ({
      columns: ['group_name', 'month', ...TOTALS],
      sections: [...groupBy(run.vehicles, (vehicle) => String(vehicleNames(run, vehicle).group_name))].flatMap(
        ([title, vehicles]) => {
          // All vehicles of the group are summed together, so a month has one row however many
          // vehicles there are.
          const rows = monthly(run, vehicles).map((row) => ({ ...row, group_name: title }));
          return rows.length
            ? { title, says: 'group_name', rows, drawing: bars(rows, 'month', 'overspeed', run.say, RED) }
            : [];
        },
      ),
    }),
  },
  SpeedViolationMonthlyVehicle: {
    french: 'Excès de vitesse par véhicule et par mois',
    table: (run) => ({
      columns: ['group_name', 'tag', 'month', ...TOTALS],
      sections: inGroups(byVehicle(run, (vehicle) => monthly(run, [vehicle]))),
    }),
  },
  SpeedProfile: {
    french: 'Profil de vitesse',
    table: (run) => ({
      columns: ['tag', 'day', 'str_time', 'stp_time', 'dist', 'trip_dur', 'avgsp', 'max_sp'],
      sections: byVehicle(run, (vehicle) => {
        // Read once for both the rows and the curve, which is worked out in a callback.
        const driven = trips(run, vehicle);
        return {
          rows: daily(run, driven, workingDay),
          drawing: curve('speed', run.say, BLUE, () => speedCurve(vehicle, driven)),
        };
      }),
    }),
  },
  Impacts: {
    french: 'Chocs',
    effort: 0.6,
    // Impacts are the alarms with code 300. Both axes draw on the same vehicle and alarm key; the
    // last argument, 1 or 2, tells the draws apart.
    table: (run) => ({
      columns: ['tag', 'date', 'speed', 'x', 'y', 'location', 'driver'],
      sections: byVehicle(run, (vehicle) =>
        alarms(run, vehicle)
          .filter(({ code }) => code === 300)
          .map(({ at, key }) => ({
            ...moment(run, vehicle, at),
            x: between(1.5, 4, vehicle.vindex, key, 1),
            y: between(-1.5, 1.5, vehicle.vindex, key, 2),
          })),
      ),
    }),
  },
};
