/** What several reports ask of the fleet's past, for the period of a run. */
import { alarmName, ALARMS } from '../world/alarm_table';
import { midnight } from '../world/clock';
import { isOfCamera } from '../world/conduct';
import { HOUR, lastHeard, stateAt, type State } from '../world/days';
import { happenings, type Happening } from '../world/events';
import type { Vehicle } from '../world/fleet_types';
import { tripsIn, type Trip } from '../world/history';
import { addressOf, zoneAt } from '../world/places';
import { driverAt, speedLimit } from '../world/records';
import { zonesOf } from '../world/zones';
import { groupBy } from './sections';
import type { Row, Run } from './types';

/** As in the history, where nobody says otherwise. */
export const STOP_MINUTES = 5;

const countsAt = ({ driver }: Run, vehicle: Vehicle, at: number) =>
  driver === undefined || driverAt(vehicle, at) === driver;

export const trips = (run: Run, vehicle: Vehicle) =>
  tripsIn(run.fleet, vehicle, run.period, run.option('stperiod') || STOP_MINUTES, run.now).filter(({ from }) =>
    countsAt(run, vehicle, from.at),
  );

export const tripsOfAll = (run: Run, vehicles: Vehicle[]) =>
  vehicles.flatMap((vehicle) => trips(run, vehicle)).sort((a, b) => a.from.at - b.from.at);

export const alarms = (run: Run, vehicle: Vehicle) =>
  vehicle.silentFrom === 0
    ? []
    : happenings(run.fleet, vehicle, run.period.from, run.period.to).filter(({ at }) => countsAt(run, vehicle, at));

/** An address without the platform's marks for distance and zone, which only its clients read. */
export function place({ fleet }: Pick<Run, 'fleet'>, { spot, street }: State): string {
  const address = addressOf(spot, street).replace(/^\[\d+m\] /, '');
  const zone = zoneAt(fleet, spot);
  return !zone || address.includes(zone) ? address : `${address} (${zone})`;
}

export const sum = <T>(items: readonly T[], valueOf: (item: T) => number) =>
  items.reduce((all, item) => all + valueOf(item), 0);

export const highest = <T>(items: readonly T[], valueOf: (item: T) => number) =>
  items.reduce<T | undefined>(
    (best, item) => (best === undefined || valueOf(item) > valueOf(best) ? item : best),
    undefined,
  );

/** A trip belongs to the day on which it began, or to the period's first. */
export const dayOfTrip = ({ period }: Run, trip: Trip) => midnight(Math.max(trip.from.at, period.from));

/** One row for each day with trips. */
export const daily = (run: Run, driven: Trip[], rowOf: (ofDay: Trip[]) => Row): Row[] =>
  [...groupBy(driven, (trip) => dayOfTrip(run, trip))].map(([day, ofDay]) => Object.assign(rowOf(ofDay), { day }));

/** The figures of one trip, or of several together. */
export function driving(driven: readonly Trip[]): Row {
  const dist = sum(driven, ({ km }) => km);
  const time = sum(driven, ({ from, to }) => to.at - from.at);
  return {
    trips: driven.length,
    dist,
    trip_dur: time,
    stp_dur: sum(driven, ({ stopped }) => stopped),
    avgsp: time && dist / (time / HOUR),
    max_sp: highest(driven, ({ top }) => top.speed)?.top.speed ?? 0,
    start_date: driven[0]?.from.at,
    end_date: driven.at(-1)?.to.at,
  };
}

/** A day's work runs from its first start to its last arrival: the night after it is no stop. */
export const workingDay = (ofDay: Trip[]): Row => ({
  ...driving(ofDay),
  stp_dur: sum(ofDay.slice(0, -1), ({ stopped }) => stopped),
  str_time: ofDay[0]?.from.at,
  stp_time: ofDay.at(-1)?.to.at,
});

export const daysDriven = (run: Run, driven: Trip[]) => new Set(driven.map((trip) => dayOfTrip(run, trip))).size;

export const isOfDriverCamera = (wanted: number) => ALARMS.some(([code, type]) => code === wanted && type === 6);

export const ALARM_COLUMNS = ['overspeed', 'braking', 'accel', 'cornering', 'idling', 'impact', 'adrv'] as const;

export function alarmCounts(raised: readonly Happening[], scale = 1): Row {
  const count = (wanted: number) => raised.filter(({ code }) => code === wanted).length * scale;
  return {
    alarms: raised.length * scale,
    overspeed: count(301),
    braking: count(304),
    accel: count(305),
    cornering: count(306),
    idling: count(302),
    impact: count(300),
    adrv: raised.filter(isOfCamera).length * scale,
  };
}

/** Where a vehicle was at a moment, and how fast. */
export function moment(run: Run, vehicle: Vehicle, at: number): Row {
  const state = stateAt(vehicle, at);
  const [lat, lng] = state.spot;
  return {
    date: at,
    speed: state.speed,
    splimit: speedLimit(vehicle, state),
    odo: state.km,
    lat,
    lng,
    location: place(run, state),
  };
}

/** The last that the platform had heard of a vehicle by a moment. */
export function lastKnown(run: Run, vehicle: Vehicle, by = run.now): Row {
  const { say } = run;
  if (vehicle.silentFrom === 0) return { connected: false, stsicon: say('Never located', 'Jamais localisé') };
  const at = lastHeard(vehicle, by);
  const { moving, engine } = stateAt(vehicle, at);
  const row = moment(run, vehicle, at);
  const doing = moving
    ? say('Moving', 'En mouvement')
    : engine
      ? say('Idling', 'Au ralenti')
      : say('Stopped', 'À l’arrêt');
  const stsicon = at === by ? doing : say('Offline', 'Hors ligne');
  return { ...row, lastconnect: at, last_location: row.location, connected: at === by, stsicon };
}

/** The alarms of the chosen types, oldest first. */
export function alarmLog(run: Run, vehicles: Vehicle[]): Row[] {
  const wanted = run.chosen('alarmlist');
  return vehicles
    .flatMap((vehicle) => alarms(run, vehicle))
    .filter(({ code }) => wanted(code))
    .sort((a, b) => a.at - b.at)
    .map(({ vehicle, code, at, zone }) => {
      const row = moment(run, vehicle, at);
      const info = code === 301 ? `${row.speed} km/h > ${row.splimit} km/h` : zone;
      return Object.assign(row, { tag: vehicle.tag, alarm: alarmName(code, run.language), info });
    });
}

export function chosenZones(run: Run) {
  const wanted = run.chosen('zoneslist');
  return zonesOf(run.fleet).zones.filter(({ id }) => wanted(id));
}
