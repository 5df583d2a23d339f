import { ask, askOnce } from '@/core/server/ask';
import { isRecord, list, number, rows, text, type Row } from '@/core/server/read';
import { accepted, carriedOut } from '@/core/server/replies';
import type { Known } from '@/core/state/effects';

import { groupCalls } from './item_groups';

/** A named point of interest. */
export interface Waypoint {
  id: number;
  name: string;
  latitude: number;
  longitude: number;
  /** The icon's path on the server, and its size in pixels. */
  icon: string;
  ix: number;
  iy: number;
  /** 1 when the icon is one of the account's own. */
  custom: number;
  /** 1 when only this account sees it. */
  priv: number;
  showmap: number;
  country: string;
  /** Known for waypoints read through their groups. */
  groupName?: string;
  groupId?: number;
}

export interface WaypointGroup {
  id: number;
  name: string;
  count: number;
  waypoints: Waypoint[];
}

export interface NewWaypoint {
  name: string;
  lat: number;
  lng: number;
  country?: string;
  priv?: number;
  showmap?: number;
}

const frm = 'WayPointsSetting';
const defaultIcon = 'mpoints/def_point.png';
const groups = groupCalls(frm);

export async function getWaypointGroups(): Promise<WaypointGroup[]> {
  return (await groups.list()).map((group) => ({
    id: number(group.oid),
    name: text(group.text),
    count: number(group.t),
    waypoints: rows(list(group.children)).map((point) => readPoint(point, group)),
  }));
}

function readPoint(point: Row, group: Row): Waypoint {
  const icon = text(point.url);
  return {
    id: number(point.oid),
    name: text(point.name) || text(point.text),
    latitude: number(point.lat),
    longitude: number(point.lng),
    icon: icon || defaultIcon,
    ix: number(point.width) || 24,
    iy: number(point.height) || 24,
    custom: icon.includes('usericons') ? 1 : 0,
    priv: number(point.private),
    showmap: number(point.showmap, 1),
    country: text(point.country),
    groupName: text(group.text),
    groupId: number(group.oid),
  };
}

/** The columns of the map's waypoint list, whose rows come as lists or as records. */
const columns = ['id', 'private', 'custom', 'icon', 'ix', 'iy', 'name', 'latitude', 'longitude'] as const;

export async function getWaypoints(): Promise<Waypoint[]> {
  const reply = accepted(await ask({ app: 'WayPoints', task: 'lst' }));
  return Array.isArray(reply) ? rows(reply).map(readListedPoint) : [];
}

/** The map's waypoints as the device kept them. */
export const readStoredWaypoints = (stored: unknown) =>
  list(stored)
    .filter(isRecord)
    .filter((point) => number(point.latitude, undefined) !== undefined)
    .map((point) => readListedPoint({ ...point, private: point.priv }));

function readListedPoint(row: Row): Waypoint {
  const cell = (name: (typeof columns)[number]) => (Array.isArray(row) ? row[columns.indexOf(name)] : row[name]);
  return {
    id: number(cell('id')),
    name: text(cell('name')),
    latitude: number(cell('latitude')),
    longitude: number(cell('longitude')),
    icon: text(cell('icon')),
    ix: number(cell('ix'), 24),
    iy: number(cell('iy'), 24),
    custom: number(cell('custom')),
    priv: number(cell('private')),
    showmap: 1,
    country: '',
  };
}

/** The address of a place, or "" when the server has none. */
export async function getWaypointAddress(lat: number, lng: number): Promise<string> {
  const reply = accepted(await ask({ app: 'WayPoints', task: 'addr', lat, lng }));
  return typeof reply === 'string' ? reply : '';
}

/** The reply is the server's own: callers look for a refusal, "_REC_EXISTS_" among them. */
export const createWaypoint = (point: NewWaypoint) =>
  askOnce({
    frm,
    select: 'items',
    task: 'new',
    name: point.name,
    lat: point.lat,
    lng: point.lng,
    country: point.country ?? '',
    _fname: defaultIcon,
    _width: 32,
    _height: 32,
    private: point.priv ?? 0,
    showmap: point.showmap ?? 1,
  }).then(carriedOut);

export const updateWaypoint = (point: Waypoint) =>
  ask({
    frm,
    select: 'items',
    task: 'update',
    oid: point.id,
    name: point.name,
    lat: point.latitude,
    lng: point.longitude,
    country: point.country,
    _fname: point.icon || defaultIcon,
    _width: point.ix || 32,
    _height: point.iy || 32,
    private: point.priv,
    showmap: point.showmap,
  }).then(carriedOut);

export async function deleteWaypoint(id: number, _: Known) {
  carriedOut(await ask({ frm, select: 'items', task: 'delete', oid: id }));
}

export const createWaypointGroup = groups.create;
export const renameWaypointGroup = groups.rename;
export const deleteWaypointGroup = groups.remove;
export const moveWaypointToGroup = groups.move;
