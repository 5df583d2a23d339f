import { fields, number, rows, text } from '@/core/server/read';

import { FUEL, fuelRead, fuelWrite } from './requests';

export type InstallerClient = ReturnType<typeof readClient>;
const readClient = fields({
  userid: number,
  client: text,
  vehicules: number,
  /** Vehicles that are equipped. */
  equipes: number,
});

export type InstallerVehicle = ReturnType<typeof readVehicle>;
const readVehicle = fields({
  vindex: number,
  tag: text,
  imei: text,
  /** The tracker's type. */
  dev_type: text,
  /** Its state in the server's words. */
  etat: text,
  /** Litres. */
  tank_volume: number,
  /** 1 with a fuel meter. */
  fuel_meter: number,
  /** 1 with a fuel configuration. */
  configured: number,
  points_calibration: number,
  install_ref: text,
  install_notes: text,
  installed_by: text,
  /** Empty until an installation is recorded. */
  installed_at: text,
});

/** Refused to whoever installs for nobody. */
export const listInstallerClients = async () => rows(await fuelRead(FUEL.installer, 'clients')).map(readClient);

export const listInstallerVehicles = async (client_userid: number) =>
  rows(await fuelRead(FUEL.installer, 'vehicles', { client_userid })).map(readVehicle);

export interface Installation {
  vindex: number;
  /** A work order, a seal, a serial number. */
  install_ref: string;
  install_notes: string;
}

export const recordInstall = (client_userid: number, install: Installation) =>
  fuelWrite(FUEL.installer, 'install', { ...install, client_userid: client_userid || undefined });
