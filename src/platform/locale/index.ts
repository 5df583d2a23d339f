import { getLocales } from 'expo-localization';

import type { Locale } from './types';

export const locale: Locale = {
  identifier: () => getLocales()[0]?.languageTag ?? '',
  formatting: () => Intl.DateTimeFormat().resolvedOptions().locale,
};
