/** Leaves time for a touch and its drawing within a frame or two. */
const TURN = 8;

/** Lets touches, drawings and messages in between. */
export const nextTurn = () => new Promise<void>((done) => setTimeout(done, 0));

/** Works through a long list in short turns: on a slow phone thousands of records would hold up the screen. */
export async function inTurns<Item, Result>(items: readonly Item[], work: (item: Item) => Result): Promise<Result[]> {
  const results: Result[] = [];
  let begun = performance.now();
  for (const item of items) {
    if (performance.now() - begun > TURN) {
      await nextTurn();
      begun = performance.now();
    }
    results.push(work(item));
  }
  return results;
}

/** Gives a function that runs the work it is given one after the other, whether the one before failed or not. */
export function oneAtATime() {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(work: () => Promise<Result>) => {
    const done = last.then(work);
    last = done.catch(() => undefined);
    return done;
  };
}

/** Longer than a write takes on the slowest line: one that never ends, such as by a lost question, holds up no other. */
const LONGEST = 150_000;
const last = new Map<string, Promise<unknown>>();

/** A text where there is no number, such as for the only record of its kind. */
export type RecordId = number | string;

/**
 * Changes of one record wait for each other, also those of a form that was left while it was saved. `of` is its id, or those
 * of several. Without its kind no two places can call it differently; that two kinds share an id delays one, now and then.
 * So `work` must not take a turn itself: it could wait for its own end. Whoever is signed in by then may be somebody else:
 * see `thisAccount`.
 */
export function inTurn<Result>(of: RecordId | readonly RecordId[], work: () => Promise<Result>): Promise<Result> {
  const ids = [of].flat().map(String);
  const before = Promise.all(ids.map((id) => last.get(id)));
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise((go) => (timer = setTimeout(go, LONGEST)));
  const turn = Promise.race([before, late]).finally(() => clearTimeout(timer));
  const done = turn.then(work);
  const ended = done.catch(() => undefined);
  for (const id of ids) last.set(id, ended);
  return done;
}
