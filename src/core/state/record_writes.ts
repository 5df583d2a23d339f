/**
 * How records are written that colleagues change too, over a network that loses answers: a change undoes nobody's work, a
 * new record is made once, and a deletion ends when the record is gone.
 */
import { sentOnce } from '../server/http';
import { gotNoAnswer, Refused } from '../server/replies';
import { RequestFailed } from '../server/wire';
import { bothChanges } from './both_changes';
import { firstRead, soon, thisAccount } from './soon';

/** `fields` mean something else under another kind, such as amounts in another unit, so they never mix with a colleague's. */
export interface Together<Fields> {
  kinds: readonly (keyof Fields)[];
  fields?: readonly (keyof Fields)[];
}

/**
 * Asked where one has changed a kind and the other one of its fields: sent as a whole, what the user has would undo what the
 * colleague did: `theirs`. It fails for a no.
 */
export type Undo<Fields> = (theirs: Partial<Fields>) => Promise<void>;

/** How a colleague's change goes together with the user's. */
export type Merging<Fields> = {
  /** Texts that hold a list of ids or addresses: of those, too, both changes stay. */
  lists?: readonly (keyof Fields)[];
} & ({ together?: undefined; undo?: undefined } | { together: readonly Together<Fields>[]; undo: Undo<Fields> });

interface Own<Fields extends object> {
  /** As the record was when the user began. */
  was: Partial<Fields>;
  /** As he leaves it. */
  edited: Fields;
  sent?: Unanswered;
}

type Change<Fields extends object> = Own<Fields> &
  Merging<Fields> & {
    /** Reads it again; nothing where it is gone. */
    read: () => Promise<Partial<Fields> | null | undefined>;
    /**
     * Sends the whole record: `edited`, with what somebody else has changed meanwhile left as he left it. `now` is the
     * record of this moment. `theirs` is that without what the user himself has sent: what differs there from `was` is a
     * colleague's.
     */
    send: (record: Fields, now: Partial<Fields>, theirs: Partial<Fields>) => Promise<unknown>;
  };

/** By name, what earlier tries have sent without an answer. Typed back as it was, it is a change all the same. */
export type Unanswered = Map<string, unknown[]>;

/** A connection that broke is tried again; a request that has hung for so long may still be on its way. */
const BROKEN_WITHIN = 10_000;

/** Changes a record, and gives it as it was sent. */
export async function changeRecord<Fields extends object>(change: Change<Fields>): Promise<Fields> {
  const stays = thisAccount();
  return sendOver(await readAgain(change.read), change, stays);
}

async function sendOver<Fields extends object>(
  now: Partial<Fields>,
  change: Change<Fields>,
  stays: () => void,
  isAgain = false,
): Promise<Fields> {
  const { edited, sent, read, send, together, undo } = change;
  const record = withChanges({ ...change, now });
  const theirs = withoutOwn({ ...change, now });
  const undone = together?.flatMap((group) => undoneIn(group, { ...change, now, theirs })) ?? [];
  if (undone.length) await undo?.(Object.fromEntries(undone.map((name) => [name, theirs[name]])) as Partial<Fields>);
  stays();
  const begun = Date.now();
  try {
    await sentOnce(() => send(record, now, theirs));
  } catch (failure) {
    const isBroken = failure instanceof RequestFailed && failure.status === undefined;
    const mayHaveArrived = gotNoAnswer(failure);
    if (!isBroken && !mayHaveArrived) throw failure;
    const hasHung = Math.abs(Date.now() - begun) > BROKEN_WITHIN;
    const changed = namesOf(record).filter((name) => !isSame(record[name], now[name]));
    if (mayHaveArrived) {
      for (const name of changed.filter((one) => !isLeftAlone(change, one)))
        sent?.set(String(name), [...(sent.get(String(name)) ?? []), edited[name]]);
    }
    const found = await soon(read());
    // Written in another way than it was sent, a field must at least have changed.
    const isStored = (name: keyof Fields) =>
      isSame(found?.[name], record[name]) ||
      (!isSame(found?.[name], now[name]) && isAsSent(found?.[name], record[name]));
    if (!found) throw failure;
    if (!mayHaveArrived || !changed.every(isStored)) {
      const isUntouched = namesOf(record).every((name) => isLeftAlone(change, name) || isSame(found[name], now[name]));
      if (isAgain || !isBroken || hasHung || !isUntouched) throw failure;
      // A short gap in the network bothers nobody. It goes by what the record is by now.
      return sendOver(found, change, stays, true);
    }
  }
  sent?.clear();
  return record;
}

/** Reads again, right before a write, what that depends on. Fails where it is gone. */
export async function readAgain<Result>(read: () => Promise<Result | null | undefined>): Promise<Result> {
  const now = await firstRead(read());
  if (now === null || now === undefined) throw new Refused('This record does not exist any more.');
  return now;
}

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

const isLeftAlone = <Fields extends object>({ was, edited, sent }: Own<Fields>, name: keyof Fields) =>
  isSame(edited[name], was[name]) && !sent?.has(String(name));

/** What colleagues have made of the record: what the user has sent himself stands there as it was. */
function withoutOwn<Fields extends object>({ was, edited, sent, now }: Own<Fields> & { now: Partial<Fields> }) {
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
const undoneIn = <Fields extends object>(
  group: Together<Fields>,
  { theirs, ...own }: Own<Fields> & { now: Partial<Fields>; theirs: Partial<Fields> },
) =>
  group.fields && goesAsEdited(group, own)
    ? namesIn(group).filter((name) => isLeftAlone(own, name) && !isAlike(theirs[name], own.was[name]))
    : [];

const namesOf = <Fields extends object>(record: Fields) => Object.keys(record) as (keyof Fields)[];

export const isSame = (one: unknown, other: unknown) =>
  Object.is(one, other) || JSON.stringify(one) === JSON.stringify(other);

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

/**
 * Gives what makes one new record, however often that is tried: after a lost answer, and before another try, it looks
 * whether one like it has come, and so it does in a form that stays open once that is stored. Make it when the form opens. `before` are those that were there then; a form that doesn't
 * know them leaves it out, and they are read before the first try. `fixed` are fields that no update changes: with another
 * value there it is another record.
 */
export function recordMaker<Row extends { id: number }>(
  list: () => Promise<readonly Row[]>,
  before?: readonly Pick<Row, 'id'>[],
  fixed: readonly (keyof Row)[] = [],
) {
  let old = before && idsOf(before);
  /** A request may arrive long after its sender has given up, so none is forgotten. */
  const tried: Partial<Row>[] = [];

  async function arrived(record: Partial<Row>) {
    const fresh = (await list()).filter(({ id }) => !old?.has(id));
    return tried
      .filter((sent) => fixed.every((name) => isSame(sent[name], record[name])))
      .map((sent) => ({ sent, id: fresh.find((row) => isLike(row, sent))?.id }))
      .find(({ id }) => id !== undefined);
  }

  return async function make<Fields extends Partial<Row>>(
    record: Fields,
    create: (record: Fields) => Promise<unknown>,
    update: (record: Fields & { id: number }) => Promise<unknown>,
  ): Promise<void> {
    const stays = thisAccount();
    old ??= idsOf(await firstRead(list()));
    const earlier = tried.length ? await firstRead(arrived(record)) : undefined;
    stays();
    if (earlier?.id !== undefined) {
      if (isSame(earlier.sent, record)) return;
      // What the user has typed since is what he means. Without an answer it must be known again, too.
      tried.push(record);
      await sentOnce(() => update({ ...record, id: earlier.id! }));
      return;
    }
    try {
      await create(record);
      tried.push(record);
    } catch (failure) {
      if (!gotNoAnswer(failure)) throw failure;
      tried.push(record);
      if (!(await soon(arrived(record)))) throw failure;
    }
  };
}

const idsOf = (rows: readonly { id: number }[]) => new Set(rows.map(({ id }) => id));

function isLike(row: object, record: object) {
  const there = row as Record<string, unknown>;
  const told = Object.entries(record).filter(
    ([name, value]) => name !== 'id' && isPlain(value) && isGiven(there[name]),
  );
  return told.length > 0 && told.every(([name, value]) => isAsSent(there[name], value));
}

/** The server may write texts, numbers and empty fields in another way than they were sent. */
const isAsSent = (there: unknown, sent: unknown) => isPlain(there) && isPlain(sent) && written(there) === written(sent);

const isAlike = (one: unknown, other: unknown) => isSame(one, other) || isAsSent(one, other);

const isPlain = (value: unknown) => typeof value !== 'object' || value === null;
const isGiven = (value: unknown) => value !== undefined && typeof value !== 'object';

function written(value: unknown) {
  const text = String(value ?? '')
    .replace(/\s|,$/g, '')
    .toLowerCase();
  return /^-?\d{1,12}(\.\d+)?$/.test(text) ? String(Number(text)) : text;
}

/**
 * A deletion that finds nothing has reached its end. Where it is refused or gets no answer, `find` looks for the record,
 * wherever it is listed. Gives the server's answer, if there was one.
 */
export async function removeRecord<Outcome>(
  remove: () => Promise<Outcome>,
  find: () => Promise<unknown>,
): Promise<Outcome | undefined> {
  try {
    return await remove();
  } catch (failure) {
    if (!(failure instanceof Refused || failure instanceof RequestFailed)) throw failure;
    const isLeft = await soon(find().then(Boolean));
    if (isLeft !== false) throw failure;
    return undefined;
  }
}
