/*
 * Answers the calls about an account's waypoints: their groups, their editing, the points shown on
 * the map and the address near a position. Whatever reads or changes waypoints goes through
 * `waypointsOf(fleet)`, so the lists and the editing share the same points. Creating and updating
 * share `saveWaypoint`, which checks the position and then hands `store` a builder for the record.
 */
import { merge, refused, type Answers, type Context } from '../context';
import { addressNear } from '../world/places';
import { waypointsOf, type Waypoint } from '../world/waypoints';
import { groupAnswers } from './groups';
import { firstGroup, listed, remove, store } from './items';

function saveWaypoint(context: Context) {
  const { params, fleet, world } = context;
  const [lat, lng] = [Number(params.lat), Number(params.lng)];
  // Written as a negation so that NaN, which a missing or unreadable coordinate gives, is refused
  // too.
  if (!(Math.abs(lat) <= 90 && Math.abs(lng) <= 180)) return refused('_WRONG_POSITION_');
  // An `old` point keeps its id and group; only a new one draws an id and goes to the first group.
  // A size that is missing, 0 or no number becomes 32. A missing `showmap` counts as 1, so the
  // point is shown.
  return store(context, waypointsOf(fleet).points, (old): Waypoint => ({
    id: old?.id ?? world.nextId(),
    group: old?.group ?? firstGroup(context, waypointsOf(fleet).groups),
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

export const answers: Answers = merge(
  groupAnswers('frm/WayPointsSetting', {
    groups: ({ fleet }) => waypointsOf(fleet).groups,
    items: ({ fleet }) => waypointsOf(fleet).points,
    item: ({ fleet, params }) => waypointsOf(fleet).points.find(({ id }) => id === Number(params.vindex)),
  }),
  {
    'frm/WayPointsSetting/groups/list': ({ fleet }) => listed(waypointsOf(fleet).groups, waypointsOf(fleet).points),
    'frm/WayPointsSetting/items/new': saveWaypoint,
    'frm/WayPointsSetting/items/update': saveWaypoint,
    'frm/WayPointsSetting/items/delete': (context) => remove(context, waypointsOf(context.fleet).points),

    'app/WayPoints/lst': ({ fleet }) =>
      waypointsOf(fleet)
        .points.filter((point) => point.showmap)
        .map(({ id, private: hidden, url, width, height, name, lat, lng }) => {
          // The values go by position, without keys, so their order is part of the reply.
          return [id, hidden, url.includes('usericons') ? 1 : 0, url, width, height, name, lat, lng];
        }),
    'app/WayPoints/addr': ({ params }) => addressNear([Number(params.lat), Number(params.lng)]),
  },
);
