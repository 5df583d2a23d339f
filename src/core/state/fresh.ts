/** What a page has read gets old while it stays open: on a second screen, over midnight, on a phone that wakes up. */
import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent } from 'react';

import { isWindowOpen } from '../dialogs/open_windows';
import { useInView } from '../navigation/in_view';
import { networkStatus } from '../server/network_status';
import { msSince } from '../time/since';

/** Whoever comes back finds nothing that is older, and who stays nothing much older. */
const WHEN_BACK = 60_000;
const WHILE_THERE = 5 * 60_000;
const LOOKS_EVERY = 60_000;
/** Short losses concern nobody; with what is older, the user must know. */
const OLD = 10 * 60_000;

let changedAt = 0;
/** A form has been sent, and the user goes back: what was read before lacks the change. */
export const noteChange = () => void (changedAt = Date.now());

export const isOld = (askedAt: number) => msSince(askedAt) > OLD || askedAt < changedAt;

const forms = new Set<{ screen: unknown }>();

/**
 * While a form is open nothing on its screen is read again by itself. The record that it began with would change below the
 * user, and a save would then undo what a colleague has changed. For a form in a window of its own it is so anyway.
 */
export function useOpenForm() {
  const screen = use(NavigationContext);
  useEffect(() => {
    const form = { screen };
    forms.add(form);
    return () => void forms.delete(form);
  }, [screen]);
}

/** Reads again what is old while the user has it before them. */
export function useFresh(askedAt: number, read: () => void) {
  const inView = useInView();
  const screen = use(NavigationContext);
  const look = useEffectEvent((most: number) => {
    const isFormOpen = isWindowOpen() || [...forms].some((form) => form.screen === screen);
    if (msSince(askedAt) >= most && !isFormOpen) read();
  });
  useEffect(() => {
    if (!inView) return;
    look(WHEN_BACK);
    const timer = setInterval(() => look(WHILE_THERE), LOOKS_EVERY);
    const stop = networkStatus.subscribe((isOnline) => isOnline && look(WHEN_BACK));
    return () => {
      clearInterval(timer);
      stop();
    };
  }, [inView]);
}
