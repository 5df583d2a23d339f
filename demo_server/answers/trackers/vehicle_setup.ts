/** A vehicle with its tracker as one flat record: what the installers' wizard reads and writes as a whole. */
import { setOdometer, stateAt } from '../../world/days';
import { unitOf } from '../../world/camera_units';
import { fittedWith } from '../../world/fuel_configs';
import { perAccount } from '../../world/kept';
import { chance, pick } from '../../world/random';
import { typeOf } from './device_types';
import type { Tracker } from './managed';

type Value = string | number | boolean | null;
export type SetupRecord = Record<string, Value>;

/**
 * Fields that other records hold too. They are read and written there, so that all screens agree. The platform's two
 * tank voltages are named the wrong way round.
 */
const SHARED: Readonly<Record<string, readonly [owner: 'tracker' | 'vehicle', key: string]>> = {
  vehiculeid: ['vehicle', 'imei'],
  dev_type: ['tracker', 'type'],
  model: ['tracker', 'model'],
  tag: ['vehicle', 'tag'],
  tag2: ['vehicle', 'tag2'],
  is_clone: ['tracker', 'clone'],
  smsno: ['tracker', 'sim'],
  carrier_code: ['tracker', 'carrier'],
  packageid: ['tracker', 'package'],
  actived: ['tracker', 'active'],
  speed: ['vehicle', 'maxSpeed'],
  car_alarm: ['vehicle', 'carAlarm'],
  cons_mode: ['vehicle', 'fuelManaged'],
  cons_factor: ['vehicle', 'thirst'],
  tank_full: ['vehicle', 'tankEmpty'],
  tank_empty: ['vehicle', 'tankFull'],
};

function holder(tracker: Tracker, name: string) {
  const [owner, key] = SHARED[name] ?? ['tracker', name];
  return { held: (owner === 'vehicle' ? tracker.vehicle : tracker) as unknown as Record<string, Value>, key };
}

function sharedOf(tracker: Tracker): SetupRecord {
  const values = Object.keys(SHARED).map((name) => {
    const { held, key } = holder(tracker, name);
    const value = held[key] ?? null;
    return [name, typeof value === 'boolean' ? Number(value) : value];
  });
  return Object.fromEntries(values) as SetupRecord;
}

/** The fields that no other record holds, once something was changed. */
const storedIn = perAccount(() => new Map<Tracker, SetupRecord>());
const ownOf = (tracker: Tracker) => storedIn(tracker.fleet).get(tracker) ?? firstSetup(tracker);

/** The odometers as they were last read. One that comes back so sets nothing: the vehicle may have driven on. */
const odometersIn = perAccount(() => new Map<Tracker, number>());

const ACCESS = {
  LAG: { gprs_apn: 'fleet.lagune', gprs_user: 'lagune', gprs_passw: 'm2m' },
  BAO: { gprs_apn: 'm2m.baobab', gprs_user: '', gprs_passw: '' },
  FLV: { gprs_apn: 'iot', gprs_user: 'fleuve', gprs_passw: 'fleuve' },
};
const MODES = [
  { vt_mode: 2, intervals: 30, static_intervals: 5 },
  { vt_mode: 2, intervals: 30, static_intervals: 5 },
  { vt_mode: 3, intervals: 0.5, static_intervals: 15 },
  { vt_mode: 1, intervals: 30, static_intervals: 5 },
  { vt_mode: 0, intervals: 90, static_intervals: 15 },
];
const VIN_SIGNS = [...'ABCDEFGHJKLMNPRSTUVWXYZ0123456789'];

/** As the installer left it. */
function firstSetup({ fleet, vehicle, type, model, carrier }: Tracker): SetupRecord {
  const { vindex, cameras, can, immobiliser, tank, unit } = vehicle;
  const { config, meter } = fittedWith(fleet, vehicle);
  const has = (part: number, ...about: number[]) => Number(chance(vindex, ...about) < part);
  const source = config?.tank1_io_channel === 'CAN1' ? 3 : config ? 4 : meter ? 1 : 0;
  return {
    vin: Array.from({ length: 17 }, (_, place) => pick(VIN_SIGNS, vindex, 101, place)).join(''),
    brand: vehicle.brand,
    icon: vehicle.type.toLowerCase(),
    _width: 32,
    _height: 32,
    pincode: has(0.3, 102) ? '0417' : '',
    maintenance: 0,
    gprs_ip: '203.0.113.40',
    gprs_port: typeOf(type)?.port ?? 5010,
    gprs_udp: has(0.2, 103),
    ...ACCESS[carrier],
    roaming: has(0.15, 104),
    sat_mode: -1,
    ...pick(MODES, vindex, 105),
    equi_distance: has(0.5, 106) * 500,
    sleep_mode: has(0.2, 107),
    sleep_start: '21:00',
    sleep_end: '06:00',
    acc_filter: has(0.3, 108),
    odo_source: can ? 2 : 0,
    canbus: can ? 1 : 0,
    x_immo: immobiliser ? 1 : 0,
    x_buzzer: has(0.4, 109) * 2,
    x_driverid: has(0.25, 110),
    x_autoarm: 0,
    camera: cameras ? 1 : 0,
    dvr_sensors: 0,
    dvr_sensors_default: Number(/^DV-(\d)$/.exec(model)?.[1] ?? 0),
    dvr_channels_mask: unit?.mask ?? 0,
    sos_input: has(0.5, 111),
    sos_input_type: 0,
    fuel_meter: source,
    tank_model: config?.tank1_profile_id ?? 0,
    tank_volume: tank,
    fuel_coef: 1,
    fuel_alarm: config?.loss_threshold_pct ?? 10,
    // What the platform keeps beside all that, in every form that it keeps things in.
    contract: `000${vindex}`,
    warranty_until: null,
    notes: 'Boîtier sous le siège & relais 30 A ; câble "ACC" = 100 % gainé + scellé',
    export_can: false,
    geo_offset: 0.00025,
  };
}

function setupOf(tracker: Tracker): SetupRecord {
  const { fleet, vehicle } = tracker;
  const own = ownOf(tracker);
  const odometer = odometersIn(fleet).get(tracker) ?? 0;
  const fuel_meter = vehicle.fuelManaged ? Math.max(0, Number(own.fuel_meter)) : -1;
  return { ...own, ...sharedOf(tracker), fuel_meter, odometer };
}

export function readSetup(tracker: Tracker, now: number): SetupRecord {
  const { fleet, vehicle } = tracker;
  odometersIn(fleet).set(tracker, Math.round(stateAt(vehicle, now).km));
  return { id: vehicle.vindex, userid: fleet.account.id, ...setupOf(tracker) };
}

const onWire = (value: Value) => (typeof value === 'boolean' ? String(Number(value)) : String(value ?? ''));

/** The fields that were sent with another value than the record has. */
export function changesIn(tracker: Tracker, sent: Readonly<Record<string, string>>): SetupRecord {
  const changed = Object.entries(setupOf(tracker)).flatMap(([name, value]) => {
    const given = sent[name];
    if (given === undefined || given === onWire(value)) return [];
    return [[name, typeof value === 'number' ? Number(given) : given]];
  });
  return Object.fromEntries(changed) as SetupRecord;
}

export function changeSetup(tracker: Tracker, changes: SetupRecord, channels: readonly number[], now: number) {
  const { fleet, vehicle } = tracker;
  const own = Object.entries(changes).filter(([name]) => !(name in SHARED));
  // All of it: what follows from a field at first must not change with that field.
  if (Object.keys(changes).length) storedIn(fleet).set(tracker, { ...ownOf(tracker), ...Object.fromEntries(own) });
  for (const name of Object.keys(changes).filter((each) => each in SHARED)) {
    const { held, key } = holder(tracker, name);
    held[key] = typeof held[key] === 'boolean' ? Boolean(changes[name]) : changes[name]!;
  }
  const models: readonly string[] = typeOf(tracker.type)?.models ?? [];
  if (!models.includes(tracker.model)) tracker.model = models[0] ?? tracker.model;
  if (changes.odometer) setOdometer(vehicle, now, Number(changes.odometer));
  if (changes.x_immo !== undefined) vehicle.immobiliser = Number(changes.x_immo) > 0;
  // Whoever watches its cameras sees the channels that are wired.
  const mask = channels.reduce((sum, channel) => sum | (1 << (channel - 1)), 0) & (2 ** vehicle.cameras - 1);
  if (mask && mask !== unitOf(vehicle).mask) vehicle.unit = { ...vehicle.unit, mask };
}
