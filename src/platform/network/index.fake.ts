import type { Network, NetworkReport } from './types';

const online: NetworkReport = { connected: true, internetReachable: true };
const listeners = new Set<(report: NetworkReport) => void>();
let last = online;

export const network: Network & { subscriptions: number; report(report: NetworkReport): void; reset(): void } = {
  /** How many listen now. */
  get subscriptions() {
    return listeners.size;
  },
  /** What the platform answers from now on; the listeners hear it at once. */
  report(report) {
    last = report;
    listeners.forEach((listener) => listener(report));
  },
  fetch: async () => last,
  subscribe(listener) {
    const own = (report: NetworkReport) => listener(report);
    listeners.add(own);
    return () => void listeners.delete(own);
  },
  reset() {
    listeners.clear();
    last = online;
  },
};
