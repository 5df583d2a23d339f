import { ask } from '@/core/server/ask';
import { fields, list, number, record, rows, text, type Row } from '@/core/server/read';
import { accepted, answered } from '@/core/server/replies';

/** An alarm raised during a trip. */
export type TripAlarm = ReturnType<typeof readTripAlarm>;
const readTripAlarm = fields({ typ: number, lat: number, lng: number, dat: text, loc: text, spe: number });

/**
 * A movement between two stops. Distances are in km, speeds in km/h, `elapRun` and `elapStp` in minutes, fuel in
 * litres; what the server leaves out is "" or 0.
 */
export type TripRow = ReturnType<typeof readTripFields>;
const readTripFields = fields({
  startDate: text,
  stopDate: text,
  startLoc: text,
  starLoc: text,
  stopLoc: text,
  driverName: text,
  path: text,
  startLat: number,
  startLng: number,
  stopLat: number,
  stopLng: number,
  dist: number,
  elapRun: number,
  elapStp: number,
  avgSpeed: number,
  maxSpeed: number,
  totalGPS: number,
  fuelUsed: number,
  fuelODO: number,
  strMileage: number,
  stopMileage: number,
  overspeed: number,
  engineHours: number,
  zImpact: number,
  zBraking: number,
  zAccel: number,
  zCornering: number,
  zIdling: number,
  maxspeed_inagglo: number,
  maxspeed_outagglo: number,
  total_speeding_inagglo: number,
  total_speeding_outagglo: number,
  /** The path's points where the server sends no `path`. */
  gps: (value) => rows(list(value)).map(({ lat, lng }) => ({ lat: number(lat), lng: number(lng) })),
  alarms: (value) => rows(list(value)).map(readTripAlarm),
});

const readTrip = (row: Row) => readTripFields({ ...row, startLoc: text(row.startLoc) || row.starLoc });

/** One recorded position. */
export interface PlaybackPoint {
  lat: number;
  lng: number;
  /** "YYYY-MM-DD hh:mm:ss". */
  dt: string;
  spe: number;
  /** Speed limit there; 0 is none. */
  lim: number;
  dir: number;
  odo: number;
  /** Litres; −1 where the tracker reads none. */
  fuel: number;
  /** "Location report" marks a plain periodic fix. */
  evn: string;
  alm: number;
  drv: string;
  loc: string;
  /** One character each, "1" is on: ignition key, ignition, engine, auxiliary. */
  inp: string;
  /** Outputs 1 to 4; the first is the immobiliser. */
  out: string;
}

export type ConnectionStatus = ReturnType<typeof readConnectionStatus>;
const readConnectionStatus = fields({
  online: number,
  fleet: number,
  /** Connection rates by the hour in percent, the current hour last. */
  chart: (value) => list(value).map((rate) => number(rate)),
});

export async function getTrace(
  vindex: number,
  date1: string,
  time1: string,
  date2: string,
  time2: string,
  stperiod = 5,
): Promise<TripRow[]> {
  const reply = await ask({ app: 'Trace', task: 'trace', vindex, date1, time1, date2, time2, stperiod });
  return rows(record(accepted(answered(reply))).rows).map(readTrip);
}

/** What the server gives of a period at once: with so many there may be more. */
export const POINTS_AT_ONCE = 50_000;

/** `date1` and `date2` are moments, "YYYY-MM-DD hh:mm:ss". */
export async function getPlaybackPoints(
  id: number,
  date1: string,
  date2: string,
  start = 0,
  limit = POINTS_AT_ONCE,
): Promise<PlaybackPoint[]> {
  const reply = await ask({ app: 'PlayBack', task: 'lst', id, date1, date2, start, limit });
  return rows(record(accepted(answered(reply))).rows).map(readPoint);
}

function readPoint(row: Row): PlaybackPoint {
  return {
    lat: number(row.lat) || number(row.lt),
    lng: number(row.lng) || number(row.lg),
    dt: text(row.dt) || text(row.dat),
    spe: number(row.spe),
    lim: number(row.lim),
    dir: number(row.dir),
    odo: number(row.odo),
    fuel: number(row.fuel, -1),
    evn: text(row.evn),
    alm: number(row.alm),
    drv: text(row.drv),
    loc: text(row.loc),
    inp: text(row.inp),
    out: text(row.out),
  };
}

export async function getConnectionStatus(): Promise<ConnectionStatus | null> {
  const row = rows(accepted(answered(await ask({ plug: 'Widget', package: 'hotline', task: 'status' }))))[0];
  return row ? readConnectionStatus(row) : null;
}
