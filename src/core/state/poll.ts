import { useEffect, useEffectEvent, useRef } from 'react';

import { useInView } from '../navigation/in_view';
import type { Loaded } from './load';

type Reader = Pick<Loaded<unknown>, 'reading' | 'reloadQuietly'>;

/**
 * Reads again when the user comes back, from another screen or another application. A request that is still out is
 * waited for: it may have been answered before what the user changed meanwhile.
 */
export function useReloadOnFocus({ reading, reloadQuietly }: Reader) {
  const inView = useInView();
  const wasAway = useRef(false);
  const read = useEffectEvent(reloadQuietly);
  useEffect(() => {
    if (!inView) wasAway.current = true;
    else if (wasAway.current && !reading) {
      wasAway.current = false;
      read();
    }
  }, [inView, reading]);
}

/**
 * The same, and while the screen is in view also `every` so many ms after each answer: never two requests are out. While
 * it is `paused` nothing is read by itself.
 */
export function usePoll({ reloadQuietly, ...reader }: Reader, every: number, paused = false) {
  const reading = reader.reading || paused;
  const inView = useInView();
  const read = useEffectEvent(reloadQuietly);
  useReloadOnFocus({ reading, reloadQuietly });
  useEffect(() => {
    if (!inView || reading) return;
    const timer = setTimeout(() => read(), every);
    return () => clearTimeout(timer);
  }, [inView, reading, every]);
}
