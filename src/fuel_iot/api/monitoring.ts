/** What the server has worked out from the fuel readings. Levels are in percent of the tank, volumes in litres. */
import { fields, isRecord, list, number, numberOrNull, record, rows, text, type Row } from '@/core/server/read';

import { FUEL, fuelGet, fuelWrite } from './requests';

/** One day of one vehicle, or of the whole fleet. */
export type DailyFuelStat = ReturnType<typeof readDay>;
/** Servers name the day and its consumption in one of two ways. */
const readDay = (row: Row) => ({
  ...readLevels(row),
  /** "YYYY-MM-DD". */
  stat_date: text(row.stat_date) || text(row.date),
  total_consumption: number(row.total_consumption ?? row.consumption),
});
const readLevels = fields({
  vindex: number,
  tag: text,
  level_start: number,
  level_end: number,
  level_min: number,
  level_max: number,
  total_refill: number,
  total_loss: number,
});

export const FUEL_EVENT_TYPES = [
  'refill',
  'loss',
  'theft',
  'low_level',
  'critical',
  'sensor_fault',
  'calibration',
] as const;

export type FuelEvent = ReturnType<typeof readEvent>;
const readEvent = fields({
  id: number,
  vindex: number,
  tag: text,
  /** One of `FUEL_EVENT_TYPES`, or one that the server has learned since. */
  event_type: text,
  event_time: text,
  level_before: number,
  level_after: number,
  /** Below 0 for what is missing. */
  volume_delta: number,
  location: text,
  driver_name: text,
  /** 1 when somebody has reviewed it. */
  validated: number,
});

export type FleetFuelStatus = ReturnType<typeof readStatus>;
const readStatus = fields({
  vindex: number,
  tag: text,
  /** Null without a reading. */
  fuel: numberOrNull,
  /** 1 with a fuel sensor. */
  equipped: number,
  tank_count: number,
  tank_capacity: number,
  profile_id: number,
  profile_name: text,
  fuel_type: text,
  /** 0 for a threshold that isn't set. */
  alarm_low_level_pct: number,
  alarm_critical_level_pct: number,
  accessories: text,
  last_update: text,
  install_ref: text,
});

export type FuelDashboardStats = Awaited<ReturnType<typeof getFuelDashboard>>;

const readConsumer = fields({ vindex: number, tag: text, volume: numberOrNull });

const readStats = fields({
  alertsCount: number,
  topConsumers: (value) => rows(list(value)).map(readConsumer),
  recentEvents: (value) => rows(list(value)).map(readEvent),
});

const readFleetStats = fields({
  configuredVehicles: number,
  lowFuelVehicles: number,
  todayRefillCount: number,
  /** Null where the server gives none. */
  todayRefillVolume: numberOrNull,
  todayLossCount: number,
  todayLossVolume: numberOrNull,
});

interface StatsAsked {
  /** 0 for the whole fleet. */
  vindex: number;
  firstDay: string;
  lastDay: string;
}

export async function getDailyFuelStats({ vindex, firstDay, lastDay }: StatsAsked): Promise<DailyFuelStat[]> {
  const reply = await fuelGet('daily_stats', { vindex, start_date: firstDay, end_date: lastDay });
  return rows(reply).map(readDay);
}

interface EventsAsked {
  limit: number;
  vindex?: number;
  event_type?: string;
}

export async function listFuelEvents({ limit, vindex, event_type }: EventsAsked): Promise<FuelEvent[]> {
  const asked = { limit, vindex: vindex || undefined, event_type: event_type || undefined };
  return rows(await fuelGet('events', asked)).map(readEvent);
}

export const validateFuelEvent = (id: number) => fuelWrite(FUEL.monitoring, 'validate_event', { id });
export const deleteFuelEvent = (id: number) => fuelWrite(FUEL.monitoring, 'delete_event', { id });

export const getFleetFuelStatus = async () => rows(await fuelGet('fleet_status')).map(readStatus);

/** What the reply lacks reads as nothing: a new account has no figures yet. */
export async function getFuelDashboard() {
  const reply = await fuelGet('dashboard');
  const stats = isRecord(reply.data) ? reply.data : record(rows(reply)[0]);
  return { ...readStats(stats), ...readFleetStats(stats.fleetStats) };
}
