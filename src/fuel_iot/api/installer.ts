import { number, rows, text } from '@/core/server/read';

import { FUEL, fuelRead, fuelWrite } from './requests';

export interface InstallerClient {
  userid: number;
  client: string;
  vehicules: number;
  /** Vehicles that are equipped. */
  equipes: number;
}

export interface InstallerVehicle {
  vindex: number;
  tag: string;
  imei: string;
  /** The tracker's type. */
  dev_type: string;
  /** Its state in the server's words. */
  etat: string;
  /** Litres. */
  tank_volume: number;
  /** 1 with a fuel meter. */
  fuel_meter: number;
  /** 1 with a fuel configuration. */
  configured: number;
  points_calibration: number;
  install_ref: string;
  install_notes: string;
  installed_by: string;
  /** Empty until an installation is recorded. */
  installed_at: string;
}

/** Refused to whoever installs for nobody. */
export const listInstallerClients = async () =>
  rows(await fuelRead(FUEL.installer, 'clients')).map((row): InstallerClient => ({
    userid: number(row.userid),
    client: text(row.client),
    vehicules: number(row.vehicules),
    equipes: number(row.equipes),
  }));

export const listInstallerVehicles = async (client_userid: number) =>
  rows(await fuelRead(FUEL.installer, 'vehicles', { client_userid })).map((row): InstallerVehicle => ({
    vindex: number(row.vindex),
    tag: text(row.tag),
    imei: text(row.imei),
    dev_type: text(row.dev_type),
    etat: text(row.etat),
    tank_volume: number(row.tank_volume),
    fuel_meter: number(row.fuel_meter),
    configured: number(row.configured),
    points_calibration: number(row.points_calibration),
    install_ref: text(row.install_ref),
    install_notes: text(row.install_notes),
    installed_by: text(row.installed_by),
    installed_at: text(row.installed_at),
  }));

export interface Installation {
  vindex: number;
  /** A work order, a seal, a serial number. */
  install_ref: string;
  install_notes: string;
}

export const recordInstall = (client_userid: number, install: Installation) =>
  fuelWrite(FUEL.installer, 'install', { ...install, client_userid: client_userid || undefined });
