import type { ReactNode } from 'react';
import { StatusBar } from 'react-native';

import { useInView } from '@/core/navigation/in_view';
import { darkTheme, InDarkTheme, type ThemeColors } from '@/core/theme/theme';

/** Around a screen that is dark whatever the user has chosen: the phone's own bar above it is, too. */
export function DarkPage({ colors, children }: { colors?: Partial<ThemeColors>; children: ReactNode }) {
  const inView = useInView();
  const { surface } = { ...darkTheme.colors, ...colors };
  return (
    <InDarkTheme colors={colors}>
      {inView && <StatusBar barStyle="light-content" backgroundColor={surface} />}
      {children}
    </InDarkTheme>
  );
}
