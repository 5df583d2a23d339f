import { useEffect, useRef, useState } from 'react';
import type { TextInput } from 'react-native';

import { useWindowShown } from '@/core/dialogs/window_shown';

/** A phone hands the keyboard to a new window shortly after it shows. */
const SETTLES = 100;

let entered = 0;
/** Every entry says so when it gets the focus: who is faster than the window keeps the one that he has chosen. */
export const noteEntered = () => {
  entered++;
};

/**
 * What the entry is given that a page begins with. In a window that is still coming the focus would be lost: a phone
 * leaves its keyboard away, and in a browser the window below takes it back.
 */
export function useFirstFocus(wanted = false) {
  const entry = useRef<TextInput>(null);
  const isShown = useWindowShown();
  const [isEarly] = useState(!isShown);
  const [before] = useState(() => entered);
  const isDue = wanted && isEarly && isShown;
  useEffect(() => {
    if (!isDue) return;
    const timer = setTimeout(() => entered === before && entry.current?.focus(), SETTLES);
    return () => clearTimeout(timer);
  }, [isDue, before]);
  return { ref: entry, autoFocus: wanted && !isEarly, onFocus: noteEntered };
}
