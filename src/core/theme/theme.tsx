import { createContext, use, useState, type ReactNode } from 'react';
import { StatusBar, useColorScheme } from 'react-native';

import { storage } from '@/platform/storage';

import { readAhead, useStoredText } from '../state/stored_text';
import { darkTheme, lightTheme, type Theme, type ThemeColors } from './theme_values';

export { darkTheme, lightTheme, type Theme, type ThemeColors } from './theme_values';

export type ThemeMode = 'light' | 'dark' | 'auto';

const MODE_KEY = 'torvane_theme_mode';

interface ThemeChoice {
  theme: Theme;
  mode: ThemeMode;
  setMode: (mode: ThemeMode) => void;
  isDark: boolean;
}

const ThemeContext = createContext<ThemeChoice | undefined>(undefined);

/** Renders nothing until the stored choice is read, so that no screen flashes in the other theme. */
export function ThemeProvider({ children }: { children: ReactNode }) {
  const scheme = useColorScheme();
  const stored = useStoredText(MODE_KEY);
  const [chosen, choose] = useState<ThemeMode>();

  if (stored === undefined) return null;
  const mode = chosen ?? (stored === 'light' || stored === 'dark' ? stored : 'auto');
  const isDark = mode === 'auto' ? scheme === 'dark' : mode === 'dark';
  const theme = isDark ? darkTheme : lightTheme;
  const setMode = (next: ThemeMode) => {
    choose(next);
    storage.set(MODE_KEY, next).catch(() => {});
  };
  return (
    <ThemeContext value={{ theme, mode, setMode, isDark }}>
      <StatusBar barStyle={isDark ? 'light-content' : 'dark-content'} backgroundColor={theme.colors.background} />
      {children}
    </ThemeContext>
  );
}

/** For a screen that is dark whatever the user has chosen, such as one around a video. It may have `colors` of its own. */
export function InDarkTheme({ colors, children }: { colors?: Partial<ThemeColors>; children: ReactNode }) {
  const theme = colors ? { ...darkTheme, colors: { ...darkTheme.colors, ...colors } } : darkTheme;
  return <ThemeContext value={{ ...useTheme(), theme, isDark: true }}>{children}</ThemeContext>;
}

export const readThemeAhead = () => readAhead(MODE_KEY);

export function useTheme() {
  const choice = use(ThemeContext);
  if (!choice) throw new Error('useTheme must be used within ThemeProvider');
  return choice;
}

export const useColors = () => useTheme().theme.colors;
