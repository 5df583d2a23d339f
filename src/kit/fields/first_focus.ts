import { useEffect, useRef, useState } from 'react';
import type { TextInput } from 'react-native';

import { useWindowShown } from '@/core/dialogs/window_shown';

/** A phone hands the keyboard to a new window shortly after it shows. */
const SETTLES = 100;

/**
 * What the entry is given that a page begins with. In a window that is still coming the focus would be lost: a phone
 * leaves its keyboard away, and in a browser the window below takes it back.
 */
export function useFirstFocus(wanted = false) {
  const entry = useRef<TextInput>(null);
  const isShown = useWindowShown();
  const [isEarly] = useState(!isShown);
  const isDue = wanted && isEarly && isShown;
  useEffect(() => {
    if (!isDue) return;
    const timer = setTimeout(() => entry.current?.focus(), SETTLES);
    return () => clearTimeout(timer);
  }, [isDue]);
  return { ref: entry, autoFocus: wanted && !isEarly };
}
