import { report } from '@/core/report';
import { failureInWords } from '@/core/server/failure_texts';
import { RequestFailed } from '@/core/server/http';
import { whileCurrent } from '@/core/state/current';
import { createStore } from '@/core/state/store';

import { SERVER_ERROR } from '../api/report_replies';

export interface Batch {
  rows: readonly unknown[];
  total: number;
}

export interface RunState<Read extends Batch> {
  /** In the report's order. One that has arrived stays the same object. */
  batches: readonly Read[];
  /** Pages or rows in all of them. */
  held: number;
  /** Of the whole report, once the server has said it. */
  total: number | undefined;
  hasMore: boolean;
  reading: boolean;
  /** The next piece takes a new computation: the first one does, and one behind a run that the server may have forgotten. */
  anew: boolean;
  /** A text for `t`. */
  failure: string | undefined;
}

const UNREAD = {
  batches: [],
  held: 0,
  total: undefined,
  hasMore: false,
  reading: false,
  anew: true,
  failure: undefined,
};

/** A report read piece by piece, as pages or as rows. One request is out at a time, so no piece comes twice. */
export function createRun<Read extends Batch>(read: (start: number, firstCall: boolean) => Promise<Read>) {
  const state = createStore<RunState<Read>>(UNREAD);

  async function readAfter(before: RunState<Read>) {
    if (state.get().reading) return;
    const current = whileCurrent();
    state.set({ ...before, reading: true });
    const after = await read(before.held, before.anew).then(
      (batch) => withBatch(before, batch),
      (failure: unknown) => {
        report('report', failure);
        const gotAnswer = !(failure instanceof RequestFailed) || failure.status !== undefined;
        return {
          ...before,
          anew: before.anew || gotAnswer,
          failure: failureInWords(failure, { refused: SERVER_ERROR }),
        };
      },
    );
    if (!current()) return;
    state.set(after);
    // Computed anew, a report up to now has changed: its pieces don't fit behind the old ones.
    if (before.anew && before.held && after.total !== before.total) void readAfter(UNREAD);
  }

  return {
    state,
    /** Reads the first piece, unless that has been tried. */
    begin() {
      if (state.get() === UNREAD) void readAfter(UNREAD);
    },
    more() {
      const { hasMore, failure } = state.get();
      if (hasMore && !failure) void readAfter(state.get());
    },
    /** After a failure: goes on behind the last piece that came. */
    retry: () => void readAfter({ ...state.get(), failure: undefined }),
    /** From the beginning. */
    restart: () => void readAfter(UNREAD),
  };
}

function withBatch<Read extends Batch>(before: RunState<Read>, batch: Read): RunState<Read> {
  const held = before.held + batch.rows.length;
  // A server that counts more than it gives would be asked for ever.
  const hasMore = batch.rows.length > 0 && held < batch.total;
  return { ...before, batches: [...before.batches, batch], held, total: batch.total, hasMore, anew: false };
}
