import type { OutboxItem } from './outbox';
import { outboxNow, whileRunning } from './running';
import { getGuardState, set } from './state';

/** The guard asks for it, so nothing waits for its time any longer. Gives what could not be delivered. */
export async function syncAtOnce(): Promise<OutboxItem | undefined> {
  await outboxNow()?.wake();
  await syncNow();
  // Only what has been tried since waits again.
  return getGuardState().outbox.find(({ state, nextAttemptAt }) => state === 'PENDING' && nextAttemptAt > Date.now());
}

/** Sends what waits. While a delivery runs only an SOS goes out beside it. */
export async function syncNow(): Promise<void> {
  const outbox = outboxNow();
  if (!outbox) return;
  if (getGuardState().syncing) return outbox.flushUrgent();
  const runs = whileRunning();
  set({ syncing: true });
  try {
    await outbox.flush();
    const hasArrived = outbox.snapshot().every(({ state, attempts }) => state === 'DEAD' || attempts === 0);
    if (runs() && getGuardState().online && hasArrived) set({ lastSyncAt: Date.now() });
  } finally {
    if (runs()) set({ syncing: false });
  }
}
