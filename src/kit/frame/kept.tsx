import { useEffect, type ReactNode } from 'react';
import { Keyboard, StyleSheet, View, type ViewStyle } from 'react-native';

/**
 * One of several pages that take turns in the same place. While another is shown it keeps its views and their size, and
 * with them the reader's place.
 */
export function Kept({ isShown, children }: { isShown: boolean; children: ReactNode }) {
  useEffect(() => {
    // On a phone its field would go on taking what is typed.
    if (!isShown) Keyboard.dismiss();
  }, [isShown]);
  return (
    <View aria-hidden={!isShown} collapsable={false} style={[StyleSheet.absoluteFill, !isShown && HIDDEN]}>
      {children}
    </View>
  );
}

/** Keeps a browser's keyboard out of it. */
const UNREACHABLE = { visibility: 'hidden' } as ViewStyle;
const HIDDEN: ViewStyle = { ...UNREACHABLE, opacity: 0, pointerEvents: 'none' };

interface Scene {
  route: { key: string };
  navigation: { getState(): { index: number; routes: readonly { key: string }[] } };
}

/** The `sceneStyle` of a navigator with tabs. It keeps them all in the page. */
export function tabScene({ route, navigation }: Scene) {
  // Not `isFocused`: that is false for every tab while a screen lies above them.
  const { routes, index } = navigation.getState();
  return routes[index]?.key === route.key ? undefined : UNREACHABLE;
}
