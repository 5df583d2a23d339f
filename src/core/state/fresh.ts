/** What a page has read gets old while it stays open: over midnight, on a second screen, on a phone that wakes up. */
import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useRef } from 'react';

import { useInView } from '../navigation/in_view';
import { today } from '../time/days';
import { msSince } from '../time/since';

/** Whoever comes back finds nothing that is older, and who stays nothing much older. */
const WHEN_BACK = 60_000;
const WHILE_THERE = 5 * 60_000;
/** A slow line is left alone for so many times as long as the last answer took. */
const REST = 300;
const LOOKS_EVERY = 60_000;

/** How many forms are open on a screen. */
const forms = new WeakMap<object, number>();
const OUTSIDE = {};
const useScreen = () => use(NavigationContext) ?? OUTSIDE;

/**
 * While a form is open nothing on its screen is read again by itself. The record that it began with would change below the
 * user, and a save would then undo what a colleague has changed.
 */
export function useOpenForm() {
  const screen = useScreen();
  useEffect(() => {
    const count = (by: number) => forms.set(screen, (forms.get(screen) ?? 0) + by);
    count(1);
    return () => void count(-1);
  }, [screen]);
}

/** Reads again what is old, or of another day, while the user has it before them. */
export function useFresh(reading: boolean, isLost: boolean, read: (() => void) | undefined) {
  const inView = useInView();
  const screen = useScreen();
  const last = useRef({ asked: 0, took: 0, day: '' });
  const wasAway = useRef(false);
  useEffect(() => {
    if (reading) last.current = { asked: Date.now(), took: 0, day: today() };
    else last.current.took = msSince(last.current.asked);
  }, [reading]);

  const look = useEffectEvent((most: number) => {
    const { asked, day } = last.current;
    if (asked && (msSince(asked) > most || day !== today()) && !forms.get(screen)) read?.();
  });
  useEffect(() => {
    if (!inView) wasAway.current = true;
    if (!inView || reading) return;
    if (wasAway.current) look(WHEN_BACK);
    wasAway.current = false;
    // The page says so as long as nothing has come.
    const rest = () => (isLost ? 0 : Math.max(WHILE_THERE, REST * last.current.took));
    const timer = setInterval(() => look(rest()), LOOKS_EVERY);
    return () => clearInterval(timer);
  }, [inView, reading, isLost]);
}
