/** Accessories: probes, readers, cameras and whatever else hangs on a vehicle's tracker. */
import type { Fields } from '@/core/server/http';
import { isRecord, list, number, record, rows, text, type Row } from '@/core/server/read';

import { call, kvString, read, write } from './requests';

/** A model of the server's catalogue. */
export interface AccessoryModel {
  model: string;
  vendor: string;
  category: string;
  descript: string;
  /** Links by which it reaches a tracker, separated by commas. */
  transports: string;
  nb_properties: number;
  nb_actions: number;
  nb_events: number;
}

export interface CompatibleModel extends Omit<AccessoryModel, 'transports'> {
  main_transport: string;
}

export interface CompatibleAccessories {
  /** The tracker's driver, "" when unknown. */
  driver: string;
  /** False while the tracker is not connected: the rows are then the whole catalogue, unchecked. */
  known: boolean;
  transports: string;
  rows: CompatibleModel[];
}

export interface AffordanceParam {
  id: string;
  label: string;
  descript: string;
  data_type: string;
  required: boolean;
  /** Empty where any value is. */
  allowed: string[];
  min_value: string;
  max_value: string;
  default_value: string;
}

/** Something that a model can tell or do. */
export interface Affordance {
  key: string;
  id: string;
  /** "PROPERTY", "ACTION" or "EVENT". */
  kind: string;
  label: string;
  descript: string;
  transport: string;
  data_type: string;
  unit: string;
  channel: string;
  min_value: string;
  max_value: string;
  binding: string;
  writable: boolean;
  invokable: boolean;
  params: AffordanceParam[];
}

/** An accessory on a vehicle. */
export interface IotInstance {
  key: string;
  vindex: number;
  /** The vehicle's name. */
  tag: string;
  model: string;
  label: string;
  deviceid: string;
  category: string;
  main_transport: string;
  simulated: boolean;
  connected: boolean;
  /** Its present values by name. */
  state: Row;
}

export interface IotVehicle {
  /** The vehicle's index. */
  oid: number;
  tag: string;
  /** Of its accessories. */
  models: string[];
}

export interface IotEvent {
  /** Of the accessory. */
  key: string;
  at: string;
  vindex: number;
  model: string;
  deviceid: string;
  event_id: string;
  channel: string;
  data: Row;
  simulated: boolean;
}

/** These flags come as true or 1; "1" stands for a setting and says nothing here. */
const isSet = (value: unknown) => value === true || value === 1;

const modelFields = (row: Row) => ({
  model: text(row.model),
  vendor: text(row.vendor),
  category: text(row.category),
  descript: text(row.descript),
  nb_properties: number(row.nb_properties),
  nb_actions: number(row.nb_actions),
  nb_events: number(row.nb_events),
});

export const listCatalog = async () =>
  (await read('catalog')).map((row): AccessoryModel => ({ ...modelFields(row), transports: text(row.transports) }));

export async function listCompatible(vindex: number): Promise<CompatibleAccessories> {
  const reply = await call('compatible', { vindex });
  return {
    driver: text(reply.driver),
    known: reply.known === true,
    transports: text(reply.transports),
    rows: rows(reply).map((row) => ({ ...modelFields(row), main_transport: text(row.main_transport) })),
  };
}

export const listAffordances = async (model: string, client_userid?: number) =>
  (await read('affordances', { model, ...ofClient(client_userid) })).map((row): Affordance => ({
    key: text(row.key),
    id: text(row.id),
    kind: text(row.kind),
    label: text(row.label),
    descript: text(row.descript),
    transport: text(row.transport),
    data_type: text(row.data_type),
    unit: text(row.unit),
    channel: text(row.channel),
    min_value: text(row.min_value),
    max_value: text(row.max_value),
    binding: text(row.binding),
    writable: isSet(row.writable),
    invokable: isSet(row.invokable),
    params: rows(list(row.params)).map((param) => ({
      id: text(param.id),
      label: text(param.label),
      descript: text(param.descript),
      data_type: text(param.data_type),
      required: isSet(param.required),
      allowed: list(param.allowed).map((value) => text(value)),
      min_value: text(param.min_value),
      max_value: text(param.max_value),
      default_value: text(param.default_value),
    })),
  }));

interface Narrowed {
  /** 0 for every vehicle. */
  vindex: number;
  /** In place of the chosen client. */
  client_userid?: number;
}

const narrowing = ({ vindex, client_userid }: Narrowed) => ({ vindex, ...ofClient(client_userid) });

/** Left out, so that the chosen client stays; a parameter without a value would take its place. */
const ofClient = (client_userid?: number) => (client_userid ? { client_userid } : {});

export const listInstances = async (wanted: Narrowed) =>
  (await read('instances', narrowing(wanted))).map((row): IotInstance => ({
    key: text(row.key),
    vindex: number(row.vindex),
    tag: text(row.tag),
    model: text(row.model),
    label: text(row.label),
    deviceid: text(row.deviceid),
    category: text(row.category),
    main_transport: text(row.main_transport),
    simulated: isSet(row.simulated),
    connected: isSet(row.connected),
    state: record(row.state),
  }));

export const listIotVehicles = async (client_userid?: number) =>
  (await read('iot_vehicles', ofClient(client_userid))).map((row): IotVehicle => ({
    oid: number(row.oid),
    tag: text(row.tag),
    models: list(row.models).map((model) => text(model)),
  }));

export const listEvents = async (vindex: number) =>
  (await read('events', { vindex })).map((row): IotEvent => ({
    key: text(row.key),
    at: text(row.at),
    vindex: number(row.vindex),
    model: text(row.model),
    deviceid: text(row.deviceid),
    event_id: text(row.event_id),
    channel: text(row.channel),
    data: isRecord(row.data) ? row.data : {},
    simulated: isSet(row.simulated),
  }));

/** The accessory that a command is for. */
export interface AccessoryRef {
  key: string;
  /** Whose it is, in place of the chosen client. */
  client_userid?: number;
}

const accessory = ({ key, client_userid }: AccessoryRef) => ({ key, ...ofClient(client_userid) });

export const invokeAction = (of: AccessoryRef, action: string, params?: Fields) =>
  write('invoke', { ...accessory(of), action, params: kvString(params) });

/** Gives the key of the new accessory as `msg`. */
export const simCreate = (wanted: { vindex: number; model: string; deviceid: string; label: string }) =>
  write('sim_create', wanted);

export const simEmit = (of: AccessoryRef, event: string, channel: string, data?: Fields) =>
  write('sim_emit', { ...accessory(of), event, channel, data: kvString(data) });

export const simSetProperty = (of: AccessoryRef, property: string, value: string) =>
  write('sim_set', { ...accessory(of), property, value });

export const simRemove = (of: AccessoryRef) => write('sim_remove', accessory(of));
