import type { CameraUnit, Vehicle } from './fleet_types';

/** What is not said of a vehicle's camera unit follows from its number of cameras and its IMEI. */
export function unitOf({ cameras, imei, vindex, unit }: Vehicle): CameraUnit {
  const jtt = cameras > 2;
  const usual = {
    jtt,
    mask: 2 ** cameras - 1,
    sleeps: Number(imei.slice(-1)) % 2 === 1,
    spans: jtt && vindex % 3 === 0,
  };
  return { ...usual, ...unit };
}

export const isFitted = (vehicle: Vehicle, channel: number) =>
  channel >= 1 && channel <= vehicle.cameras && (unitOf(vehicle).mask & (1 << (channel - 1))) !== 0;

export const channelsOf = ({ cameras }: Vehicle) => Array.from({ length: cameras }, (_, index) => index + 1);
