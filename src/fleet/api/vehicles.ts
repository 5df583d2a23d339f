import { ask } from '@/core/server/ask';
import { flag, isRecord, list, number, record, rows, text, type Row } from '@/core/server/read';
import { accepted, answered } from '@/core/server/replies';
import type { Page, PageAsked } from '@/core/state/pages';

import { readGroups, readVehicle, readVehicles, type VehicleGroup, type VehicleRecord } from './vehicle_record';

export type { VehicleGroup, VehiclePower, VehicleRecord } from './vehicle_record';

/** One node of the vehicle, driver or trailer tree: a group, or a leaf with the index or id of what it stands for. */
export interface VehicleTreeNode {
  oid?: number;
  text: string;
  leaf: boolean;
  children?: VehicleTreeNode[];
}

export interface TreeOptions {
  query?: string;
  checkbox?: boolean;
  odo?: boolean;
  showicon?: boolean;
  model?: boolean;
  last_update?: boolean;
  fmsonly?: boolean;
  camonly?: boolean;
  alarmonly?: boolean;
}

const treeFlags = [
  'checkbox',
  'odo',
  'showicon',
  'model',
  'last_update',
  'fmsonly',
  'camonly',
  'alarmonly',
] as const satisfies (keyof TreeOptions)[];

/** One vehicle's live record. `isFirst` tells the server that a screen has just opened it. */
export async function getVehicleTracking(vindex: number, isFirst = false): Promise<VehicleRecord | null> {
  const reply = await ask({ app: 'LocateGroups', task: 'tracking', id: vindex, isnew: isFirst ? 1 : 0 });
  const vehicle = readVehicle(rows(accepted(reply))[0]);
  if (!vehicle) return null;
  // Some of these replies carry the position under its other names alone.
  const { lt, lg, lat = lt, lng = lg } = vehicle;
  return { ...vehicle, lt: lt || lat, lg: lg || lng };
}

/** What the server gives of a list at once. */
export const VEHICLES_AT_ONCE = 3000;

/**
 * The vehicles of a group, or those that a search finds; "%" finds the whole fleet. A refusal fails, and so does nothing
 * in place of a reply: neither means that there are no vehicles.
 */
export async function getVehiclePositions(
  gid?: number | null,
  query = '',
  { page = 1, start = 0, limit = VEHICLES_AT_ONCE }: Partial<PageAsked> = {},
): Promise<Page<VehicleRecord>> {
  const reply = await ask({
    app: 'LocateGroups',
    task: 'lst',
    page,
    start,
    limit,
    gid: gid ?? undefined,
    query: query || undefined,
  });
  return { rows: await readVehicles(rows(accepted(answered(reply)))), total: number(record(reply).total, undefined) };
}

export async function getVehicleGroups(): Promise<VehicleGroup[]> {
  return readGroups(accepted(answered(await ask({ app: 'LocateGroups', task: 'grp' }))));
}

/** The tracker's identifier, or "" when it can't be read. */
export async function getVehicleImei(vindex: number): Promise<string> {
  const vehicle = await getVehicleTracking(vindex).catch(() => null);
  return vehicle?.imei || vehicle?.vehiculeid || '';
}

const getTree =
  (sys: string) =>
  async (options: TreeOptions = {}) => {
    const flags = treeFlags.filter((name) => options[name]).map((name) => [name, 1]);
    const reply = await ask({ sys, query: options.query || undefined, ...Object.fromEntries(flags) });
    return readRoot(accepted(reply));
  };

export const getVehiclesTree = getTree('GetVehiclesTree');
export const getDriversTree = getTree('GetDriversTree');
export const getTrailersTree = getTree('GetTrailersTree');

function readRoot(reply: unknown): VehicleTreeNode | null {
  if (Array.isArray(reply)) return reply.length ? readNode(reply[0]) : null;
  return isRecord(reply) && 'children' in reply ? readNode(reply) : null;
}

function readNode(value: unknown): VehicleTreeNode {
  const node = record(value);
  return {
    oid: number(node.oid, undefined),
    text: text(node.text),
    leaf: flag(node.leaf),
    children: Array.isArray(node.children) ? node.children.map(readNode) : undefined,
  };
}

/** What the leaves under a node (or the node itself) stand for, in the tree's order. */
export function collectLeafOids(node?: VehicleTreeNode | null): number[] {
  if (!node) return [];
  const own = node.leaf && node.oid !== undefined ? [node.oid] : [];
  return [...own, ...(node.children ?? []).flatMap(collectLeafOids)];
}

function catalogueRows(reply: unknown): Row[] {
  return rows(list(record(reply).rows).length ? reply : record(reply).data);
}

export async function getCountries() {
  const reply = catalogueRows(await ask({ sys: 'GetCountries' }));
  return reply.map((row) => ({ code: text(row.code), country: text(row.country) }));
}

export async function getMakes() {
  return catalogueRows(await ask({ sys: 'GetMakes' })).map((row) => ({ name: text(row.name) }));
}
