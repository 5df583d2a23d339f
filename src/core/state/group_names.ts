import { changeRecord, recordMaker } from './record_writes';

interface Group {
  id: number;
  name: string;
}

interface GroupCalls {
  list: () => Promise<readonly Group[]>;
  create: (name: string) => Promise<unknown>;
  /** The server wants to know the present name, too. */
  rename: (id: number, present: string, name: string) => Promise<unknown>;
}

/**
 * Gives what stores the name of a group, old or new, as often as that is tried: a new group is made once, though its
 * answer was lost. Make it when the name begins to be typed. `before` are the groups that were there then.
 */
export function groupNamer({ list, create, rename }: GroupCalls, before: readonly Group[]) {
  const make = recordMaker<Group>(list, before);
  const change = (id: number, edited: string) =>
    changeRecord<Pick<Group, 'name'>>({
      of: id,
      was: {},
      edited: { name: edited },
      read: async () => {
        const found = (await list()).find((group) => group.id === id);
        return found && { name: found.name };
      },
      send: ({ name }, now) => rename(id, now.name ?? '', name),
    });

  return async (name: string, group?: Pick<Group, 'id'>): Promise<void> => {
    if (group) await change(group.id, name);
    else
      await make(
        { name },
        () => create(name),
        (late) => change(late.id, name),
      );
  };
}
