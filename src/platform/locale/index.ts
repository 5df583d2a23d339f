import { getLocales } from 'expo-localization';
import { AppState } from 'react-native';

import type { Locale } from './types';

/** Asking the phone takes long, and every amount of a list asks. It changes only while the user is in its settings. */
let kept: string | undefined;
AppState.addEventListener('change', () => (kept = undefined));

export const locale: Locale = {
  identifier: () => (kept ??= getLocales()[0]?.languageTag ?? ''),
  formatting: () => Intl.DateTimeFormat().resolvedOptions().locale,
  // The engine looks "gregory" up among Android's own names, where it is called otherwise, and drops it: a Thai phone would
  // write 2569 for 2026. This one has the same days and, unlike in a browser, is written the same way.
  calendar: 'iso8601',
  speak() {},
};
