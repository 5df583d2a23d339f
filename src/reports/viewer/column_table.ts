/*
 * Holds what is known beforehand about the server's columns: one table, grouped by type, from
 * which two lookup maps are derived when the module loads. One map leads from a key to its label,
 * the other from a key to its type. Keys of the `open` group appear in the first map but not in
 * the second, which makes the type lookup fall back to the column's first value. A key that is in
 * neither map still works, as the formatting code makes a label out of the key itself.
 */
import type { TextKey } from '@/core/i18n';

/**
 * Decides how a cell is written and how its column is aligned. `duration` and `string` have no
 * format of their own, so "08:30:15" stays as it is under `duration` but is cut to "08:30" under
 * `time`. A new member also needs a group in `COLUMNS`, or the `satisfies` check fails. Don't
 * confuse types with keys of the same name: the key `date` is of type `datetime`, while the key
 * `day` is of type `date`.
 */
export type ColumnType =
  | 'speed'
  | 'km'
  | 'liters'
  | 'pct'
  | 'minutes'
  | 'duration'
  | 'date'
  | 'datetime'
  | 'time'
  | 'coord'
  | 'bool'
  | 'int'
  | 'string';

/** The server's column keys with their labels. The first row tells the type of the "open" ones. */
// prettier-ignore
const COLUMNS = {
  speed: {
    speed: 'Speed', max_sp: 'Max speed', maxsp: 'Max speed', splimit: 'Speed limit', speed_limit: 'Speed limit',
    maxsp_limit: 'Max speed limit', canspeed: 'CAN speed', impspeed: 'Impact speed', avgsp: 'Avg speed',
    avgspeed: 'Avg speed',
  },
  km: {
    dist: 'Distance', run_dist: 'Distance', mileage: 'Odometer', dmileage: 'Daily mileage', odo: 'Odometer',
    fuel_odo: 'Odometer at fuel event', str_odo: 'Odometer at start', stp_odo: 'Odometer at stop',
  },
  liters: {
    volume: 'Fuel volume', refill: 'Refills', loss: 'Losses', usage: 'Consumption', fuel: 'Fuel', fuel_used: 'Fuel used',
  },
  pct: { level: 'Fuel level', score: 'Score' },
  minutes: {
    trip_dur_min: 'Trip duration (min)', stp_dur_min: 'Stop duration (min)', tfreewheel: 'Freewheel time',
    tharshacc: 'Harsh accel time', tharshb: 'Harsh braking time', tharshcorn: 'Harsh corner time',
    thidling: 'Idling time', thrpm: 'High RPM time', thtorke: 'High torque time', timpact: 'Impact time',
    toverspeed: 'Overspeed time', driving_hours: 'Driving hours', eng_hours: 'Engine hours', enghours: 'Engine hours',
    enghours_min: 'Engine hours (min)',
  },
  duration: {
    trip_dur: 'Trip duration', stp_dur: 'Stop duration', delayin: 'Time in zone', ndelay: 'Time threshold',
    duration: 'Duration', intervals: 'Intervals',
  },
  date: { day: 'Day', dcreated: 'Created', date_disabled: 'Disabled date' },
  datetime: {
    date: 'Date', startday: 'Start day', stopday: 'Stop day', datein: 'Entry date', dateout: 'Exit date',
    start_date: 'Start date', end_date: 'End date', lastupdate: 'Last update', lastconnect: 'Last connection',
    imptime: 'Impact time', last_update: 'Last update', attached: 'Attached', dattach: 'Attached date',
    ddetach: 'Detached date', datetime: 'Date / time',
  },
  time: { time: 'Time', str_time: 'Start time', stp_time: 'Stop time', validtime1: 'Valid from', validtime2: 'Valid to' },
  coord: {
    latitude: 'Latitude', longitude: 'Longitude', lat: 'Latitude', lng: 'Longitude', str_lat: 'Start lat',
    str_lng: 'Start lng', stp_lat: 'Stop lat', stp_lng: 'Stop lng', x: 'X-accel', y: 'Y-accel',
  },
  bool: { ingeo: 'In zone', connected: 'Connected', fixed: 'GPS fix', ingeozone: 'In zone' },
  int: {
    lastconnectd: 'Last connect days', cnt: 'Count', stp_waypoints: 'Stop waypoints', overspeed: 'Overspeed',
    trips: 'Trips', days: 'Days', packets: 'Packets', log_count: 'GPS log count', total_days: 'Total days',
    max_daylog: 'Max log/day', speeding: 'Speeding', accel: 'Accelerations', braking: 'Braking', over10: 'Over 10 km/h',
    hidling: 'Idling', harshb: 'Harsh braking', haccel: 'Harsh accel', hbrake: 'Harsh brake', impact: 'Impacts',
    index: 'Index', impactid: 'Impact ID', events: 'Events', rpm: 'RPM', alarms: 'Alarms', cornering: 'Cornering',
    idling: 'Idling', torque: 'Torque events', exceed: 'Exceed limit', speedingpenal: 'Speeding penalty',
    overspeedpenal: 'Overspeed penalty', adiag: 'Diag events', adrv: 'Driver events', afms: 'FMS events',
    arule: 'Rule events', harshacc: 'Harsh accel', harshcorn: 'Harsh cornering', hfreewheel: 'Freewheel events',
    hrpm: 'High RPM events', htorke: 'High torque events', userid: 'Account', trailerid: 'Trailer ID',
  },
  string: { curmonth: 'Month', month: 'Month', geoitem: 'Geofence' },
  open: {
    group_name: 'Group', tag: 'Vehicle', tag2: 'Alt. tag', vindex: 'Vehicle ID', trailername: 'Trailer',
    driver: 'Driver', drivername: 'Driver name', driverid: 'Driver ID', vdrivers: 'Vehicle drivers', model: 'Model',
    vin: 'VIN', devtype: 'Device type', phoneno: 'Phone', str_loc: 'Start location', stp_loc: 'Stop location',
    zone: 'Zone', zone_in: 'Entry zone', zone_out: 'Exit zone', alarm: 'Alarm', alarmtype: 'Alarm type',
    ealarm: 'Event alarm', info: 'Info', details: 'Details', glyph: 'Icon', rule: 'Rule', action: 'Action',
    daytime: 'Day/Time', implocation: 'Impact location', direction: 'Direction', odomode: 'Odometer mode',
    location: 'Location', address: 'Address', last_location: 'Last location', way: 'Waypoint', dispo: 'Availability',
    mode: 'Mode', stsicon: 'Status', photo: 'Photo',
  },
} satisfies Record<ColumnType | 'open', Record<string, TextKey>>;

/**
 * The `open` group is taken out before the types are derived. Left in, its keys would get the type
 * "open", which no format knows, and their first value would not be looked at any more.
 */
const { open: _open, ...TYPED } = COLUMNS;

/**
 * Flattens the groups, `open` included, into pairs of key and label. Each key should stand in one
 * group alone, since a later pair replaces an earlier one with the same key. Being a Map, it finds
 * nothing for names such as `constructor`, which a plain object inherits.
 */
export const COLUMN_LABELS: ReadonlyMap<string, TextKey> = new Map(
  Object.values(COLUMNS).flatMap((labels) => Object.entries(labels)),
);

/**
 * Turns each group inside out: `pct: { level, score }` gives the pairs level/pct and score/pct.
 * The cast is needed because `Object.entries` knows its keys only as strings; it holds because
 * `satisfies` limits the group names to the types and `open`, which is gone by here.
 */
export const COLUMN_TYPES: ReadonlyMap<string, ColumnType> = new Map(
  Object.entries(TYPED).flatMap(([type, labels]) => Object.keys(labels).map((key) => [key, type as ColumnType])),
);
