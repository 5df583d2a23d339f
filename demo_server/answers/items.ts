/** Zones and waypoints are named items in groups, stored, listed and removed the same way. */
import { NO_RIGHT, refused, type Context } from '../context';
import type { Group } from '../world/fleet_types';

const done = (id: number) => ({ success: true, message: '_OK_', oid: id });

/**
 * Without an `oid` this adds an item, with one it replaces that item's fields. All checks run
 * before `read`, so a refused request changes nothing in the list. `read` gets the old item, or
 * undefined for a new one, and the id it returns is what the client is told.
 */
export function store<T extends { id: number; name: string }>(
  context: Context,
  list: T[],
  read: (item: T | undefined) => T,
) {
  if (!context.manages) return NO_RIGHT;
  const { oid, name } = context.params;
  const old = list.find((item) => item.id === Number(oid));
  if (oid && !old) return refused('_NOT_FOUND_');
  if (!name?.trim()) return refused('_EMPTY_NAME_');
  // The item being edited is skipped, or saving it under its own name would be refused. "Depot "
  // clashes with "depot" of another item.
  if (list.some((item) => item !== old && item.name.toLowerCase() === name.trim().toLowerCase()))
    return refused('_REC_EXISTS_');
  const item = read(old);
  // Fields that `read` leaves out keep their old values.
  if (old) Object.assign(old, item);
  else list.push(item);
  return done(item.id);
}

export function remove<T extends { id: number }>(context: Context, list: T[]) {
  if (!context.manages) return NO_RIGHT;
  const at = list.findIndex((item) => item.id === Number(context.params.oid));
  if (at < 0) return refused('_NOT_FOUND_');
  list.splice(at, 1);
  return done(0);
}

/** New items go to the first group; an account without one gets it now. */
export function firstGroup({ world }: Context, groups: Group[]) {
  const [first] = groups;
  if (first) return first.id;
  const group = { id: world.nextId(), name: 'General' };
  groups.push(group);
  return group.id;
}

/**
 * An empty group is still listed, with `t` 0, but an item whose group isn't in `groups` appears
 * nowhere.
 */
export function listed<T extends { id: number; group: number; name: string }>(groups: Group[], items: T[]) {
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
