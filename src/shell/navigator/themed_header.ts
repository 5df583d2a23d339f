import { TEXT_SIZES } from '@/core/theme/text_sizes';
import type { ThemeColors } from '@/core/theme/theme';

/** The navigator's own header in the colours of the theme, for screens and tabs that do not draw one. */
export function themedHeader(title: string, colors: ThemeColors) {
  return {
    headerShown: true,
    title,
    headerStyle: { backgroundColor: colors.headerBackground },
    headerTintColor: colors.headerText,
    headerShadowVisible: false,
    headerTitleStyle: { fontWeight: '600', fontSize: TEXT_SIZES.heading },
  } as const;
}
