import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

import { appState } from '../app_state';

let last = Promise.resolve();

/** One after the other: a browser answers later, and what is let go before that would be held for good. */
const next = (work: (tag: string) => Promise<void>, tag: string) => {
  last = last.then(() => work(tag)).catch(() => {});
};

/**
 * Always anew: a browser lets go by itself when its page is hidden, and a phone that has rebuilt its window still believes
 * that the old one is kept awake.
 */
const hold = (tag: string) => {
  next(deactivateKeepAwake, tag);
  next(activateKeepAwakeAsync, tag);
};

const holders = new Map<string, () => void>();

/** The screen stays on while somebody wants it. A phone without a window, or a browser that refuses, goes on as ever. */
export const KeepAwake = {
  activate(holder = 'drive') {
    hold(holder);
    if (holders.has(holder)) return;
    holders.set(
      holder,
      appState.subscribe((state) => state === 'active' && hold(holder)),
    );
  },
  deactivate(holder = 'drive') {
    holders.get(holder)?.();
    holders.delete(holder);
    next(deactivateKeepAwake, holder);
  },
};
