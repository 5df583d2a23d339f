/** Accessories: probes, readers, cameras and whatever else hangs on a vehicle's tracker. */
import type { Fields } from '@/core/server/http';
import { fields, isSet, list, number, record, rows, text, texts, type Row } from '@/core/server/read';

import { call, kvString, order, read, write } from './requests';

const readModel = fields({
  model: text,
  vendor: text,
  category: text,
  descript: text,
  nb_properties: number,
  nb_actions: number,
  nb_events: number,
});

/** A model of the server's catalogue. */
export type AccessoryModel = ReturnType<typeof readListedModel>;
const readListedModel = (row: Row) => ({
  ...readModel(row),
  /** Links by which it reaches a tracker, separated by commas. */
  transports: text(row.transports),
});

export type CompatibleModel = ReturnType<typeof readCompatibleModel>;
const readCompatibleModel = (row: Row) => ({ ...readModel(row), main_transport: text(row.main_transport) });

export interface CompatibleAccessories {
  /** The tracker's driver, "" when unknown. */
  driver: string;
  /** False while the tracker is not connected: the rows are then the whole catalogue, unchecked. */
  known: boolean;
  transports: string;
  rows: CompatibleModel[];
}

export type AffordanceParam = ReturnType<typeof readParam>;
const readParam = fields({
  id: text,
  label: text,
  descript: text,
  data_type: text,
  required: isSet,
  /** Empty where any value is. */
  allowed: texts,
  min_value: text,
  max_value: text,
  default_value: text,
});

/** Something that a model can tell or do. */
export type Affordance = ReturnType<typeof readAffordance>;
const readAffordance = fields({
  key: text,
  id: text,
  /** "PROPERTY", "ACTION" or "EVENT". */
  kind: text,
  label: text,
  descript: text,
  transport: text,
  data_type: text,
  unit: text,
  channel: text,
  min_value: text,
  max_value: text,
  binding: text,
  writable: isSet,
  invokable: isSet,
  params: (value) => rows(list(value)).map(readParam),
});

/** An accessory on a vehicle. */
export type IotInstance = ReturnType<typeof readInstance>;
const readInstance = fields({
  key: text,
  vindex: number,
  /** The vehicle's name. */
  tag: text,
  model: text,
  label: text,
  deviceid: text,
  category: text,
  main_transport: text,
  simulated: isSet,
  connected: isSet,
  /** Its present values by name. */
  state: record,
});

const readVehicle = fields({
  /** The vehicle's index. */
  oid: number,
  tag: text,
  /** Of its accessories. */
  models: texts,
});

export type IotEvent = ReturnType<typeof readEvent>;
const readEvent = fields({
  /** Of the accessory. */
  key: text,
  at: text,
  vindex: number,
  model: text,
  deviceid: text,
  event_id: text,
  channel: text,
  data: record,
  simulated: isSet,
});

export const listCatalog = async () => (await read('catalog')).map(readListedModel);

export async function listCompatible(vindex: number): Promise<CompatibleAccessories> {
  const reply = await call('compatible', { vindex });
  return {
    driver: text(reply.driver),
    known: reply.known === true,
    transports: text(reply.transports),
    rows: rows(reply).map(readCompatibleModel),
  };
}

export const listAffordances = async (model: string, client_userid?: number) =>
  (await read('affordances', { model, ...ofClient(client_userid) })).map(readAffordance);

interface Narrowed {
  /** 0 for every vehicle. */
  vindex: number;
  /** In place of the chosen client. */
  client_userid?: number;
}

const narrowing = ({ vindex, client_userid }: Narrowed) => ({ vindex, ...ofClient(client_userid) });

/** Left out, so that the chosen client stays; a parameter without a value would take its place. */
const ofClient = (client_userid?: number) => (client_userid ? { client_userid } : {});

export const listInstances = async (wanted: Narrowed) => (await read('instances', narrowing(wanted))).map(readInstance);

export const listIotVehicles = async (client_userid?: number) =>
  (await read('iot_vehicles', ofClient(client_userid))).map(readVehicle);

export const listEvents = async (vindex: number) => (await read('events', { vindex })).map(readEvent);

/** The accessory that a command is for. */
export interface AccessoryRef {
  key: string;
  /** Whose it is, in place of the chosen client. */
  client_userid?: number;
}

const accessory = ({ key, client_userid }: AccessoryRef) => ({ key, ...ofClient(client_userid) });

export const invokeAction = (of: AccessoryRef, action: string, params?: Fields) =>
  order('invoke', { ...accessory(of), action, params: kvString(params) });

/** Gives the key of the new accessory as `msg`. */
export const simCreate = (wanted: { vindex: number; model: string; deviceid: string; label: string }) =>
  write('sim_create', wanted);

export const simEmit = (of: AccessoryRef, event: string, channel: string, data?: Fields) =>
  order('sim_emit', { ...accessory(of), event, channel, data: kvString(data) });

export const simSetProperty = (of: AccessoryRef, property: string, value: string) =>
  order('sim_set', { ...accessory(of), property, value });

export const simRemove = (of: AccessoryRef) => write('sim_remove', accessory(of));
