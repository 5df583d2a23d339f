/*
 * Builds the answers that create, rename, delete and fill groups for whichever form asks, using
 * the lists that the caller supplies. Each goes through one wrapper that checks the right to
 * manage and looks up the group by its id.
 */
import { NO_RIGHT, refused, type Answers, type Context } from '../context';
import type { Group } from '../world/fleet_types';

/** Groups of vehicles, zones or waypoints are all changed the same way. */
interface Grouped {
  /**
   * Has to return the kept array itself, since new groups are pushed to it and deleted ones
   * spliced out.
   */
  groups: (context: Context) => Group[];
  items: (context: Context) => { group: number }[];
  /**
   * Without it, a move is always answered with _NOT_FOUND_.
   */
  item?: (context: Context) => { group: number } | undefined;
  /** How this form says that a name is taken, and that a group still holds something. */
  marks?: readonly [taken: string, full: string];
}

const MARKS = ['_REC_EXISTS_', '_GROUP_NOT_EMPTY_'] as const;

export function groupAnswers(form: string, { groups, items, item, marks = MARKS }: Grouped): Answers {
  // An id that is missing or unknown gives an undefined group, which rename, delete and move must
  // handle; creating ignores it.
  const change = (work: (context: Context, group: Group | undefined) => unknown) => (context: Context) =>
    context.manages
      ? work(
          context,
          groups(context).find(({ id }) => id === Number(context.params.gid)),
        )
      : NO_RIGHT;
  // The group passed as but is skipped, so "north" can be renamed to "North".
  const taken = (context: Context, name: string, but?: Group) =>
    groups(context).some((group) => group !== but && group.name.toLowerCase() === name.toLowerCase());
  const [isTaken, isFull] = marks;
  return {
    [`${form}/groups/new`]: change((context) => {
      const name = context.params.gname?.trim();
      if (!name) return refused('_EMPTY_NAME_');
      if (taken(context, name)) return isTaken;
      groups(context).push({ id: context.world.nextId(), name });
      return '_OK_';
    }),
    [`${form}/groups/rename`]: change((context, group) => {
      const name = context.params.gname?.trim();
      if (!group || !name) return '_NOT_FOUND_';
      if (taken(context, name, group)) return isTaken;
      group.name = name;
      return '_OK_';
    }),
    [`${form}/groups/delete`]: change((context, group) => {
      if (!group) return '_NOT_FOUND_';
      // Deleting a group that is still in use would leave items pointing to an id that no longer
      // exists.
      if (items(context).some((one) => one.group === group.id)) return isFull;
      groups(context).splice(groups(context).indexOf(group), 1);
      return '_OK_';
    }),
    [`${form}/groups/move`]: change((context, group) => {
      const moved = item?.(context);
      if (!group || !moved) return '_NOT_FOUND_';
      moved.group = group.id;
      return '_OK_';
    }),
  };
}
