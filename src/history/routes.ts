/*
 * Maps each route name to the parameters it takes and to a loader for its screen. A loader calls a
 * dynamic import and picks one named component out of the module, so a screen's code is asked for
 * when its loader runs and not when this table is read. The type and the table have the same keys,
 * so a new route needs an entry in both.
 */
import { fromBelow, type RouteTable } from '@/core/navigation/route_table';
import type { Glyph } from '@/core/theme/icon';

interface Announcement {
  title?: string;
  glyph?: Glyph;
  color?: string;
  tag?: string;
  vindex?: number;
}

/** A period of one vehicle: days as YYYY-MM-DD, times as HH:MM. */
interface VehiclePeriod {
  vindex?: number;
  tag?: string;
  date1?: string;
  time1?: string;
  date2?: string;
  time2?: string;
}

/**
 * Members that allow undefined can be opened without parameters. VehicleCommands, CentralLock and
 * Trips cannot do without vindex.
 */
export type HistoryRoutes = {
  VehicleEdit: { vindex?: number } | undefined;
  VehiclesGroups: undefined;
  VehicleCommands: { vindex: number; tag?: string };
  TracePlayback: VehiclePeriod & { tripIndex?: number };
  CentralLock: { vindex: number; tag?: string };
  Trips: { vindex: number; tag?: string };
  Playback: VehiclePeriod;
  VehicleCAN: Announcement | undefined;
  Placeholder: Announcement | undefined;
};

/**
 * Shared by VehicleCAN and Placeholder: both names open the same component.
 */
const placeholder = () => import('@/kit/pages/placeholder_screen').then((module) => module.PlaceholderScreen);

export const historyRoutes: RouteTable<HistoryRoutes> = {
  VehicleEdit: {
    load: () => import('./parameters/vehicle_edit_screen').then((m) => m.VehicleEditScreen),
    options: fromBelow,
  },
  VehiclesGroups: { load: () => import('./groups/vehicles_groups_screen').then((m) => m.VehiclesGroupsScreen) },
  VehicleCommands: {
    load: () => import('./commands/vehicle_commands_screen').then((m) => m.VehicleCommandsScreen),
    options: fromBelow,
  },
  TracePlayback: { load: () => import('./trace/trace_playback_screen').then((m) => m.TracePlaybackScreen) },
  CentralLock: { load: () => import('./commands/central_lock_screen').then((m) => m.CentralLockScreen) },
  Trips: { load: () => import('./trips/trips_screen').then((m) => m.TripsScreen) },
  Playback: { load: () => import('./location_report/playback_screen').then((m) => m.PlaybackScreen) },
  VehicleCAN: { load: placeholder },
  Placeholder: { load: placeholder },
};
