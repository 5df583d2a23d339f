/** The fleet's fuel in a few figures. */
import { isRecord, number, record, rows, text, type Row } from '@/core/server/read';

import { FUEL, fuelRead } from './requests';

export interface FuelOverview {
  /** Vehicles. */
  cnt: number;
  /** Litres. */
  consumption: number;
  /** Kilometres. */
  distance: number;
  refills: number;
  refill_liters: number;
  losses: number;
  loss_liters: number;
  /** Vehicles below their threshold. */
  low_fuel: number;
}

/** How many vehicles have their level in each band. */
export type FuelLevelBands = Record<(typeof BANDS)[number], number>;

export interface TopConsumer {
  vindex: number;
  tag: string;
  /** Litres. */
  consumption: number;
  /** Kilometres. */
  distance: number;
  /** Litres for 100 km. */
  avg_consumption: number;
}

export interface LowFuelVehicle {
  vindex: number;
  tag: string;
  /** Percent. */
  fuel: number;
  tank_capacity: number;
  remaining_liters: number;
}

export interface WeeklyFuelStat {
  /** "YYYY-MM-DD". */
  date: string;
  consumption: number;
  distance: number;
}

const BANDS = ['critical', 'low', 'medium', 'good', 'full'] as const;
const OVERVIEW = [
  'cnt',
  'consumption',
  'distance',
  'refills',
  'refill_liters',
  'losses',
  'loss_liters',
  'low_fuel',
] as const;

export const getFuelOverview = async (): Promise<FuelOverview> => figures(await readFigures('overview'), OVERVIEW);

export const getFuelLevels = async (): Promise<FuelLevelBands> => figures(await readFigures('fuel_levels'), BANDS);

async function readFigures(task: string): Promise<Row> {
  const reply = await fuelRead(FUEL.widget, task);
  return isRecord(reply.data) ? reply.data : record(rows(reply)[0]);
}

const figures = <Name extends string>(row: Row, names: readonly Name[]) =>
  Object.fromEntries(names.map((name) => [name, number(row[name])])) as Record<Name, number>;

const readRows = async (task: string, limit?: number) => rows(await fuelRead(FUEL.widget, task, { limit }));

export const getTopConsumers = async (limit: number) =>
  (await readRows('top_consumers', limit)).map((row): TopConsumer => ({
    vindex: number(row.vindex),
    tag: text(row.tag),
    consumption: number(row.consumption),
    distance: number(row.distance),
    avg_consumption: number(row.avg_consumption),
  }));

export const getLowFuelVehicles = async (limit: number) =>
  (await readRows('low_fuel', limit)).map((row): LowFuelVehicle => ({
    vindex: number(row.vindex),
    tag: text(row.tag),
    fuel: number(row.fuel),
    tank_capacity: number(row.tank_capacity),
    remaining_liters: number(row.remaining_liters),
  }));

export const getWeeklyStats = async () =>
  (await readRows('weekly_stats')).map((row): WeeklyFuelStat => ({
    date: text(row.date),
    consumption: number(row.consumption),
    distance: number(row.distance),
  }));
