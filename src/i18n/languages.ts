export interface LanguageEntry {
  code: string;
  /** The language's own name for itself, as the picker shows it. */
  name: string;
}

/** English texts are the keys themselves; every other language has a table. */
export const SUPPORTED_LANGS: readonly LanguageEntry[] = [
  { code: 'en', name: 'English' },
  { code: 'af', name: 'Afrikaans' },
  { code: 'bg', name: 'Български' },
  { code: 'ca', name: 'Català' },
  { code: 'cs', name: 'Čeština' },
  { code: 'da', name: 'Dansk' },
  { code: 'de', name: 'Deutsch' },
  { code: 'dua', name: 'Duálá' },
  { code: 'el_GR', name: 'Ελληνικά' },
  { code: 'en_UK', name: 'English (UK)' },
  { code: 'es', name: 'Español' },
  { code: 'ewo', name: 'Ewondo' },
  { code: 'fa', name: 'فارسی' },
  { code: 'fr', name: 'Français' },
  { code: 'fr_CA', name: 'Français (CA)' },
  { code: 'gr', name: 'Ελληνικά (gr)' },
  { code: 'haoussa', name: 'Hausa' },
  { code: 'he', name: 'עברית' },
  { code: 'hr', name: 'Hrvatski' },
  { code: 'hu', name: 'Magyar' },
  { code: 'id', name: 'Bahasa Indonesia' },
  { code: 'it', name: 'Italiano' },
  { code: 'ja', name: '日本語' },
  { code: 'ko', name: '한국어' },
  { code: 'lt', name: 'Lietuvių' },
  { code: 'lv', name: 'Latviešu' },
  { code: 'mk', name: 'Македонски' },
  { code: 'nl', name: 'Nederlands' },
  { code: 'no', name: 'Norsk' },
  { code: 'pcm', name: 'Naijá (Pidgin)' },
  { code: 'pl', name: 'Polski' },
  { code: 'pt_BR', name: 'Português (BR)' },
  { code: 'ro', name: 'Română' },
  { code: 'ru', name: 'Русский' },
  { code: 'ru_tesk', name: 'Русский (tesk)' },
  { code: 'sk', name: 'Slovenčina' },
  { code: 'sl', name: 'Slovenščina' },
  { code: 'souahili', name: 'Kiswahili' },
  { code: 'sr', name: 'Српски' },
  { code: 'sr_RS', name: 'Српски (RS)' },
  { code: 'sv_SE', name: 'Svenska' },
  { code: 'th', name: 'ไทย' },
  { code: 'tr', name: 'Türkçe' },
  { code: 'ukr', name: 'Українська' },
  { code: 'vn', name: 'Tiếng Việt' },
  { code: 'zh_CN', name: '中文 (简体)' },
  { code: 'zh_TW', name: '中文 (繁體)' },
];

export const LANG_NAMES: Readonly<Record<string, string | undefined>> = Object.fromEntries(
  SUPPORTED_LANGS.map(({ code, name }) => [code, name]),
);

export const isLanguage = (code: string) => Object.hasOwn(LANG_NAMES, code);
