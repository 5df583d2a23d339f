/** How the server's fuel and IoT plug-ins are asked: each request names its plug-in, package and task. */
import { api, type Fields } from '@/core/server/http';
import { isRecord, number, rows, text, type Row } from '@/core/server/read';
import { accepted, carriedOut, refusal, Refused } from '@/core/server/replies';

import { hydrateIotScope, scopeParam } from './scope';

export interface Plug {
  plug: string;
  package: string;
}

/** What a write answers; a refused one fails. */
export interface Written {
  /** The server's word on it; for a new accessory its key. */
  msg: string;
  /** Of a new record. */
  id: number;
}

/** The client is read as late as possible: whoever asks first waits for the device to tell it. */
async function withScope(task: string, params: Fields): Promise<Fields> {
  return { task, ...scopeParam(await hydrateIotScope()), ...params };
}

async function get(plug: Plug, task: string, params: Fields): Promise<unknown> {
  return (await api.get('', { params: { ...plug, ...(await withScope(task, params)) } })).data;
}

/** Of these a second arrival does no harm. Any other could act on a vehicle, or add a record, twice. */
const REPEATABLE = new Set(['update', 'save_config', 'validate_event']);

async function post(plug: Plug, task: string, params: Fields): Promise<unknown> {
  const once = !REPEATABLE.has(task);
  return (await api.post('', await withScope(task, params), { params: { ...plug }, once })).data;
}

/** What a plug-in gives is a record; anything else comes from a network or a server that doesn't have it. */
function answered(reply: unknown): Row {
  const answer = accepted(reply);
  // Read as an empty record it would say that there is nothing: no vehicle low on fuel, no accessory.
  if (!isRecord(answer)) throw new Refused(text(answer));
  return answer;
}

function written(reply: unknown, isLookedAfter = true): Written {
  if (!isRecord(reply)) {
    // A bare list says as little as nothing.
    const said = typeof reply === 'string' ? reply.trim() : '';
    if (said || isLookedAfter) carriedOut(said);
    return { msg: '', id: 0 };
  }
  // A message may hold anything, such as a key; only what is marked as a refusal is one.
  if (refusal({ ...reply, msg: undefined }) !== undefined) throw new Refused(refusal(reply) ?? text(reply.msg));
  return { msg: text(reply.msg) || text(reply.message), id: number(reply.id) };
}

const ofFuel = (name: string, folder = ''): Plug => ({ plug: name, package: `iotmanager${folder}` });

export const FUEL = {
  monitoring: ofFuel('IotManager'),
  widget: ofFuel('FuelWidget'),
  installer: ofFuel('InstallerConsole'),
  calibration: ofFuel('TankCalibration', '.calibration'),
  calibrationHistory: ofFuel('CalibrationHistory', '.calibration'),
  vehicleProfiles: ofFuel('VehicleFuelProfiles', '.profiles'),
  tankProfiles: ofFuel('TankProfiles', '.profiles'),
  sensorProfiles: ofFuel('SensorProfiles', '.profiles'),
};

/** The whole reply; a refused one fails. */
export const fuelRead = async (plug: Plug, task: string, params: Fields = {}) =>
  answered(await get(plug, task, params));

export const fuelWrite = async (plug: Plug, task: string, params: Fields) => written(await post(plug, task, params));

/**
 * Servers have a plug-in under one of several addresses. The first that answers is kept for as long as the application
 * runs. `isAnswer` tells the plug-in's replies from those of a server that doesn't know it.
 */
export function addressed(candidates: readonly Plug[], isAnswer: (reply: Row) => boolean) {
  let chosen: Plug | undefined;
  return async (send: (plug: Plug) => Promise<unknown>, { isWrite = false } = {}): Promise<unknown> => {
    if (chosen) return send(chosen);
    const failures: unknown[] = [];
    let reply: unknown;
    for (const candidate of candidates) {
      try {
        reply = await send(candidate);
        if (!isRecord(reply) || !isAnswer(reply)) continue;
        // The first may only have been too slow: a refusal by the next is that of a server that has nothing there.
        if (failures.length && refusal(reply) !== undefined) continue;
        chosen = candidate;
        return reply;
      } catch (failure) {
        // It may have been carried out all the same.
        if (isWrite) throw failure;
        failures.push(failure);
      }
    }
    if (failures.length) throw failures[0];
    return reply;
  };
}

const holds =
  (...keys: string[]) =>
  (reply: Row) =>
    keys.some((key) => key in reply);

const accessories = addressed(
  ['iotmanager.iot', 'fuelmanager.iot'].map((name) => ({ plug: 'IoTManager', package: name })),
  holds('rows', 'success', 'msg'),
);

/** What the accessory manager answers; a refusal fails. */
export const call = async (task: string, params: Fields = {}) =>
  answered(await accessories((plug) => get(plug, task, params)));

export const read = async (task: string, params: Fields = {}) => rows(await call(task, params));

const send = (task: string, params: Fields) => accessories((plug) => post(plug, task, params), { isWrite: true });

export const write = async (task: string, params: Fields) => written(await send(task, params));

/** As `write`, where nobody can look afterwards what became of it: with an answer that says nothing it was done. */
export const order = async (task: string, params: Fields) => written(await send(task, params), false);

const monitoring = addressed(
  [FUEL.monitoring, { plug: 'FuelManager', package: 'fuelmanager' }],
  holds('rows', 'data', 'success', 'msg'),
);

/** A request to whichever fuel monitoring this server has. */
export const fuelGet = async (task: string, params: Fields = {}) =>
  answered(await monitoring((plug) => get(plug, task, params)));

/** Parameters as the accessory manager takes them: "name=value" lines. */
export const kvString = (values: Fields = {}) =>
  Object.entries(values)
    .filter(([, value]) => value !== null && value !== undefined && value !== '')
    // A line break within a value would add a parameter to a command.
    .map(([name, value]) => `${name}=${String(value).replace(/[\r\n\u2028\u2029]+/g, ' ')}`)
    .join('\n');
