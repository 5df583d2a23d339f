import { storage } from '@/platform/storage';

import { list, parseJson, rows, type Row } from './read';
import { getEffectiveLang, getMenu, menuKey, switchServerLanguage, type ServerMenuEntry } from './server_menu';

/** Read of it: `na` (label), `glyph`, `itm` (see `menuItems`). */
export type { ServerMenuEntry };

/** An item of an entry: `na`, `c` (colour), `typ` ("plg" marks a plug-in), `prg` (the plug-in's key), `url`. */
export type ServerMenuItem = Row;

export const menuItems = (entry: ServerMenuEntry): ServerMenuItem[] => rows(entry.itm);

export async function fetchMenu(lang?: string): Promise<ServerMenuEntry[]> {
  await switchServerLanguage(lang ?? (await getEffectiveLang()));
  return getMenu();
}

export async function getCachedMenu(accountId: number, lang?: string): Promise<ServerMenuEntry[] | undefined> {
  if (!accountId) return undefined;
  const stored = await storage.get(menuKey(accountId, lang ?? (await getEffectiveLang()))).catch(() => null);
  const menu = rows(list(parseJson(stored)));
  return menu.length ? menu : undefined;
}
