/*
 * Answers the editor of geozones: groups, the list, and saving and deleting zones. The group
 * requests come ready-made from `groupAnswers`, told where a fleet's groups and zones are. New and
 * changed zones take the same path, `saveZone`, which checks the outline first and then lets
 * `store` find the old zone, if there is one.
 */
import { merge, refused, type Answers, type Context } from '../context';
import { zonesOf, type Zone } from '../world/zones';
import { groupAnswers } from './groups';
import { firstGroup, listed, remove, store } from './items';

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
/**
 * Takes either three or more pairs, such as "3.8:11.5*3.9:11.5*3.9:11.6" with or without a last
 * star, or two numbers and a third without a sign, as in "3.8,11.5,200".
 */
const VERTEX = new RegExp(`^(${PAIR}(\\*${PAIR}){2,}\\*?|-?\\d+(\\.\\d+)?,-?\\d+(\\.\\d+)?,\\d+(\\.\\d+)?)$`);

function saveZone(context: Context) {
  const { params, fleet, world } = context;
  if (params.vertex !== undefined && !VERTEX.test(params.vertex)) return refused('_WRONG_VERTEX_');
  // A new zone needs an outline; a known one may leave it out and keeps its own.
  if (!params.oid && !params.vertex) return refused('_WRONG_VERTEX_');
  return store(context, zonesOf(fleet).zones, (old) => {
    // A copy, so the old zone is untouched while the new values are put together. `EMPTY_ZONE`
    // stands further down, which is fine, as this runs only once a request comes.
    const zone: Zone = old
      ? { ...old }
      : { ...EMPTY_ZONE, id: world.nextId(), group: firstGroup(context, zonesOf(fleet).groups) };
    // What was not sent keeps its value; what is sent but is no number becomes 0.
    for (const key of ZONE_NUMBERS) if (params[key] !== undefined) zone[key] = Number(params[key]) || 0;
    for (const key of ZONE_TEXTS) zone[key] = params[key] ?? zone[key];
    zone.vertex = params.vertex ?? zone.vertex;
    return zone;
  });
}

const EMPTY_ZONE: Omit<Zone, 'id' | 'group'> = {
  name: '',
  color: '#3b82f6',
  vertex: '',
  show: 1,
  max_speed: 0,
  type: 1,
  max_inzone: 0,
  max_tinzone: 0,
  idling_inzone: 0,
  speeding_tolerance: 0,
  fuel_impact: 0,
  country: '',
  region: '',
  department: '',
  district: '',
};

export const answers: Answers = merge(
  groupAnswers('frm/GeoZonesEdit', {
    groups: ({ fleet }) => zonesOf(fleet).groups,
    items: ({ fleet }) => zonesOf(fleet).zones,
    item: ({ fleet, params }) => zonesOf(fleet).zones.find(({ id }) => id === Number(params.vindex)),
  }),
  {
    'frm/GeoZonesEdit/groups/list': ({ fleet }) => listed(zonesOf(fleet).groups, zonesOf(fleet).zones),
    'frm/GeoZonesEdit/items/new': saveZone,
    'frm/GeoZonesEdit/items/update': saveZone,
    'frm/GeoZonesEdit/items/delete': (context) => remove(context, zonesOf(context.fleet).zones),
  },
);
