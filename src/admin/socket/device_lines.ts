import { integer } from '@/core/server/read';

import { fieldsOf } from './line_fields';
import type { AdminVehicle } from './types';

/** Where the fields stand in each kind of line; the kinds were added to the protocol one after the other. */
const LINKED = {
  serial: 0,
  port: 1,
  lastupd: 2,
  sckid: 3,
  sdata: 6,
  userid: 4,
  model: 5,
  tag: 7,
  username: 8,
  location: 9,
  vindex: 10,
  lastcnt: 11,
};
const APPEARED = { ...LINKED, sdata: 4, tag: 5, model: 6, userid: 7 };
const LISTED = {
  serial: 1,
  lastupd: 2,
  userid: 3,
  model: 4,
  tag: 5,
  username: 6,
  location: 7,
  vindex: 8,
  lastcnt: 9,
  port: 10,
  sckid: 12,
  sdata: -1,
};

const KINDS = { '*--': LINKED, '--*': LISTED, '--+': APPEARED };

export type DeviceLineKind = keyof typeof KINDS;
export const isDeviceLine = (kind: string): kind is DeviceLineKind => kind in KINDS;

/** Undefined when the line names no vehicle, or says that a link is none. */
export function readDevice(kind: DeviceLineKind, line: string): AdminVehicle | undefined {
  const fields = fieldsOf(line.slice(kind.length).trimStart(), ';');
  const at = KINDS[kind];
  const field = (name: keyof typeof LINKED) => fields[at[name]] ?? '';
  const vindex = integer(field('vindex'));
  const socket = integer(field('sckid'), undefined);
  if (vindex <= 0 || (kind === '*--' && socket === -1)) return undefined;
  return {
    vindex,
    serial: field('serial'),
    port: field('port'),
    lastupd: field('lastupd'),
    sckid: socket ?? (kind === '--*' ? -1 : 0),
    userid: integer(field('userid')),
    model: field('model'),
    sdata: field('sdata'),
    tag: field('tag'),
    username: field('username'),
    location: field('location'),
    lastcnt: field('lastcnt'),
    linked: kind === '*--' || (socket !== undefined && socket !== -1),
  };
}
