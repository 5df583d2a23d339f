import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

const TAG = 'drive';

let last = Promise.resolve();

/** One after the other: a browser answers later, and what is let go before that would be held for good. */
const next = (work: (tag: string) => Promise<void>) => {
  last = last.then(() => work(TAG)).catch(() => {});
};

/** The screen stays on. A phone without a window, or a browser that doesn't allow it, goes on as ever. */
export const KeepAwake = {
  activate: () => next(activateKeepAwakeAsync),
  deactivate: () => next(deactivateKeepAwake),
};
