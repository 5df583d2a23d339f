import { placeOf } from '@/i18n/detect';
import { locale } from '@/platform/locale';
import { storage } from '@/platform/storage';

import { whileCurrent } from '../state/current';
import { ask } from './ask';
import { api, RequestFailed } from './http';
import { isRecord, list, parseJson, rows, type Row } from './read';
import { accepted } from './replies';

/** An entry as the server sent it. Read of it: `na` (label), `glyph`, `itm` (see `menuItems`). */
export type ServerMenuEntry = Row;

/** An item of an entry: `na`, `c` (colour), `typ` ("plg" marks a plug-in), `prg` (the plug-in's key), `url`. */
export type ServerMenuItem = Row;

export const menuItems = (entry: ServerMenuEntry): ServerMenuItem[] => rows(entry.itm);

/**
 * The language that the menu is asked in when nobody names one: the stored choice, else the phone's, whether or not the
 * application speaks it.
 */
export async function getEffectiveLang(): Promise<string> {
  const chosen = await storage.get('torvane_lang').catch(() => null);
  if (chosen && chosen !== 'auto') return chosen;
  try {
    return phoneLanguage(locale.identifier().toLowerCase().replace(/-/g, '_'));
  } catch {
    return 'en';
  }
}

function phoneLanguage(phone: string) {
  if (phone.startsWith('zh')) return /tw|hk|hant/.test(phone) ? 'zh_TW' : 'zh_CN';
  if (phone.startsWith('pt')) return 'pt_BR';
  if (phone.startsWith('fr')) return placeOf(phone).includes('ca') ? 'fr_CA' : 'fr';
  return phone.split('_')[0] || 'en';
}

export async function switchServerLanguage(lang: string): Promise<void> {
  await api.get('', { params: { sys: 'SwitchJsLanguage', lang } }).catch(() => undefined);
}

export async function fetchMenu(lang?: string): Promise<ServerMenuEntry[]> {
  await switchServerLanguage(lang ?? (await getEffectiveLang()));
  return getMenu();
}

/** The account's menu in the language that the server was told last. */
export async function getMenu(): Promise<ServerMenuEntry[]> {
  const reply = accepted(await ask({ sys: 'GetMenu' }));
  // A page that a network puts in the way is no menu, and must not take the place of the one on screen.
  if (!isRecord(reply)) throw new RequestFailed('Server returned an error.');
  return rows(reply.menu);
}

export async function getCachedMenu(accountId: number, lang?: string): Promise<ServerMenuEntry[] | undefined> {
  if (!accountId) return undefined;
  const stored = await storage.get(cacheKey(accountId, lang ?? (await getEffectiveLang()))).catch(() => null);
  const menu = rows(list(parseJson(stored)));
  return menu.length ? menu : undefined;
}

export async function setCachedMenu(accountId: number, lang: string, menu: readonly ServerMenuEntry[]): Promise<void> {
  if (!accountId || !menu.length) return;
  await storage.set(cacheKey(accountId, lang), JSON.stringify(menu)).catch(() => undefined);
}

let told: Promise<unknown> = Promise.resolve();

/** Ends when a new session has been told the user's language, or could not be. What is asked after it comes in that. */
export const serverLanguageTold = () => told;

export async function preloadMenu(accountId: number, lang?: string): Promise<void> {
  if (!accountId) return;
  // The menu is the signed-in account's, whoever that is by the time it is asked for.
  const current = whileCurrent();
  const language = lang === undefined ? getEffectiveLang() : Promise.resolve(lang);
  told = language.then(switchServerLanguage).catch(() => undefined);
  try {
    await told;
    const menu = await getMenu();
    if (current()) await setCachedMenu(accountId, await language, menu);
  } catch {
    // The More tab asks again.
  }
}

const cacheKey = (accountId: number, lang: string) => `torvane_menu_raw_${accountId}_${lang}`;
