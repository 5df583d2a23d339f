import { outboxNow, whileRunning } from './running';
import { getGuardState, set } from './state';

/** Sends what waits. While a delivery runs only an SOS goes out beside it. */
export async function syncNow(): Promise<void> {
  const outbox = outboxNow();
  if (!outbox) return;
  if (getGuardState().syncing) return outbox.flushUrgent();
  const runs = whileRunning();
  set({ syncing: true });
  try {
    await outbox.flush();
    if (runs()) set({ lastSyncAt: Date.now() });
  } finally {
    if (runs()) set({ syncing: false });
  }
}
