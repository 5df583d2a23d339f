import { useSyncExternalStore } from 'react';

import { useInView } from '../navigation/in_view';

const listeners = new Set<() => void>();
let timer: ReturnType<typeof setInterval> | undefined;

/** One clock for all labels, which runs while one of them is seen. */
function everySecond(listener: () => void) {
  listeners.add(listener);
  timer ??= setInterval(() => listeners.forEach((tell) => tell()), 1000);
  return () => {
    listeners.delete(listener);
    if (listeners.size) return;
    clearInterval(timer);
    timer = undefined;
  };
}

const never = () => () => {};

/** What `read` finds at this second. Draws again only when that changes. */
export function useEachSecond<T extends string | number | boolean>(read: () => T): T {
  return useSyncExternalStore(useInView() ? everySecond : never, read);
}
