/** What the server has worked out from the fuel readings. Levels are in percent of the tank, volumes in litres. */
import { isRecord, list, number, record, rows, text, type Row } from '@/core/server/read';

import { FUEL, fuelGet, fuelWrite } from './requests';

/** One day of one vehicle, or of the whole fleet. */
export interface DailyFuelStat {
  /** "YYYY-MM-DD". */
  stat_date: string;
  vindex: number;
  tag: string;
  level_start: number;
  level_end: number;
  level_min: number;
  level_max: number;
  total_refill: number;
  total_consumption: number;
  total_loss: number;
}

export const FUEL_EVENT_TYPES = [
  'refill',
  'loss',
  'theft',
  'low_level',
  'critical',
  'sensor_fault',
  'calibration',
] as const;

export interface FuelEvent {
  id: number;
  vindex: number;
  tag: string;
  /** One of `FUEL_EVENT_TYPES`, or one that the server has learned since. */
  event_type: string;
  event_time: string;
  level_before: number;
  level_after: number;
  /** Below 0 for what is missing. */
  volume_delta: number;
  location: string;
  driver_name: string;
  /** 1 when somebody has reviewed it. */
  validated: number;
}

export interface FleetFuelStatus {
  vindex: number;
  tag: string;
  /** Null without a reading. */
  fuel: number | null;
  /** 1 with a fuel sensor. */
  equipped: number;
  tank_count: number;
  tank_capacity: number;
  profile_id: number;
  profile_name: string;
  fuel_type: string;
  /** 0 for a threshold that isn't set. */
  alarm_low_level_pct: number;
  alarm_critical_level_pct: number;
  accessories: string;
  last_update: string;
  install_ref: string;
}

export interface FuelDashboardStats {
  alertsCount: number;
  configuredVehicles: number;
  lowFuelVehicles: number;
  todayRefillCount: number;
  /** Null where the server gives none. */
  todayRefillVolume: number | null;
  todayLossCount: number;
  todayLossVolume: number | null;
  topConsumers: { vindex: number; tag: string; volume: number | null }[];
  recentEvents: FuelEvent[];
}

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

/** Servers name the day and its consumption in one of two ways. */
const readDay = (row: Row): DailyFuelStat => ({
  stat_date: text(row.stat_date) || text(row.date),
  vindex: number(row.vindex),
  tag: text(row.tag),
  level_start: number(row.level_start),
  level_end: number(row.level_end),
  level_min: number(row.level_min),
  level_max: number(row.level_max),
  total_refill: number(row.total_refill),
  total_consumption: number(row.total_consumption ?? row.consumption),
  total_loss: number(row.total_loss),
});

interface EventsAsked {
  limit: number;
  vindex?: number;
  event_type?: string;
}

export async function listFuelEvents({ limit, vindex, event_type }: EventsAsked): Promise<FuelEvent[]> {
  const asked = { limit, vindex: vindex || undefined, event_type: event_type || undefined };
  return rows(await fuelGet('events', asked)).map(readEvent);
}

const readEvent = (row: Row): FuelEvent => ({
  id: number(row.id),
  vindex: number(row.vindex),
  tag: text(row.tag),
  event_type: text(row.event_type),
  event_time: text(row.event_time),
  level_before: number(row.level_before),
  level_after: number(row.level_after),
  volume_delta: number(row.volume_delta),
  location: text(row.location),
  driver_name: text(row.driver_name),
  validated: number(row.validated),
});

export const validateFuelEvent = (id: number) => fuelWrite(FUEL.monitoring, 'validate_event', { id });
export const deleteFuelEvent = (id: number) => fuelWrite(FUEL.monitoring, 'delete_event', { id });

export const getFleetFuelStatus = async () => rows(await fuelGet('fleet_status')).map(readStatus);

const readStatus = (row: Row): FleetFuelStatus => ({
  vindex: number(row.vindex),
  tag: text(row.tag),
  fuel: row.fuel === '' ? null : number(row.fuel, null),
  equipped: number(row.equipped),
  tank_count: number(row.tank_count),
  tank_capacity: number(row.tank_capacity),
  profile_id: number(row.profile_id),
  profile_name: text(row.profile_name),
  fuel_type: text(row.fuel_type),
  alarm_low_level_pct: number(row.alarm_low_level_pct),
  alarm_critical_level_pct: number(row.alarm_critical_level_pct),
  accessories: text(row.accessories),
  last_update: text(row.last_update),
  install_ref: text(row.install_ref),
});

/** What the reply lacks reads as nothing: a new account has no figures yet. */
export async function getFuelDashboard(): Promise<FuelDashboardStats> {
  const reply = await fuelGet('dashboard');
  const stats = isRecord(reply.data) ? reply.data : record(rows(reply)[0]);
  const fleet = record(stats.fleetStats);
  return {
    alertsCount: number(stats.alertsCount),
    configuredVehicles: number(fleet.configuredVehicles),
    lowFuelVehicles: number(fleet.lowFuelVehicles),
    todayRefillCount: number(fleet.todayRefillCount),
    todayRefillVolume: number(fleet.todayRefillVolume, null),
    todayLossCount: number(fleet.todayLossCount),
    todayLossVolume: number(fleet.todayLossVolume, null),
    topConsumers: rows(list(stats.topConsumers)).map((row) => ({
      vindex: number(row.vindex),
      tag: text(row.tag),
      volume: number(row.volume, null),
    })),
    recentEvents: rows(list(stats.recentEvents)).map(readEvent),
  };
}
