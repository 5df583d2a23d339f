/**
 * How records are written that colleagues change too, over a network that loses answers: a change undoes nobody's work, a
 * new record is made once, and a deletion ends when the record is gone.
 */
import { gotNoAnswer, Refused } from '../server/replies';
import { bothChanges } from './both_changes';
import { firstRead, soon } from './soon';

/** What `bothChanges` has to know of the fields. */
export interface Merging<Fields> {
  together?: readonly Together<Fields>[];
  /** Texts that hold a list of ids or addresses: of those, too, both changes stay. */
  lists?: readonly (keyof Fields)[];
}

interface Change<Fields extends object> extends Merging<Fields> {
  /** As the record was when the user began. */
  was: Partial<Fields>;
  /** As he leaves it. */
  edited: Fields;
  /** Reads it again; nothing where it is gone. */
  read: () => Promise<Partial<Fields> | null | undefined>;
  /** Sends the whole record: `edited`, with what somebody else has changed meanwhile left as he left it. */
  send: (record: Fields, now: Partial<Fields>) => Promise<unknown>;
  sent?: Unanswered;
}

/** By name, what earlier tries have sent without an answer. Typed back as it was, it is a change all the same. */
export type Unanswered = Map<string, unknown[]>;

/** `fields` mean something else under another kind, such as amounts in another unit, so they never mix with a colleague's. */
export interface Together<Fields> {
  kinds: readonly (keyof Fields)[];
  fields?: readonly (keyof Fields)[];
}

/** Changes a record, and gives it as it was sent. */
export async function changeRecord<Fields extends object>({ read, send, ...change }: Change<Fields>) {
  const { sent } = change;
  const now = await readAgain(read);
  const record = withChanges({ ...change, now });
  const changed = namesOf(record).filter((name) => !isSame(record[name], now[name]));
  try {
    await send(record, now);
  } catch (failure) {
    if (!gotNoAnswer(failure)) throw failure;
    for (const name of changed.map(String)) {
      sent?.set(name, [...(sent.get(name) ?? []), change.edited[name as keyof Fields]]);
    }
    const found = await soon(read());
    // Written in another way than it was sent, a field must at least have changed.
    const isStored = (name: keyof Fields) =>
      isSame(found?.[name], record[name]) ||
      (!isSame(found?.[name], now[name]) && isAsSent(found?.[name], record[name]));
    if (!found || !changed.every(isStored)) throw failure;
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
  was,
  edited,
  now,
  sent,
  together = [],
  lists = [],
}: Omit<Change<Fields>, 'read' | 'send'> & { now: Partial<Fields> }): Fields {
  const record = { ...edited };
  const isLeftAlone = (name: keyof Fields) => isSame(edited[name], was[name]) && !sent?.has(String(name));
  for (const name of namesOf(now)) {
    if (!isLeftAlone(name) && isSame(was[name], now[name])) continue;
    const before = [was[name], ...(sent?.get(String(name)) ?? [])];
    const value = isLeftAlone(name)
      ? now[name]
      : bothChanges({ mine: edited[name], before, theirs: now[name], isListText: lists.includes(name) });
    if (value !== undefined) record[name] = value as Fields[typeof name];
  }
  for (const { kinds, fields = [] } of together) {
    const names = [...kinds, ...fields];
    const isOneKind = kinds.every((name) => isLeftAlone(name) && isSame(edited[name], now[name]));
    if (!isOneKind && !names.every(isLeftAlone)) for (const name of names) record[name] = edited[name];
  }
  return record;
}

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
 * whether one like it has come. Make it when the form opens. `before` are those that were there then; a form that doesn't
 * know them leaves it out, and they are read before the first try.
 */
export function recordMaker<Row extends { id: number }>(
  list: () => Promise<readonly Row[]>,
  before?: readonly Pick<Row, 'id'>[],
) {
  let old = before && idsOf(before);
  /** What got no answer. A request may arrive long after its sender has given up, so none is forgotten. */
  const unanswered: Partial<Row>[] = [];

  async function arrived() {
    const fresh = (await list()).filter(({ id }) => !old?.has(id));
    return unanswered
      .map((sent) => ({ sent, id: fresh.find((row) => isLike(row, sent))?.id }))
      .find(({ id }) => id !== undefined);
  }

  return async function make<Fields extends Partial<Row>>(
    record: Fields,
    create: (record: Fields) => Promise<unknown>,
    update: (record: Fields & { id: number }) => Promise<unknown>,
  ): Promise<void> {
    old ??= idsOf(await firstRead(list()));
    const earlier = unanswered.length ? await firstRead(arrived()) : undefined;
    if (earlier?.id !== undefined) {
      // What the user has typed since is what he means.
      if (!isSame(earlier.sent, record)) await update({ ...record, id: earlier.id });
      return;
    }
    try {
      await create(record);
    } catch (failure) {
      if (!gotNoAnswer(failure)) throw failure;
      unanswered.push(record);
      if (!(await soon(arrived()))) throw failure;
    }
  };
}

const idsOf = (rows: readonly { id: number }[]) => new Set(rows.map(({ id }) => id));

function isLike(row: object, record: object) {
  const there = row as Record<string, unknown>;
  const told = Object.entries(record).filter(
    ([name, value]) => name !== 'id' && isPlain(value) && isPlain(there[name]),
  );
  return told.length > 0 && told.every(([name, value]) => isAsSent(there[name], value));
}

/** The server may write texts and numbers in another way than they were sent. */
const isAsSent = (there: unknown, sent: unknown) => isPlain(there) && isPlain(sent) && written(there) === written(sent);

const isPlain = (value: unknown) => ['string', 'number', 'boolean'].includes(typeof value);
const written = (value: unknown) => String(value).replace(/\s/g, '').toLowerCase();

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
    const isLeft = await soon(find().then(Boolean));
    if (isLeft !== false) throw failure;
    return undefined;
  }
}
