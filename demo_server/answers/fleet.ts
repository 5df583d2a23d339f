/*
 * Answers the live views of a fleet: groups with their online counts, positions, the tracking of
 * one vehicle, the trees of the pickers and a status widget. The vehicles come from the context
 * and may be fewer than the fleet has, so counts and trees cover what the user may see. Whether a
 * vehicle is online is decided by a single test, used for the present and for past hours alike.
 */
import type { Answers, Context } from '../context';
import { HOUR, lastHeard } from '../world/days';
import { activeAlarms } from '../world/events';
import type { Vehicle } from '../world/fleet_types';
import { fullRecord } from '../world/records';
import { trailersOf } from '../world/trailers';
import type { Fleet } from '../world/world';

/**
 * A vehicle is online when it was last heard at the very moment asked about.
 */
const online = (vehicle: Vehicle, now: number) => lastHeard(vehicle, now) === now;

function positions({ params, vehicles, fleet, now }: Context) {
  const { gid, query = '', start = '0', limit = '3000' } = params;
  let found = vehicles;
  // "%" asks for every vehicle of the account, whatever group is named beside it.
  if (gid !== undefined && query !== '%') found = found.filter((vehicle) => vehicle.group === Number(gid));
  if (query && query !== '%')
    found = found.filter((vehicle) => vehicle.tag.toLowerCase().includes(query.toLowerCase()));
  // The total below counts all matches, while full records are built for this page alone.
  const page = found.slice(Number(start), Number(start) + Number(limit));
  return { total: found.length, rows: page.map((vehicle) => fullRecord(fleet, vehicle, now)) };
}

interface Node {
  oid: number;
  text: string;
  leaf: boolean;
  /**
   * Absent on leaves; groups carry it even when it is empty.
   */
  children?: Node[];
  checked?: boolean;
}

/** The platform's pickers: groups with their leaves, under one root. */
function tree(
  groups: Fleet['groups'],
  leaves: { group: number; oid: number; text: string }[],
  params: Context['params'],
) {
  const search = (params.query ?? '').toLowerCase();
  // Spread into the nodes, so "checked" appears only when the picker asks for boxes.
  const box = params.checkbox ? { checked: false } : {};
  const children = groups.map(({ id, name }): Node => {
    // The search looks at the leaves' text, not at the names of the groups.
    const mine = leaves.filter((leaf) => leaf.group === id && leaf.text.toLowerCase().includes(search));
    return {
      oid: id,
      text: name,
      leaf: false,
      ...box,
      children: mine.map(({ oid, text }) => ({ oid, text, leaf: true, ...box })),
    };
  });
  // During a search, groups without a match disappear; otherwise empty groups stay visible.
  return { oid: 0, text: 'All', leaf: false, children: children.filter((group) => !search || group.children?.length) };
}

/**
 * Drivers with group 0 fall under this one, which is added only if there are such drivers.
 */
const NO_GROUP = { id: 0, name: 'Without a group' };

export const answers: Answers = {
  'app/LocateGroups/grp': ({ fleet, vehicles, now }) => ({
    rows: fleet.groups.flatMap(({ id, name }) => {
      const mine = vehicles.filter((vehicle) => vehicle.group === id);
      // An empty group is hidden from a user who sees just part of the fleet; whoever sees all of
      // it gets the empty groups too.
      if (!mine.length && vehicles.length < fleet.vehicles.length) return [];
      return { i: id, n: name, online: mine.filter((vehicle) => online(vehicle, now)).length, total: mine.length };
    }),
  }),
  'app/LocateGroups/lst': positions,
  'app/LocateGroups/tracking': (context) => {
    const vehicle = context.vehicle('id');
    if (!vehicle) return { rows: [] };
    // Notes in the session when this vehicle was last followed.
    context.session.followed.set(vehicle.vindex, context.now);
    const record = fullRecord(context.fleet, vehicle, context.now);
    // The record calls its position lt and lg; this answer carries it as lat and lng as well.
    return { rows: [{ ...record, lat: record.lt, lng: record.lg }] };
  },

  'sys/GetVehiclesTree': ({ fleet, vehicles, params, now }) => {
    // Each filter acts only when its parameter is sent, and those sent must all hold.
    const wanted = vehicles.filter(
      (vehicle) =>
        (!params.camonly || vehicle.cameras > 0) &&
        (!params.fmsonly || vehicle.can !== '') &&
        (!params.alarmonly || activeAlarms(vehicle, now) > 0),
    );
    // With the model in the text, the tree's search finds vehicles by model too.
    const leaves = wanted.map(({ group, vindex, tag, model }) => ({
      group,
      oid: vindex,
      text: params.model ? `${tag} (${model})` : tag,
    }));
    return tree(fleet.groups, leaves, params);
  },
  'sys/GetDriversTree': ({ fleet, params }) =>
    tree(
      [...fleet.driverGroups, ...([...fleet.drivers.values()].some(({ group }) => !group) ? [NO_GROUP] : [])],
      [...fleet.drivers.values()].map(({ group, id, name }) => ({ group, oid: id, text: name })),
      params,
    ),
  'sys/GetTrailersTree': ({ fleet, params }) =>
    tree(
      [{ id: 1, name: 'Trailers' }],
      trailersOf(fleet).map(({ id, name }) => ({ group: 1, oid: id, text: name })),
      params,
    ),

  'plug/Widget/status': ({ vehicles, now }) => {
    // Percentage online at one moment: 3 of 7 gives 43. Dividing by at least 1 makes an empty
    // fleet 0 instead of NaN.
    const share = (moment: number) =>
      Math.round((vehicles.filter((vehicle) => online(vehicle, moment)).length / (vehicles.length || 1)) * 100);
    // One point an hour, oldest first: index 0 is 23 hours ago and index 23 is now.
    const chart = Array.from({ length: 24 }, (_, index) => share(now - (23 - index) * HOUR));
    return {
      rows: [{ online: vehicles.filter((vehicle) => online(vehicle, now)).length, fleet: vehicles.length, chart }],
    };
  },
};
