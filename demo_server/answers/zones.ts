import { NO_RIGHT, refused, type Answers, type Context } from '../context';
import type { Group, Waypoint, Zone } from '../world/fleet_types';
import { addressNear } from '../world/places';
import { groupAnswers } from './groups';

const ZONE_NUMBERS = [
  'show',
  'max_speed',
  'type',
  'max_inzone',
  'max_tinzone',
  'idling_inzone',
  'speeding_tolerance',
  'fuel_impact',
] as const;
const ZONE_TEXTS = ['name', 'color', 'country', 'region', 'department', 'district'] as const;
const PAIR = '-?\\d+(\\.\\d+)?:-?\\d+(\\.\\d+)?';
const VERTEX = new RegExp(`^(${PAIR}(\\*${PAIR}){2,}\\*?|-?\\d+(\\.\\d+)?,-?\\d+(\\.\\d+)?,\\d+(\\.\\d+)?)$`);

const done = (id: number) => ({ success: true, message: '_OK_', oid: id });

function store<T extends { id: number; name: string }>(context: Context, list: T[], read: (item: T | undefined) => T) {
  if (!context.manages) return NO_RIGHT;
  const { oid, name } = context.params;
  const old = list.find((item) => item.id === Number(oid));
  if (oid && !old) return refused('_NOT_FOUND_');
  if (!name?.trim()) return refused('_EMPTY_NAME_');
  if (list.some((item) => item !== old && item.name.toLowerCase() === name.trim().toLowerCase()))
    return refused('_REC_EXISTS_');
  const item = read(old);
  if (old) Object.assign(old, item);
  else list.push(item);
  return done(item.id);
}

function remove<T extends { id: number }>(context: Context, list: T[]) {
  if (!context.manages) return NO_RIGHT;
  const at = list.findIndex((item) => item.id === Number(context.params.oid));
  if (at < 0) return refused('_NOT_FOUND_');
  list.splice(at, 1);
  return done(0);
}

/** New items go to the first group; an account without one gets it now. */
function firstGroup({ world }: Context, groups: Group[]) {
  const [first] = groups;
  if (first) return first.id;
  const group = { id: world.nextId(), name: 'General' };
  groups.push(group);
  return group.id;
}

function saveZone(context: Context) {
  const { params, fleet, world } = context;
  if (params.vertex !== undefined && !VERTEX.test(params.vertex)) return refused('_WRONG_VERTEX_');
  if (!params.oid && !params.vertex) return refused('_WRONG_VERTEX_');
  return store(context, fleet.zones, (old) => {
    const zone: Zone = old
      ? { ...old }
      : { ...EMPTY_ZONE, id: world.nextId(), group: firstGroup(context, fleet.zoneGroups) };
    for (const key of ZONE_NUMBERS) if (params[key] !== undefined) zone[key] = Number(params[key]) || 0;
    for (const key of ZONE_TEXTS) zone[key] = params[key] ?? zone[key];
    zone.vertex = params.vertex ?? zone.vertex;
    return zone;
  });
}

const EMPTY_ZONE: Omit<Zone, 'id' | 'group'> = {
  ...{ name: '', color: '#3b82f6', vertex: '', show: 1, max_speed: 0, type: 1, max_inzone: 0, max_tinzone: 0 },
  ...{ idling_inzone: 0, speeding_tolerance: 0, fuel_impact: 0, country: '', region: '', department: '', district: '' },
};

function saveWaypoint(context: Context) {
  const { params, fleet, world } = context;
  const [lat, lng] = [Number(params.lat), Number(params.lng)];
  if (!(Math.abs(lat) <= 90 && Math.abs(lng) <= 180)) return refused('_WRONG_POSITION_');
  return store(context, fleet.waypoints, (old): Waypoint => ({
    id: old?.id ?? world.nextId(),
    group: old?.group ?? firstGroup(context, fleet.waypointGroups),
    name: params.name?.trim() ?? '',
    lat,
    lng,
    country: params.country ?? '',
    url: params._fname || 'mpoints/def_point.png',
    width: Number(params._width) || 32,
    height: Number(params._height) || 32,
    private: Number(params.private) || 0,
    showmap: Number(params.showmap ?? 1) || 0,
  }));
}

function listed<T extends { id: number; group: number; name: string }>(groups: Group[], items: T[]) {
  return groups.map(({ id, name }) => {
    const children = items.filter((item) => item.group === id);
    return {
      oid: id,
      text: name,
      t: children.length,
      children: children.map((item) => ({ ...item, oid: item.id, text: item.name })),
    };
  });
}

export const answers: Answers = {
  ...groupAnswers('frm/GeoZonesEdit', {
    groups: ({ fleet }) => fleet.zoneGroups,
    items: ({ fleet }) => fleet.zones,
    item: ({ fleet, params }) => fleet.zones.find(({ id }) => id === Number(params.vindex)),
  }),
  'frm/GeoZonesEdit/groups/list': ({ fleet }) => listed(fleet.zoneGroups, fleet.zones),
  'frm/GeoZonesEdit/items/new': saveZone,
  'frm/GeoZonesEdit/items/update': saveZone,
  'frm/GeoZonesEdit/items/delete': (context) => remove(context, context.fleet.zones),

  ...groupAnswers('frm/WayPointsSetting', {
    groups: ({ fleet }) => fleet.waypointGroups,
    items: ({ fleet }) => fleet.waypoints,
    item: ({ fleet, params }) => fleet.waypoints.find(({ id }) => id === Number(params.vindex)),
  }),
  'frm/WayPointsSetting/groups/list': ({ fleet }) => listed(fleet.waypointGroups, fleet.waypoints),
  'frm/WayPointsSetting/items/new': saveWaypoint,
  'frm/WayPointsSetting/items/update': saveWaypoint,
  'frm/WayPointsSetting/items/delete': (context) => remove(context, context.fleet.waypoints),

  'app/WayPoints/lst': ({ fleet }) =>
    fleet.waypoints
      .filter((point) => point.showmap)
      .map(({ id, private: hidden, url, width, height, name, lat, lng }) => {
        return [id, hidden, url.includes('usericons') ? 1 : 0, url, width, height, name, lat, lng];
      }),
  'app/WayPoints/addr': ({ params }) => addressNear([Number(params.lat), Number(params.lng)]),
};
