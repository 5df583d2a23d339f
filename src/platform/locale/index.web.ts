import type { Locale } from './types';

/** The browser's own word. A library's answer also holds how numbers are written, which takes long to find out. */
export const locale: Locale = {
  identifier: () => navigator.language,
  formatting: () => Intl.DateTimeFormat().resolvedOptions().locale,
  speak: (tag) => void (document.documentElement.lang = tag),
};
