import { getLocales } from 'expo-localization';
import { AppState } from 'react-native';

import type { Locale } from './types';

/** Asking the phone takes long, and every amount of a list asks. It changes only while the user is in its settings. */
let kept: string | undefined;
AppState.addEventListener('change', () => (kept = undefined));

export const locale: Locale = {
  identifier: () => (kept ??= getLocales()[0]?.languageTag ?? ''),
  formatting: () => Intl.DateTimeFormat().resolvedOptions().locale,
  speak() {},
};
