export interface LanguageEntry {
  code: string;
  /** The language's own name for itself, as the picker shows it. */
  name: string;
}

/** English texts are the keys themselves; every other language has a table. */
export const LANG_NAMES: Readonly<Record<string, string | undefined>> = {
  en: 'English',
  af: 'Afrikaans',
  bg: 'Български',
  ca: 'Català',
  cs: 'Čeština',
  da: 'Dansk',
  de: 'Deutsch',
  dua: 'Duálá',
  el_GR: 'Ελληνικά',
  en_UK: 'English (UK)',
  es: 'Español',
  ewo: 'Ewondo',
  fa: 'فارسی',
  fr: 'Français',
  fr_CA: 'Français (CA)',
  gr: 'Ελληνικά (gr)',
  haoussa: 'Hausa',
  he: 'עברית',
  hr: 'Hrvatski',
  hu: 'Magyar',
  id: 'Bahasa Indonesia',
  it: 'Italiano',
  ja: '日本語',
  ko: '한국어',
  lt: 'Lietuvių',
  lv: 'Latviešu',
  mk: 'Македонски',
  nl: 'Nederlands',
  no: 'Norsk',
  pcm: 'Naijá (Pidgin)',
  pl: 'Polski',
  pt_BR: 'Português (BR)',
  ro: 'Română',
  ru: 'Русский',
  ru_tesk: 'Русский (tesk)',
  sk: 'Slovenčina',
  sl: 'Slovenščina',
  souahili: 'Kiswahili',
  sr: 'Српски',
  sr_RS: 'Српски (RS)',
  sv_SE: 'Svenska',
  th: 'ไทย',
  tr: 'Türkçe',
  ukr: 'Українська',
  vn: 'Tiếng Việt',
  zh_CN: '中文 (简体)',
  zh_TW: '中文 (繁體)',
};

/** As the picker lists them. */
export const SUPPORTED_LANGS: readonly LanguageEntry[] = Object.entries(LANG_NAMES).map(([code, name = '']) => ({
  code,
  name,
}));

/** Written from right to left, within their own texts alone: no page is mirrored. */
export const RTL_LANGS: readonly string[] = ['fa', 'he'];

/** Codes of the registry that mean another language elsewhere, or none. */
const TAGS: Readonly<Record<string, string | undefined>> = {
  gr: 'el',
  haoussa: 'ha',
  souahili: 'sw',
  ukr: 'uk',
  vn: 'vi',
};

/** A language as browsers and screen readers know it, such as "pt-BR". */
export const tagOf = (code: string) => TAGS[code] ?? code.replace('_', '-');

export const isLanguage = (code: string) => Object.hasOwn(LANG_NAMES, code);
