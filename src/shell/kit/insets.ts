import { BottomTabBarHeightContext } from '@react-navigation/bottom-tabs';
import { use } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

const NONE = { top: 0, bottom: 0, left: 0, right: 0 };

export const useInsets = () => use(SafeAreaInsetsContext) ?? NONE;

/** The room that the system's bar takes at the bottom; on a tab's own page the tab bar stands there already. */
export function useBottomInset() {
  const { bottom } = useInsets();
  return use(BottomTabBarHeightContext) === undefined ? bottom : 0;
}
