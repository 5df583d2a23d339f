import type { Fix, Position } from './types';

interface Controls {
  /** How many watches run. */
  watching(): number;
  move(fix: Fix): void;
  fail(message: string): void;
}

const watches = new Set<Parameters<Position['watch']>>();

export const position: Position & Controls = {
  watch(...handlers) {
    watches.add(handlers);
    return () => void watches.delete(handlers);
  },
  watching: () => watches.size,
  move: (fix) => watches.forEach(([onFix]) => onFix(fix)),
  fail: (message) => watches.forEach(([, onError]) => onError(message)),
};
