import { fieldOf, searchField, sendLine } from './lines';
import { previewOf } from './media_token';
import { keyOf, type ChatContact, type ConversationKey } from './records';
import { peek, put, self, set } from './store';

const EMPTY = {
  username: '',
  cmpname: '',
  country: '',
  online: false,
  partner: false,
  unread: 0,
  lastDate: '',
  lastMessage: '',
  hasMore: true,
};

/** Changes a contact, and makes it when nobody of these ids is held. One that stays the same keeps its record. */
export function changeContact(userid: number, subuserid: number, patch: Partial<ChatContact>): ChatContact {
  const key = keyOf(userid, subuserid);
  const held = peek().contacts[key];
  const names = Object.keys(patch) as (keyof ChatContact)[];
  if (held && names.every((name) => Object.is(held[name], patch[name]))) return held;
  const next = { ...(held ?? { key, userid, subuserid: Math.max(0, subuserid), ...EMPTY }), ...patch };
  put('contacts', key, next);
  return next;
}

/** Fields that were left empty say nothing new. */
export const filled = <T extends object>(fields: T): Partial<T> =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== '' && value !== undefined)) as Partial<T>;

export type DirectoryRow = Pick<ChatContact, 'userid' | 'subuserid' | 'username' | 'cmpname' | 'country' | 'partner'>;

export function mergeDirectory(rows: readonly DirectoryRow[]) {
  const own = keyOf(self().userid, self().subuserid);
  for (const { userid, subuserid, partner, ...names } of rows) {
    if (keyOf(userid, subuserid) !== own) changeContact(userid, subuserid, { ...filled(names), partner });
  }
}

/** Makes sure that somebody can be written to who was found in the directory, or named by a notification. */
export function ensureContact(
  found: Pick<ChatContact, 'userid' | 'subuserid'> & Partial<ChatContact>,
): ConversationKey {
  const { userid, subuserid, key: _key, ...known } = found;
  return changeContact(userid, subuserid, filled(known)).key;
}

/** The conversation's line in the list, after something was written in it. */
export function bumpContact(key: ConversationKey, message: string, lastDate: string) {
  const held = peek().contacts[key];
  if (held) changeContact(held.userid, held.subuserid, { lastMessage: previewOf(message), lastDate });
}

export const SHORTEST_SEARCH = 2;

/** Asks the server's directory for users; the answer comes as `searchResults`. */
export function setSearch(typed: string) {
  if (typed.trim().length >= SHORTEST_SEARCH) sendLine('SEARCH', searchField(typed));
  else if (peek().searchResults.length) set({ searchResults: [] });
}

/** Looks for messages of one contact. Groups have no search. */
export function searchMessages(key: ConversationKey, query: string) {
  set({ msgSearch: { key, query } });
  const contact = peek().contacts[key];
  if (!contact || query.trim().length < SHORTEST_SEARCH) return;
  sendLine('SEARCHMSG', contact.userid, contact.subuserid, searchField(query));
}

export const clearMsgSearch = () => set({ msgSearch: { query: '' } });

export const ownCompany = () => fieldOf(self().cmpname);
