/**
 * Keeps a time and a table of timers that move on only through pass, and offers a bundle its timer
 * functions over that same table. pass goes from one due time to the next, runs what is due and
 * lets promises settle before it looks again, since they may set new timers.
 */
export type Clock = ReturnType<typeof createClock>;

/** The phone's own time, which passes only when told to, so that a minute takes a moment and every run is alike. */
export function createClock(start: number, onFailure: (failure: unknown) => void) {
  let now = start;
  let lastId = 0;
  const timers = new Map<number, { work: () => void; due: number; every?: number }>();

  function later(work: () => void, wait = 0, every?: number) {
    // At least 1 ms ahead, so work that keeps setting itself again with 0 cannot hold the time
    // still.
    timers.set(++lastId, { work, due: now + Math.max(1, wait || 0), every });
    return lastId;
  }
  const clear = (id: number) => void timers.delete(id);

  function runWhatIsDue() {
    // Walks a copy: a timer set by this work waits for a later step, and one cleared by it is
    // skipped.
    for (const [id, timer] of [...timers]) {
      if (timer.due > now || !timers.has(id)) continue;
      if (timer.every) timer.due = now + timer.every;
      else timers.delete(id);
      try {
        timer.work();
      } catch (failure) {
        onFailure(failure);
      }
    }
  }

  return {
    now: () => now,
    later,
    async pass(time: number) {
      const end = now + time;
      await promisesDone();
      while (now < end) {
        // From 100, pass(50) with a timer due at 120 stops at 120 and then at 150.
        const next = Math.min(end, ...[...timers.values()].map(({ due }) => due));
        now = Math.max(now + 1, next);
        runWhatIsDue();
        await promisesDone();
      }
    },
    /** What React Native installs before any bundle runs. */
    globals: {
      setTimeout: (work: Work, wait: number, ...given: unknown[]) => later(() => work(...given), wait),
      setInterval: (work: Work, wait: number) => later(work, wait, wait || 1),
      requestAnimationFrame: (work: Work) => later(() => work(now), 16),
      clearTimeout: clear,
      clearInterval: clear,
      cancelAnimationFrame: clear,
      nativePerformanceNow: () => now,
    },
  };
}

type Work = (...given: unknown[]) => void;

const promisesDone = () => new Promise((done) => setImmediate(done));
