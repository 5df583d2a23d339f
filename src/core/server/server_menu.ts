import { placeOf } from '@/i18n/detect';
import { locale } from '@/platform/locale';
import { storage } from '@/platform/storage';

import { whileCurrent } from '../state/current';
import { sharedAnswer } from '../state/shared_answer';
import { CREDENTIAL_KEYS, tokenStorage } from './credentials';
import { api, RequestFailed } from './http';
import { isRecord, rows, type Row } from './read';
import { accepted } from './replies';

/** An entry as the server sent it; menu_entries.ts reads it. */
export type ServerMenuEntry = Row;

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

/** What the server was told last. */
let spoken = '';

/** It never fails. */
export const switchServerLanguage = sharedAnswer((lang) => {
  spoken = lang;
  return api.get('', { params: { sys: 'SwitchJsLanguage', lang } }).catch(() => undefined);
});

/** The account's menu in the language that the server was told last. */
export async function getMenu(canWait = false): Promise<ServerMenuEntry[]> {
  const reply = accepted((await api.get('', { params: { sys: 'GetMenu' }, canWait })).data);
  // A page that a network puts in the way is no menu, and must not take the place of the one on screen.
  if (!isRecord(reply)) throw new RequestFailed('Server returned an error.');
  return rows(reply.menu);
}

export async function setCachedMenu(accountId: number, lang: string, menu: readonly ServerMenuEntry[]): Promise<void> {
  if (!accountId || !menu.length) return;
  await storage.set(menuKey(accountId, lang), JSON.stringify(menu)).catch(() => undefined);
}

let told: Promise<unknown> = Promise.resolve();

/** Ends when a new session has been told the user's language, or could not be. What is asked after it comes in that. */
export const serverLanguageTold = () => told;

export async function preloadMenu(accountId: number, lang?: string): Promise<void> {
  if (!accountId) return;
  // The menu is the signed-in account's, whoever that is by the time it is asked for.
  const current = whileCurrent();
  const language = lang === undefined ? getEffectiveLang() : Promise.resolve(lang);
  told = language.then(switchServerLanguage);
  try {
    await told;
    const menu = await getMenu(true);
    // The user may have changed the language while it waited.
    if (current() && spoken === (await language)) await setCachedMenu(accountId, spoken, menu);
  } catch {
    // The More tab asks again.
  }
}

/** Where the device keeps the menu. A sub-user, who may lack some of the account's entries, has one of his own. */
export function menuKey(accountId: number, lang: string) {
  const subId = tokenStorage.syncGet(CREDENTIAL_KEYS.SUB_ID);
  return `torvane_menu_raw_${accountId}${+subId > 0 ? `_${subId}` : ''}_${lang}`;
}
