/** A tracker as the administration socket writes it. Each kind of line has an order of its own. */
import { typeOf } from '../answers/trackers/device_types';
import { nameOf, trackerOf } from '../answers/trackers/managed';
import { dateText } from '../world/clock';
import { lastHeard, stateAt } from '../world/days';
import { addressOf } from '../world/places';
import type { Device } from './devices';
import { linkOf } from './links';

/**
 * Collects the values that the three kinds of line share. Place and movement are those of the
 * moment the tracker was last heard, so a silent one keeps its last position. One that was never
 * heard gets empty texts instead.
 */
function factsOf({ fleet, vehicle }: Device, now: number) {
  const { account, world } = fleet;
  const { linked, since, socket } = linkOf(world, vehicle, now);
  const tracker = trackerOf(fleet, vehicle);
  const heard = lastHeard(vehicle, now);
  const state = heard ? stateAt(vehicle, heard) : undefined;
  return {
    serial: vehicle.imei,
    port: typeOf(tracker?.type ?? '')?.port ?? '',
    model: tracker?.model ?? '',
    tag: vehicle.tag,
    vindex: vehicle.vindex,
    userid: account.id,
    owner: nameOf(account),
    place: state ? addressOf(state.spot, state.street) : '',
    lastupd: heard ? dateText(heard) : '',
    lastcnt: heard ? dateText(linked ? since : heard) : '',
    socket,
    data: state ? `spd=${state.speed},dir=${state.heading},acc=${Number(state.engine)},km=${state.km.toFixed(1)}` : '',
  };
}

/**
 * Separators and line breaks inside a value become spaces, or the fields after it would shift:
 * "A;B" is written "A B". The first field follows the mark directly.
 */
const line = (mark: string, fields: readonly (string | number)[]) =>
  mark + fields.map((field) => String(field).replace(/[;\r\n]/g, ' ')).join(';');

/** One of a list that was asked for. */
export function listLine(device: Device, now: number): string {
  const is = factsOf(device, now);
  const owned = [is.lastupd, is.userid, is.model, is.tag, is.owner, is.place, is.vindex, is.lastcnt];
  // The empty first field makes the line begin with "--*;". The index ends up as field 8 and the
  // connection number as field 12.
  return line('--*', ['', is.serial, ...owned, is.port, '', is.socket]);
}

/** It has connected or reported. */
export function linkLine(device: Device, now: number): string {
  const is = factsOf(device, now);
  const owned = [is.userid, is.model, is.data, is.tag, is.owner, is.place, is.vindex, is.lastcnt];
  return line('*--', [is.serial, is.port, is.lastupd, is.socket, ...owned]);
}

/** It is new to the server, or gone from it. */
export function changeLine(device: Device, now: number): string {
  const is = factsOf(device, now);
  // Differs from linkLine() in fields 4 to 7 alone; index and connection number stay at 10 and 3.
  const owned = [is.data, is.tag, is.model, is.userid, is.owner, is.place, is.vindex, is.lastcnt];
  return line('--+', [is.serial, is.port, is.lastupd, is.socket, ...owned]);
}
