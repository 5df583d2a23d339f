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

/** `visibility` keeps a browser's keyboard out of it. */
const HIDDEN = { opacity: 0, pointerEvents: 'none', visibility: 'hidden' } as ViewStyle;
