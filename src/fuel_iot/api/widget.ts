/** The fleet's fuel in a few figures. */
import { fields, isRecord, number, record, rows, text, type Row } from '@/core/server/read';

import { FUEL, fuelRead } from './requests';

export type FuelOverview = ReturnType<typeof readOverview>;
const readOverview = fields({
  /** Vehicles. */
  cnt: number,
  /** Litres. */
  consumption: number,
  /** Kilometres. */
  distance: number,
  refills: number,
  refill_liters: number,
  losses: number,
  loss_liters: number,
  /** Vehicles below their threshold. */
  low_fuel: number,
});

/** How many vehicles have their level in each band. */
export type FuelLevelBands = ReturnType<typeof readBands>;
const readBands = fields({ critical: number, low: number, medium: number, good: number, full: number });

export type TopConsumer = ReturnType<typeof readConsumer>;
const readConsumer = fields({
  vindex: number,
  tag: text,
  /** Litres. */
  consumption: number,
  /** Kilometres. */
  distance: number,
  /** Litres for 100 km. */
  avg_consumption: number,
});

export type LowFuelVehicle = ReturnType<typeof readLowVehicle>;
const readLowVehicle = fields({
  vindex: number,
  tag: text,
  /** Percent. */
  fuel: number,
  tank_capacity: number,
  remaining_liters: number,
});

export type WeeklyFuelStat = ReturnType<typeof readWeeklyStat>;
const readWeeklyStat = fields({
  /** "YYYY-MM-DD". */
  date: text,
  consumption: number,
  distance: number,
});

export const getFuelOverview = async () => readOverview(await readFigures('overview'));

export const getFuelLevels = async () => readBands(await readFigures('fuel_levels'));

async function readFigures(task: string): Promise<Row> {
  const reply = await fuelRead(FUEL.widget, task);
  return isRecord(reply.data) ? reply.data : record(rows(reply)[0]);
}

const readRows = async (task: string, limit?: number) => rows(await fuelRead(FUEL.widget, task, { limit }));

export const getTopConsumers = async (limit: number) => (await readRows('top_consumers', limit)).map(readConsumer);

export const getLowFuelVehicles = async (limit: number) => (await readRows('low_fuel', limit)).map(readLowVehicle);

export const getWeeklyStats = async () => (await readRows('weekly_stats')).map(readWeeklyStat);
