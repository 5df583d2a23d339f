const PATIENCE = 10_000;

/** For somebody who waits: what isn't known in ten seconds, or can't be found out, is undefined. */
export const soon = <Result>(answer: Promise<Result>) =>
  Promise.race([answer.catch(() => undefined), new Promise<undefined>((done) => setTimeout(done, PATIENCE))]);
