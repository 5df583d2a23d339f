import { networkStatus } from '@/core/server/network_status';

import { flushReportQueue } from '../hazards/reports';

/** A phone that has a network doesn't always reach the server. */
const AGAIN_AFTER = 60_000;

/**
 * Sends the hazard reports that wait on the phone, until the function that it gives is called. A drive lasts for days:
 * what could not be sent at once must not wait for the next.
 */
export function keepSendingReports(onSent: (count: number) => void) {
  let isOver = false;
  let isSending = false;

  async function send() {
    if (isSending || !networkStatus.isConnected) return;
    isSending = true;
    const count = await flushReportQueue();
    isSending = false;
    if (count && !isOver) onSent(count);
  }

  void send();
  const timer = setInterval(() => void send(), AGAIN_AFTER);
  const stopWaiting = networkStatus.subscribe(() => void send());
  return () => {
    isOver = true;
    clearInterval(timer);
    stopWaiting();
  };
}
