import type { Fix, Position } from './types';

interface Controls {
  allowed: boolean;
  /** What `once` gives; while undefined it doesn't answer, and an error is how it fails. */
  here: Fix | Error | undefined;
  /** How many watches run. */
  watching(): number;
  move(fix: Fix): void;
  fail(message: string): void;
}

const watches = new Set<Parameters<Position['watch']>>();

export const position: Position & Controls = {
  allowed: true,
  here: { latitude: 4.0435, longitude: 9.6932, accuracy: 8, timestamp: 0 },
  isAllowed: async () => position.allowed,
  async once() {
    if (!position.here) return new Promise(() => {});
    if (position.here instanceof Error) throw position.here;
    return position.here;
  },
  watch(...handlers) {
    watches.add(handlers);
    return () => void watches.delete(handlers);
  },
  watching: () => watches.size,
  move: (fix) => watches.forEach(([onFix]) => onFix(fix)),
  fail: (message) => watches.forEach(([, onError]) => onError(message)),
};
