import { report } from '../report';
import { NothingSent, RequestFailed } from '../server/wire';
import { whileCurrent } from './current';

const PATIENCE = 10_000;
/** As long as the client waits for one answer: on a line that is so slow lists and forms open, too. */
export const FIRST = 30_000;

/** Somebody else is signed in by now: what was begun for the account before must not be sent for this one. */
export class AccountLeft extends NothingSent {
  override name = 'AccountLeft';
}

/** Taken when a change begins. What it gives fails once another account is signed in; call it right before sending. */
export function thisAccount() {
  const current = whileCurrent();
  return () => {
    if (!current()) throw new AccountLeft();
  };
}

/** For somebody who waits: what isn't known in ten seconds, or can't be found out, is undefined. */
export const soon = <Result>(answer: Promise<Result>, patience = PATIENCE) =>
  inTime(answer, patience).catch((failure: unknown) => {
    report('soon', failure);
    return undefined;
  });

/**
 * For what has to be known before something is sent: without it, or for another account by now, nothing is, and the
 * failure says so.
 */
export async function firstRead<Result>(answer: Promise<Result>): Promise<Result> {
  const stays = thisAccount();
  const result = await inTime(answer, FIRST).catch((failure: unknown) => {
    stays();
    throw failure instanceof RequestFailed ? new NothingSent(failure.message) : failure;
  });
  stays();
  return result;
}

async function inTime<Result>(answer: Promise<Result>, patience: number): Promise<Result> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, fail) => {
    timer = setTimeout(() => fail(new NothingSent()), patience);
  });
  return Promise.race([answer, late]).finally(() => clearTimeout(timer));
}
