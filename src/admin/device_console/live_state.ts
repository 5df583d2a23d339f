import { number, record, text, type Row } from '@/core/server/read';
import { readDate } from '@/core/time/days';
import { fleetNow } from '@/core/time/fleet_clock';

const NUMBERS = [
  'spe',
  'rmode',
  'cnx',
  'alm',
  'vbatt',
  'batt',
  'satView',
  'sat',
  'gsm',
  'gprs',
  'acc',
  'eng',
  'fuel',
  'level',
  'in1',
  'in2',
  'ou1',
  'ou2',
  'ou3',
] as const;

/** What a tracker has last told, under the server's short keys; what it hasn't is missing. */
export type LiveState = Partial<Record<(typeof NUMBERS)[number], number>> & {
  /** Of the last position, as the server writes it. */
  dt?: string;
  /** When the last of it was heard. */
  ts?: number;
};

/** Of a fleet record or a socket's message. Only what that speaks of: a message may name a single input. */
export function readLive(from: Row): LiveState {
  const row: Row = { ...from, ...record(from.pw) };
  const told = NUMBERS.filter((name) => name in row).map((name) => [name, number(row[name], undefined)]);
  return { ...Object.fromEntries(told), ...('dt' in row && { dt: text(row.dt) }) };
}

/** A record is as old as its last position. Without one, nothing has been heard of the tracker yet. */
export const liveOfRecord = (vehicle: object): LiveState => {
  const live = readLive({ ...vehicle });
  const last = readDate(live.dt)?.getTime();
  return { ...live, ts: last && Date.now() - (fleetNow().getTime() - last) };
};

export const isMoving = ({ rmode, spe = 0 }: LiveState) => rmode === 1 || spe > 3;

/** For a signal meter. Trackers that don't measure it still say whether they have a data link. */
export const signalOf = ({ gsm, gprs }: LiveState) => gsm ?? (gprs === undefined ? undefined : gprs > 0 ? 4 : 0);

/** Whole seconds since the tracker was heard. */
export const ageOf = ({ ts }: LiveState) => (ts === undefined ? undefined : Math.round((Date.now() - ts) / 1000));
