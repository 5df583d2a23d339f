import { createContext, use, useEffect, useState, type ReactNode } from 'react';

import { detectSystemLang } from '@/i18n/detect';
import { isLanguage, tagOf } from '@/i18n/languages';
import { knownTexts, loadTexts } from '@/i18n/tables';
import type { Translate } from '@/i18n/translator';
import { locale } from '@/platform/locale';
import { storage } from '@/platform/storage';

import { switchServerLanguage } from './server/server_menu';
import { readAhead, useStoredText } from './state/stored_text';

export { DICT_LOADERS } from '@/i18n/loaders';
export { LANG_NAMES, SUPPORTED_LANGS, type LanguageEntry } from '@/i18n/languages';
export type { TextKey } from '@/i18n/tables/text_key';
export { fill, titleOf, type Called, type Translate } from '@/i18n/translator';

const MODE_KEY = 'torvane_lang';

interface I18n {
  /** The language that texts are shown in. */
  lang: string;
  /** "auto" follows the phone; else a code of SUPPORTED_LANGS. */
  mode: string;
  setMode: (mode: string) => void;
  t: Translate;
}

const I18nContext = createContext<I18n | undefined>(undefined);

/** Renders nothing until the stored choice and its table are read, so that no screen shows another language first. */
export function I18nProvider({ children }: { children: ReactNode }) {
  const [systemLang] = useState(detect);
  const stored = useStoredText(MODE_KEY);
  const [chosen, choose] = useState<string>();
  const mode = chosen ?? (stored === undefined ? undefined : readMode(stored));
  const lang = mode === 'auto' ? systemLang : mode;
  const [loaded, changeTexts] = useState<Translate>();
  // The texts of the language before stay while those of the next one are loaded.
  const t = (lang && knownTexts(lang)) ?? loaded;

  useEffect(() => {
    if (lang === undefined) return;
    let wanted = true;
    locale.speak(tagOf(lang));
    loadTexts(lang).then((texts) => wanted && changeTexts(() => texts));
    void switchServerLanguage(lang);
    return () => {
      wanted = false;
    };
  }, [lang]);

  if (mode === undefined || lang === undefined || !t) return null;
  const setMode = (next: string) => {
    choose(next);
    storage.set(MODE_KEY, next).catch(() => {});
  };
  return <I18nContext value={{ lang, mode, setMode, t }}>{children}</I18nContext>;
}

export function useI18n() {
  const i18n = use(I18nContext);
  if (!i18n) throw new Error('useI18n must be used within I18nProvider');
  return i18n;
}

export const useT = () => useI18n().t;

/** Texts for the middle of a sentence: in small letters, except in German, whose nouns keep their capitals. */
export function useSmallT() {
  const { lang, t } = useI18n();
  const small: Translate = (key) => (lang === 'de' ? t(key) : t(key).toLowerCase());
  return small;
}

/** Reads the texts that the first picture is drawn with, ahead of it. */
export async function readTextsAhead() {
  const mode = readMode(await readAhead(MODE_KEY));
  await loadTexts(mode === 'auto' ? detect() : mode);
}

const readMode = (stored: string | null) => (stored && isLanguage(stored) ? stored : 'auto');

function detect() {
  try {
    return detectSystemLang(locale.identifier() || locale.formatting());
  } catch {
    return 'en';
  }
}
