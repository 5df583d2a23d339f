/**
 * How records are written that colleagues change too, over a network that loses answers: a change undoes nobody's work, a
 * new record is made once, and a deletion ends when the record is gone.
 */
import { sentOnce } from '../server/http';
import { gotNoAnswer, Refused } from '../server/replies';
import { RequestFailed } from '../server/wire';
import { msSince } from '../time/since';
import { isAsSent, isLike, isSame } from './likeness';
import { isLeftAlone, namesOf, undoneIn, withChanges, withoutOwn, type Merging, type Own } from './merging';
import { firstRead, soon, thisAccount } from './soon';
import { inTurn, type RecordId } from './turns';

type Change<Fields extends object> = Own<Fields> &
  Merging<Fields> & {
    /** Its id: see `inTurn`. */
    of: RecordId;
    /** Reads it again; nothing where it is gone. */
    read: () => Promise<Partial<Fields> | null | undefined>;
    /**
     * Sends the whole record: `edited`, with what somebody else has changed meanwhile left as he left it. `now` is the
     * record of this moment. `theirs` is that without what the user himself has sent: what differs there from `was` is a
     * colleague's.
     */
    send: (record: Fields, now: Partial<Fields>, theirs: Partial<Fields>) => Promise<unknown>;
  };

/** A connection that broke is tried again; a request that has hung for so long may still be on its way. */
const BROKEN_WITHIN = 10_000;

/** Changes a record, and gives it as it was sent. */
export async function changeRecord<Fields extends object>(change: Change<Fields>): Promise<Fields> {
  const stays = thisAccount();
  return inTurn(change.of, async () => {
    stays();
    return sendOver(await readAgain(change.read), change, stays);
  });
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
  if (undone.length) await undo?.(partOf(theirs, undone), partOf(record, undone));
  stays();
  const begun = Date.now();
  try {
    await sentOnce(() => send(record, now, theirs));
  } catch (failure) {
    const mayHaveArrived = gotNoAnswer(failure);
    const isBroken = failure instanceof RequestFailed && failure.status === undefined;
    if (!isBroken && !mayHaveArrived) throw failure;
    const hasHung = msSince(begun) > BROKEN_WITHIN;
    const changed = namesOf(record).filter((name) => !isSame(record[name], now[name]));
    const own = namesOf(record).filter((name) => !isLeftAlone(change, name));
    if (mayHaveArrived) {
      for (const name of changed.filter((one) => own.includes(one))) {
        sent?.set(String(name), [...(sent.get(String(name)) ?? []), edited[name]]);
      }
    }
    const found = await soon(read());
    if (!found) throw failure;
    // Written in another way than it was sent, a field must at least have changed.
    const isStored = changed.every(
      (name) =>
        isSame(found[name], record[name]) || (!isSame(found[name], now[name]) && isAsSent(found[name], record[name])),
    );
    if (!mayHaveArrived || !isStored) {
      const isUntouched = own.every((name) => isSame(found[name], now[name]));
      if (isAgain || !isBroken || hasHung || !isUntouched) throw failure;
      // A short gap in the network bothers nobody. It goes by what the record is by now.
      return sendOver(found, change, stays, true);
    }
  }
  sent?.clear();
  return record;
}

const partOf = <Fields extends object>(record: Partial<Fields>, names: readonly (keyof Fields)[]) =>
  Object.fromEntries(names.map((name) => [name, record[name]])) as Partial<Fields>;

/** Reads again, right before a write, what that depends on. Fails where it is gone. */
export async function readAgain<Result>(read: () => Promise<Result | null | undefined>): Promise<Result> {
  const now = await firstRead(read());
  if (now === null || now === undefined) throw new Refused('This record does not exist any more.');
  return now;
}

/**
 * Gives what makes one new record, however often that is tried: after a lost answer, and before another try, it looks
 * whether one like it has come, and so it does in a form that stays open once that is stored. Make it when the form opens.
 * `before` are those that were there then; a form that doesn't know them leaves it out, and they are read before the first
 * try. `fixed` are fields that no update changes: with another value there it is another record.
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
