import { createContext, use, useEffect, useState, type ReactNode } from 'react';

import { switchServerLanguage } from '@/core/server_menu';
import { detectSystemLang } from '@/i18n/detect';
import { isLanguage } from '@/i18n/languages';
import { loadDict } from '@/i18n/tables';
import { english, translator, type Translate } from '@/i18n/translator';
import { locale } from '@/platform/locale';
import { storage } from '@/platform/storage';

export { DICT_LOADERS } from '@/i18n/loaders';
export { LANG_NAMES, SUPPORTED_LANGS, type LanguageEntry } from '@/i18n/languages';
export type { Translate } from '@/i18n/translator';

const MODE_KEY = 'torvane_lang';

interface I18n {
  /** The language that texts are shown in. */
  lang: string;
  /** "auto" follows the phone; else a code of SUPPORTED_LANGS. */
  mode: string;
  setMode: (mode: string) => void;
  setLang: (mode: string) => void;
  t: Translate;
}

const I18nContext = createContext<I18n | undefined>(undefined);

/** Renders nothing until the stored choice and its table are read, so that no screen shows another language first. */
export function I18nProvider({ children }: { children: ReactNode }) {
  const [systemLang] = useState(detect);
  const [mode, changeMode] = useState<string>();
  const [t, changeTexts] = useState<Translate>();
  const lang = mode === undefined ? undefined : mode === 'auto' ? systemLang : mode;

  useEffect(() => {
    storage
      .get(MODE_KEY)
      .catch(() => null)
      .then((stored) => changeMode(stored && isLanguage(stored) ? stored : 'auto'));
  }, []);

  useEffect(() => {
    if (lang === undefined) return;
    let wanted = true;
    const show = (texts: Translate) => wanted && changeTexts(() => texts);
    if (lang === 'en') show(english);
    else loadDict(lang).then((table) => show(translator(table)));
    switchServerLanguage(lang).catch(() => {});
    return () => {
      wanted = false;
    };
  }, [lang]);

  if (mode === undefined || lang === undefined || !t) return null;
  const setMode = (chosen: string) => {
    changeMode(chosen);
    storage.set(MODE_KEY, chosen).catch(() => {});
  };
  return <I18nContext value={{ lang, mode, setMode, setLang: setMode, t }}>{children}</I18nContext>;
}

export function useI18n() {
  const i18n = use(I18nContext);
  if (!i18n) throw new Error('useI18n must be used within I18nProvider');
  return i18n;
}

export const useT = () => useI18n().t;

function detect() {
  try {
    return detectSystemLang(locale.identifier() || locale.formatting());
  } catch {
    return 'en';
  }
}
