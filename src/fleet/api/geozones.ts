import { ask, askOnce } from '@/core/server/ask';
import { fields, isRecord, list, number, text, type Row } from '@/core/server/read';
import { carriedOut } from '@/core/server/replies';
import type { Known } from '@/core/state/effects';
import { TONES } from '@/core/theme/tones';

import { groupCalls } from './item_groups';

export type Geozone = ReturnType<typeof readZone>;
const readZone = fields({
  id: number,
  name: text,
  /** "#" and six hexadecimal digits. */
  color: (value) => text(value) || TONES.blue,
  /** A polygon "lat:lng*lat:lng…" or a circle "lat,lng,metres". */
  vertex: text,
  /** 1 when the zone is drawn on maps. */
  show: (value) => number(value, 1),
  /** Speed limit inside, km/h; 0 is none. */
  max_speed: number,
  /** 1 zone, 2 parking, 3 garage, 4 urban road, 5 interurban road. */
  type: (value) => number(value) || 1,
  groupName: text,
  groupId: number,
  max_inzone: number,
  /** Longest stay and longest idling, minutes. */
  max_tinzone: number,
  idling_inzone: number,
  speeding_tolerance: number,
  fuel_impact: number,
  country: text,
  region: text,
  department: text,
  district: text,
});

export interface GeozoneGroup {
  id: number;
  name: string;
  /** As the server counts them: zones without a shape are counted and not listed. */
  count: number;
  zones: Geozone[];
}

/** What a new zone needs; the rest has defaults. */
export type NewGeozone = Pick<Geozone, 'name' | 'color' | 'vertex'> &
  Partial<Omit<Geozone, 'id' | 'groupName' | 'groupId'>>;

const frm = 'GeoZonesEdit';

const groups = groupCalls(frm);

export async function getGeozoneGroups(): Promise<GeozoneGroup[]> {
  return (await groups.list()).map((group) => ({
    id: number(group.oid),
    name: text(group.text),
    count: number(group.t),
    zones: shapedZones(group.children).map((zone) => readListedZone(zone, group)),
  }));
}

export const getGeozones = async () => (await getGeozoneGroups()).flatMap((group) => group.zones);

/** Zones as the device kept them. */
export const readStoredZones = (stored: unknown) => shapedZones(stored).map(readZone);

const shapedZones = (zones: unknown) =>
  list(zones)
    .filter(isRecord)
    .filter((zone) => text(zone.vertex) !== '');

/** The server has other names for a zone's id and its group. */
const readListedZone = (zone: Row, group: Row) =>
  readZone({
    ...zone,
    id: zone.oid,
    name: text(zone.name) || zone.text,
    groupId: group.oid,
    groupName: group.text,
  });

const zoneParams = (zone: NewGeozone, type: number | undefined) => ({
  name: zone.name,
  color: zone.color,
  vertex: zone.vertex,
  show: zone.show ?? 1,
  max_speed: zone.max_speed ?? 0,
  type,
  max_inzone: zone.max_inzone ?? 0,
  max_tinzone: zone.max_tinzone ?? 0,
  idling_inzone: zone.idling_inzone ?? 0,
  speeding_tolerance: zone.speeding_tolerance ?? 0,
  fuel_impact: zone.fuel_impact ?? 0,
  country: zone.country ?? '',
  region: zone.region ?? '',
  department: zone.department ?? '',
  district: zone.district ?? '',
});

/** A name that is taken is refused with "_REC_EXISTS_". */
export const createGeozone = (zone: NewGeozone) =>
  askOnce({ frm, select: 'items', task: 'new', ...zoneParams(zone, zone.type) }).then(carriedOut);

export const updateGeozone = (zone: NewGeozone & Pick<Geozone, 'id'>) =>
  ask({ frm, select: 'items', task: 'update', oid: zone.id, ...zoneParams(zone, zone.type || 1) }).then(carriedOut);

export async function deleteGeozone(id: number, _: Known) {
  carriedOut(await ask({ frm, select: 'items', task: 'delete', oid: id }));
}

export const createGeozoneGroup = groups.create;
export const renameGeozoneGroup = groups.rename;
export const deleteGeozoneGroup = groups.remove;
export const moveGeozoneToGroup = groups.move;
