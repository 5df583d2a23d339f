import { BottomTabBarHeightContext } from '@react-navigation/bottom-tabs';
import { use } from 'react';

import { useInsets } from './window_insets';

export { useInsets };

/** The room that the system's bar takes at the bottom; on a tab's own page the tab bar stands there already. */
export function useBottomInset() {
  const { bottom } = useInsets();
  return use(BottomTabBarHeightContext) === undefined ? bottom : 0;
}
