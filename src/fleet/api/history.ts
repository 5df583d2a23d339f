import { ask } from '@/core/server/ask';
import { list, number, record, rows, text, type Row } from '@/core/server/read';
import { accepted } from '@/core/server/replies';

/** An alarm raised during a trip. */
export interface TripAlarm {
  typ: number;
  lat: number;
  lng: number;
  dat: string;
  loc: string;
  spe: number;
}

const tripTexts = ['startDate', 'stopDate', 'starLoc', 'stopLoc', 'driverName', 'path'] as const;
const tripNumbers = [
  'startLat',
  'startLng',
  'stopLat',
  'stopLng',
  'dist',
  'elapRun',
  'elapStp',
  'avgSpeed',
  'maxSpeed',
  'totalGPS',
  'fuelUsed',
  'fuelODO',
  'strMileage',
  'stopMileage',
  'overspeed',
  'engineHours',
  'zImpact',
  'zBraking',
  'zAccel',
  'zCornering',
  'zIdling',
  'maxspeed_inagglo',
  'maxspeed_outagglo',
  'total_speeding_inagglo',
  'total_speeding_outagglo',
] as const;

/**
 * A movement between two stops. Distances are in km, speeds in km/h, `elapRun` and `elapStp` in minutes, fuel in
 * litres; what the server leaves out is "" or 0.
 */
export type TripRow = Record<(typeof tripTexts)[number] | 'startLoc', string> &
  Record<(typeof tripNumbers)[number], number> & {
    /** The path's points where the server sends no `path`. */
    gps: { lat: number; lng: number }[];
    alarms: TripAlarm[];
  };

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

export interface ConnectionStatus {
  online: number;
  fleet: number;
  /** Connection rates by the hour in percent, the current hour last. */
  chart: number[];
}

export async function getTrace(
  vindex: number,
  date1: string,
  time1: string,
  date2: string,
  time2: string,
  stperiod = 5,
): Promise<TripRow[]> {
  const reply = await ask({ app: 'Trace', task: 'trace', vindex, date1, time1, date2, time2, stperiod });
  return rows(record(accepted(reply)).rows).map(readTrip);
}

function readTrip(row: Row): TripRow {
  return {
    ...(Object.fromEntries(tripTexts.map((key) => [key, text(row[key])])) as Record<
      (typeof tripTexts)[number],
      string
    >),
    ...(Object.fromEntries(tripNumbers.map((key) => [key, number(row[key])])) as Record<
      (typeof tripNumbers)[number],
      number
    >),
    startLoc: text(row.startLoc) || text(row.starLoc),
    gps: rows(list(row.gps)).map((point) => ({ lat: number(point.lat), lng: number(point.lng) })),
    alarms: rows(list(row.alarms)).map((alarm) => ({
      typ: number(alarm.typ),
      lat: number(alarm.lat),
      lng: number(alarm.lng),
      dat: text(alarm.dat),
      loc: text(alarm.loc),
      spe: number(alarm.spe),
    })),
  };
}

/** `date1` and `date2` are moments, "YYYY-MM-DD hh:mm:ss". */
export async function getPlaybackPoints(
  id: number,
  date1: string,
  date2: string,
  start = 0,
  limit = 50_000,
): Promise<PlaybackPoint[]> {
  const reply = await ask({ app: 'PlayBack', task: 'lst', id, date1, date2, start, limit });
  return rows(record(accepted(reply)).rows).map(readPoint);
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
  const row = rows(accepted(await ask({ plug: 'Widget', package: 'hotline', task: 'status' })))[0];
  if (!row) return null;
  return {
    online: number(row.online),
    fleet: number(row.fleet),
    chart: list(row.chart).map((rate) => number(rate)),
  };
}
