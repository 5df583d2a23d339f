import type { DailyFuelStat } from '../api/monitoring';
import { dayLabel } from '../shared/labels';

/** What the graph draws, worked out once for each answer: a whole fleet's can have 50,000 rows. */
export interface TankDays {
  /** Newest first. */
  days: readonly DailyFuelStat[];
  /** Day and month of each, oldest first, as are the levels. */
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
  /** Of each of the last rows, which is what bars have room for. */
  last: readonly number[];
}

const BARS = 14;

export function tankDays(rows: readonly DailyFuelStat[]): TankDays {
  const days = [...rows].sort(
    (one, other) => Number(one.stat_date > other.stat_date) - Number(one.stat_date < other.stat_date),
  );
  const litres = (name: 'total_consumption' | 'total_refill' | 'total_loss') => ({
    total: days.reduce((sum, day) => sum + day[name], 0),
    last: days.slice(-BARS).map((day) => day[name]),
  });
  return {
    labels: days.map(({ stat_date }) => dayLabel(stat_date)),
    levels: days.map(({ level_end }) => level_end),
    band: {
      low: days.map(({ level_min }) => Math.max(0, level_min)),
      high: days.map(({ level_max }) => level_max),
    },
    consumed: litres('total_consumption'),
    refilled: litres('total_refill'),
    lost: litres('total_loss'),
    days: days.reverse(),
  };
}
