import type { DailyFuelStat } from '../api/monitoring';
import { dayLabel } from '../shared/labels';

/** What the graph draws, worked out once for each answer: a whole fleet's can have 50,000 rows. */
export interface TankDays {
  /** Newest first. */
  rows: readonly DailyFuelStat[];
  /** Day and month of each day, oldest first, as are the levels. */
  labels: readonly string[];
  levels: readonly number[];
  /** How far the level moved within each day. */
  band: { low: readonly number[]; high: readonly number[] };
  /** Litres. */
  consumed: Litres;
  refilled: Litres;
  lost: Litres;
}

interface Litres {
  total: number;
  /** Of each of the last days, which is what bars have room for. */
  last: readonly number[];
}

const BARS = 14;

/**
 * Some servers give a row for each vehicle and day. Those of a day make one point, its mean level and the sum of its
 * litres: a line from one vehicle's tank to the next one's would show nothing.
 */
export function tankDays(answer: readonly DailyFuelStat[]): TankDays {
  const rows = [...answer].sort((one, other) => order(one.stat_date, other.stat_date));
  const days = new Map<string, DailyFuelStat[]>();
  for (const row of rows) {
    const day = row.stat_date.slice(0, 10);
    const ofDay = days.get(day);
    if (ofDay) ofDay.push(row);
    else days.set(day, [row]);
  }
  const sums = (name: Amount) => [...days.values()].map((ofDay) => ofDay.reduce((sum, row) => sum + row[name], 0));
  const counts = [...days.values()].map((ofDay) => ofDay.length);
  const means = (name: Amount) => sums(name).map((sum, at) => sum / counts[at]!);
  const litres = (name: Amount) => {
    const each = sums(name);
    return { total: each.reduce((sum, one) => sum + one, 0), last: each.slice(-BARS) };
  };
  return {
    labels: [...days.keys()].map(dayLabel),
    levels: means('level_end'),
    band: { low: means('level_min').map((level) => Math.max(0, level)), high: means('level_max') },
    consumed: litres('total_consumption'),
    refilled: litres('total_refill'),
    lost: litres('total_loss'),
    rows: rows.reverse(),
  };
}

type Amount = Exclude<keyof DailyFuelStat, 'stat_date' | 'tag' | 'vindex'>;

const order = (one: string, other: string) => Number(one > other) - Number(one < other);
