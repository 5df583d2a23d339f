import { useSyncExternalStore } from 'react';

import { useInView } from '@/core/navigation/in_view';

import { timeAgo } from './time_ago';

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

/** The time elapsed since a date text of the server, kept up to date. */
export const useTimeAgo = (date: string | undefined, form = timeAgo) => useEachSecond(() => form(date));
