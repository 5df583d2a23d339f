import { NavigationContext, useIsFocused } from '@react-navigation/native';
import { use, useState, useSyncExternalStore } from 'react';

import { appState } from '@/platform/app_state';

/**
 * True while the user has this screen before them: nothing stands over it and the application is in front. What stands
 * outside of all screens is always before them.
 */
export function useInView(): boolean {
  const state = useSyncExternalStore(appState.subscribe, appState.current);
  const navigation = use(NavigationContext);
  const subscribe = (listener: () => void) => {
    const stops = [navigation?.addListener('focus', listener), navigation?.addListener('blur', listener)];
    return () => stops.forEach((stop) => stop?.());
  };
  return useSyncExternalStore(subscribe, () => navigation?.isFocused() ?? true) && state === 'active';
}

/** The value as it was when the screen was last in view: tabs live on behind others, and need not be drawn there. */
export const useLatestInView = <T>(value: T): T => useLatestWhile(useIsFocused(), value);

/** The same for a part of a screen that lives on while another is shown. */
export function useLatestWhile<T>(isShown: boolean, value: T): T {
  const [seen, setSeen] = useState(value);
  if (isShown && seen !== value) setSeen(value);
  return isShown ? value : seen;
}
