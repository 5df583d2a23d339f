import { table } from '@/core/text/table';

import type { VehicleRecord } from '../api/vehicle_record';
import { STATE_COLORS } from './colors';

/** The colour of each status class, on every list, card, marker and header. */
export const CLASS_COLORS = table<string>({
  trk_play: STATE_COLORS.moving,
  trk_pause: STATE_COLORS.stopped,
  trk_playu: STATE_COLORS.offline,
  trk_pauseu: STATE_COLORS.offline,
  trk_sat: STATE_COLORS.offline,
  trk_playb: STATE_COLORS.alarm,
  trk_pauseb: STATE_COLORS.alarm,
});

const connectedClasses = new Set<string | undefined>(['trk_play', 'trk_pause', 'trk_playb', 'trk_pauseb']);

export const statusColor = (vehicle: VehicleRecord) => CLASS_COLORS[vehicle.spcss ?? ''] ?? STATE_COLORS.offline;

/** How the fleet's counts tell a connected vehicle. */
export const isConnected = (vehicle: VehicleRecord) => connectedClasses.has(vehicle.spcss) || vehicle.cnx === 1;

/** How a vehicle is shown as offline, whatever the counts say. */
export const isOffline = (vehicle: VehicleRecord) =>
  vehicle.cnx === 0 || vehicle.spcss === 'trk_playu' || vehicle.spcss === 'trk_pauseu';

/** An English text. */
export function statusWord(vehicle: VehicleRecord) {
  if (isOffline(vehicle)) return 'Offline';
  return (vehicle.spe ?? 0) > 2 ? 'Moving' : 'Stopped';
}

export const isInAlarm = ({ spcss, alm = 0 }: VehicleRecord) =>
  spcss === 'trk_playb' || spcss === 'trk_pauseb' || alm > 0;
