import type { VehicleRecord } from '../api/vehicles';

export type VehicleStatus = 'moving' | 'stopped' | 'offline';

/** A vehicle can have two: one out of reach that was last heard driving is moving and offline. */
const statusRules: Record<VehicleStatus, (vehicle: VehicleRecord) => boolean> = {
  moving: ({ spcss, cnx, spe = NaN }) => spcss === 'trk_play' || (cnx === 1 && spe > 2),
  stopped: ({ spcss, cnx, spe = NaN }) => spcss === 'trk_pause' || (cnx === 1 && spe <= 2),
  offline: ({ spcss, cnx }) => spcss === 'trk_playu' || spcss === 'trk_pauseu' || cnx === 0,
};

export const hasStatus = (vehicle: VehicleRecord, status: VehicleStatus | undefined) =>
  !status || statusRules[status](vehicle);

export function countStatuses(vehicles: readonly VehicleRecord[]): Record<VehicleStatus, number> {
  const counts = { moving: 0, stopped: 0, offline: 0 };
  for (const vehicle of vehicles) {
    if (statusRules.moving(vehicle)) counts.moving++;
    if (statusRules.stopped(vehicle)) counts.stopped++;
    if (statusRules.offline(vehicle)) counts.offline++;
  }
  return counts;
}
