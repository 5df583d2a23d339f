import { isLanguage } from './languages';

/** Codes by which phones name languages that the registry lists under another one. */
const LANG_ALIASES: Readonly<Record<string, string | undefined>> = {
  iw: 'he',
  in: 'id',
  uk: 'ukr',
  ua: 'ukr',
  el: 'el_GR',
  sw: 'souahili',
  ha: 'haoussa',
};

/**
 * Language and place of a locale identifier written with "_". Android adds a chosen calendar or first weekday to them:
 * fr_FR_#u-ca-gregory is not in Canada.
 */
export const placeOf = (locale: string) => locale.split(/_#|_u_|@/)[0] ?? '';

/** The offered language nearest to a phone's locale identifier such as "fr-CM"; English when there is none. */
export function detectSystemLang(identifier: string) {
  const locale = identifier.replaceAll('-', '_');
  const lower = locale.toLowerCase();
  if (lower.startsWith('zh')) return /tw|hk|hant/.test(lower) ? 'zh_TW' : 'zh_CN';
  if (lower.startsWith('pt')) return 'pt_BR';
  const place = placeOf(locale);
  if (lower.startsWith('fr')) return place.toLowerCase().includes('ca') ? 'fr_CA' : 'fr';
  if (isLanguage(place)) return place;
  const base = place.toLowerCase().split('_')[0] ?? '';
  const alias = Object.hasOwn(LANG_ALIASES, base) ? LANG_ALIASES[base] : undefined;
  return alias ?? (isLanguage(base) ? base : 'en');
}
