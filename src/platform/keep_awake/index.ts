import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

import { appState } from '../app_state';

const TAG = 'drive';

let last = Promise.resolve();

/** One after the other: a browser answers later, and what is let go before that would be held for good. */
const next = (work: (tag: string) => Promise<void>) => {
  last = last.then(() => work(TAG)).catch(() => {});
};

/**
 * Always anew: a browser lets go by itself when its page is hidden, and a phone that has rebuilt its window still believes
 * that the old one is kept awake.
 */
const hold = () => {
  next(deactivateKeepAwake);
  next(activateKeepAwakeAsync);
};

let stopWatching: (() => void) | undefined;

/** The screen stays on. A phone without a window, or a browser that doesn't allow it, goes on as ever. */
export const KeepAwake = {
  activate() {
    hold();
    stopWatching ??= appState.subscribe((state) => state === 'active' && hold());
  },
  deactivate() {
    stopWatching?.();
    stopWatching = undefined;
    next(deactivateKeepAwake);
  },
};
