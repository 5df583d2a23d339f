import { TONES } from '@/core/theme/tones';

import type { VehicleRecord } from '../api/vehicle_record';

export const offlineColor = TONES.gray;

/** The colour of each status class, on every list, card, marker and header. */
const statusColors: Readonly<Record<string, string | undefined>> = {
  trk_play: TONES.green,
  trk_pause: TONES.blue,
  trk_playu: offlineColor,
  trk_pauseu: offlineColor,
  trk_playb: TONES.red,
  trk_pauseb: TONES.red,
};

const connectedClasses = new Set<string | undefined>(['trk_play', 'trk_pause', 'trk_playb', 'trk_pauseb']);

export const statusColor = (vehicle: VehicleRecord) => statusColors[vehicle.spcss ?? ''] ?? offlineColor;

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
