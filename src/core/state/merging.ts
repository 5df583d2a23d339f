/** How the user's change of a record and a colleague's go together. */
import { bothChanges } from './both_changes';
import { isAlike, isSame } from './likeness';

/** `fields` mean something else under another kind, such as amounts in another unit, so they never mix with a colleague's. */
export interface Together<Fields> {
  kinds: readonly (keyof Fields)[];
  fields?: readonly (keyof Fields)[];
}

/**
 * Asked where one has changed a kind and the other one of its fields: sent as a whole, what the user has, `mine`, would undo
 * what the colleague did, `theirs`. It fails for a no.
 */
export type Undo<Fields> = (theirs: Partial<Fields>, mine: Partial<Fields>) => Promise<void>;

/** How a colleague's change goes together with the user's. */
export type Merging<Fields> = {
  /** Texts that hold a list of ids or addresses: of those, too, both changes stay. */
  lists?: readonly (keyof Fields)[];
} & ({ together?: undefined; undo?: undefined } | { together: readonly Together<Fields>[]; undo: Undo<Fields> });

export interface Own<Fields extends object> {
  /** As the record was when the user began. */
  was: Partial<Fields>;
  /** As he leaves it. */
  edited: Fields;
  sent?: Unanswered;
}

/** By name, what earlier tries have sent without an answer. Typed back as it was, it is a change all the same. */
export type Unanswered = Map<string, unknown[]>;

/**
 * The record of this moment, with what the user has changed. Where both have changed the same field, his own choice goes;
 * of a list, what each has added and taken away: see `bothChanges`.
 */
export function withChanges<Fields extends object>({
  now,
  together = [],
  lists = [],
  ...own
}: Own<Fields> & Pick<Merging<Fields>, 'together' | 'lists'> & { now: Partial<Fields> }): Fields {
  const { was, edited, sent } = own;
  const record = { ...edited };
  for (const name of new Set([...namesOf(was), ...namesOf(now)])) {
    if (!isLeftAlone(own, name)) {
      if (isSame(was[name], now[name])) continue;
      const before = [was[name], ...(sent?.get(String(name)) ?? [])];
      const value = bothChanges({ mine: edited[name], before, theirs: now[name], isListText: lists.includes(name) });
      if (value !== undefined) record[name] = value as Fields[typeof name];
    }
    // Servers leave out what a colleague has emptied.
    else if (now[name] === undefined) delete record[name];
    else record[name] = now[name];
  }
  for (const group of together) {
    if (goesAsEdited(group, { ...own, now })) for (const name of namesIn(group)) record[name] = edited[name];
  }
  return record;
}

export const isLeftAlone = <Fields extends object>({ was, edited, sent }: Own<Fields>, name: keyof Fields) =>
  isSame(edited[name], was[name]) && !sent?.has(String(name));

/** What colleagues have made of the record: what the user has sent himself stands there as it was. */
export function withoutOwn<Fields extends object>({ was, edited, sent, now }: Own<Fields> & { now: Partial<Fields> }) {
  const theirs = { ...now };
  for (const name of namesOf(now)) {
    const own = [edited[name], ...(sent?.get(String(name)) ?? [])];
    if (own.some((value) => isAlike(now[name], value))) theirs[name] = was[name];
  }
  return theirs;
}

const namesIn = <Fields>({ kinds, fields = [] }: Together<Fields>) => [...kinds, ...fields];

/** The user has changed something of a group whose kind he or a colleague has changed. */
const goesAsEdited = <Fields extends object>(
  group: Together<Fields>,
  { now, ...own }: Own<Fields> & { now: Partial<Fields> },
) =>
  !namesIn(group).every((name) => isLeftAlone(own, name)) &&
  !group.kinds.every((name) => isLeftAlone(own, name) && isSame(own.edited[name], now[name]));

/** What a colleague has changed and the user hasn't. What has no fields is one value, such as a place: the user's own goes. */
export const undoneIn = <Fields extends object>(
  group: Together<Fields>,
  { theirs, ...own }: Own<Fields> & { now: Partial<Fields>; theirs: Partial<Fields> },
) =>
  group.fields && goesAsEdited(group, own)
    ? namesIn(group).filter((name) => isLeftAlone(own, name) && !isAlike(theirs[name], own.was[name]))
    : [];

export const namesOf = <Fields extends object>(record: Fields) => Object.keys(record) as (keyof Fields)[];

/**
 * For a field that can't be merged, such as the lines of an invoice. Gives what tells, right before a change is sent,
 * whether the user has to decide: both have changed it, and he doesn't know of the other's yet. Make it when the form opens.
 */
export function conflictsOver<Value>(was: Value) {
  const known = [was];
  return (mine: Value, theirs: Value | undefined) => {
    const isNews = theirs !== undefined && ![...known, mine].some((value) => isSame(value, theirs));
    const isConflict = isNews && !isSame(mine, was);
    // After a lost answer his own may be what is found there.
    known.push(mine, ...(isConflict ? [theirs] : []));
    return isConflict;
  };
}
