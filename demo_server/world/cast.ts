import { localHour } from './clock';
import { DAY, HOUR, MINUTE, stateAt } from './days';
import type { Group, Habit, Vehicle } from './fleet_types';
import { KINDS, type Kind } from './kinds';
import { corners, crossingAt, makeVehicle, sendOut } from './vehicle_seed';

/** Groups that the main demonstration has beside those of its trade. */
export const CAST_GROUPS = ['Workshop'];

const PARKED: Habit = { begins: 0, hours: 0, days: 7, stops: [1, 2], hasty: 0 };
const FAR_APART = [
  'Gare routière',
  'Aérogare',
  'Université',
  'Hôpital de la Lagune',
  'Centre commercial',
  'Marché aux poissons',
  'Scierie du Fleuve',
  'Stade municipal',
];
const CAMERAS = { cameras: 4, immobiliser: true, carAlarm: true };
const AWAKE = { sleeps: false, spans: false };

/**
 * Lines of the shared taxis. Each takes some 23 minutes of its half hour, and they leave ten minutes apart, so that two
 * are always on the road. They belong to the first group, since the map opens on that one.
 */
const LINES = [
  ['Entrepôt Makéa', 'Port de pêche'],
  ['Centre commercial', 'Péage Est'],
  ['Usine de cacao', 'Entrepôt Makéa'],
];
const LINE_SHIFTS = [6, 14, 22];

/**
 * The vehicles of the main demonstration that a test can rely on, whatever the hour and the weekday. None of them
 * loses the network or a trip's path by chance; any other vehicle may, and may have its day off.
 *
 *     101      taxi with every fitting; works each day from 07:00 to about 16:00, so that yesterday is always full
 *     102      fell silent while it drove, some hours before the start
 *     103      silent for three days
 *     104      on the road at the start, with an SOS
 *     105      parked, with a low battery
 *     106      parked, with every fitting
 *     107      has never had a fix
 *     108      on the road at the start, with an immobiliser; brakes harshly some three minutes later
 *     152-160  shared taxis on fixed lines, in three shifts of three; each way leads past a road sign that the driving
 *              assistant knows and through the port's zone, two of three faster than it allows
 *
 * Their camera units, which answer at any hour. Recordings last a minute; channel 1 has sound.
 *
 *     101      JT/T, four cameras, streams at once; recordings by file name. Every day has, at midnight, an event
 *              without a place and with a picture, then one on each drive (see `CAMERA_KINDS`): the first, a forward
 *              collision, with a clip; the third with a ".ts" clip; the fifth with a clip that the main server lacks.
 *              A snapshot of the day before the start has no event.
 *     106      JT/T, four cameras, streams at once; no recordings, events or files
 *     110      the other kind, two cameras: one command (camid 3), "STARTING", pictures 5 s later
 *     112      JT/T with mask 5 (channels 1 and 3), streams at once; recordings by span of time
 *     113      JT/T, four cameras, "STARTING", pictures 5 s later; records round the clock, by span of time
 *     128      two cameras; its unit alone never answers
 *     5000007  of the user "large": 5000 stored files, some 180 events a day
 */
export function castVehicles(vehicles: Vehicle[], groups: Group[], now: number) {
  const cast = (vindex: number, kind: Kind, group: string, fitted: Partial<Vehicle> = {}) => {
    const vehicle = vehicles.find((one) => one.vindex === vindex);
    const id = groups.find(({ name }) => name === group)?.id;
    if (!vehicle || !id) throw new Error(`The demonstration has no vehicle ${vindex} or no group "${group}".`);
    return Object.assign(vehicle, makeVehicle(vehicle.account, vindex, kind, id, now), { steady: true }, fitted);
  };
  const { car, taxi, truck, van } = KINDS;
  const farApart = [...FAR_APART.map(crossingAt), ...corners];

  cast(101, taxi, 'City taxis', {
    ...CAMERAS,
    tag: 'LT 101 AA CAM',
    unit: { ...AWAKE, watchful: true },
    habit: { begins: localHour(7, now), hours: 9.2, days: 7, stops: [10, 35], hasty: 0.1 },
    calls: farApart,
  });
  const lost = cast(102, van, 'Deliveries');
  lost.habit.days = 7;
  lost.silentFrom = lastDriving(lost, now - 3 * HOUR);
  cast(103, truck, 'Workshop', { habit: PARKED, silentFrom: now - 3 * DAY });
  sendOut(cast(104, taxi, 'City taxis', { calls: farApart, standing: { code: 307, from: now - MINUTE } }), now);
  cast(105, van, 'Workshop', { habit: PARKED, standing: { code: 200, from: now - 2 * HOUR } });
  cast(106, car, 'Management', { ...CAMERAS, tag: 'LT 106 BV_CAM', habit: PARKED, unit: AWAKE });
  cast(107, van, 'Workshop', { habit: PARKED, silentFrom: 0 });
  sendOut(cast(108, truck, 'Trucks', { calls: [...farApart].reverse(), immobiliser: true }), now);

  fitCameras(vehicles, 110, 2, { sleeps: true });
  fitCameras(vehicles, 112, 4, { sleeps: false, spans: true, mask: 5 });
  fitCameras(vehicles, 113, 4, { sleeps: true, spans: true, recordsAlways: true });
  fitCameras(vehicles, 128, 2, { offline: true });

  let vindex = 152;
  for (const hour of LINE_SHIFTS)
    LINES.forEach((ends, line) =>
      cast(vindex++, taxi, 'City taxis', {
        habit: { begins: localHour(hour + line / 6, now), hours: 9, days: 7, stops: [5, 10], hasty: 0, every: 30 },
        calls: ends.map(crossingAt),
      }),
    );
}

export const castLargeFleet = (vehicles: Vehicle[]) => fitCameras(vehicles, 5_000_007, 4, { keptFiles: 5000 });

function fitCameras(vehicles: Vehicle[], vindex: number, cameras: number, unit: Vehicle['unit']) {
  const vehicle = vehicles.find((one) => one.vindex === vindex);
  if (!vehicle) throw new Error(`The demonstration has no vehicle ${vindex}.`);
  Object.assign(vehicle, { cameras, unit, steady: true });
}

function lastDriving(vehicle: Vehicle, before: number) {
  let moment = before;
  while (stateAt(vehicle, moment).speed <= 20 && moment > before - 2 * DAY) moment -= MINUTE;
  return moment;
}
