import { report } from '../report';
import { NothingSent, RequestFailed } from '../server/wire';

const PATIENCE = 10_000;

/** For somebody who waits: what isn't known in ten seconds, or can't be found out, is undefined. */
export const soon = <Result>(answer: Promise<Result>) =>
  inTime(answer).catch((failure: unknown) => {
    report('soon', failure);
    return undefined;
  });

/** For what has to be known before something is sent: without it in ten seconds, nothing is, and the failure says so. */
export const firstRead = <Result>(answer: Promise<Result>): Promise<Result> =>
  inTime(answer).catch((failure: unknown) => {
    throw failure instanceof RequestFailed ? new NothingSent(failure.message) : failure;
  });

async function inTime<Result>(answer: Promise<Result>): Promise<Result> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, fail) => {
    timer = setTimeout(() => fail(new NothingSent()), PATIENCE);
  });
  return Promise.race([answer, late]).finally(() => clearTimeout(timer));
}
