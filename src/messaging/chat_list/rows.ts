import { finder } from '@/core/text/finder';
import { readDate } from '@/core/time/days';
import { fmtDate, fmtTime } from '@/kit/values/format';

import { SHORTEST_SEARCH } from '../chat/directory';
import { gkey, nameOf, type ChatContact, type ChatGroup } from '../chat/records';
import type { ChatState } from '../chat/store';

/** The store's own record, so that a row is new only when its conversation has changed. */
export type ChatRow = ChatContact | ChatGroup;

export const isGroup = (row: ChatRow): row is ChatGroup => 'memberCount' in row;
export const keyOfRow = (row: ChatRow) => (isGroup(row) ? gkey(row.id) : row.key);

/**
 * Conversations with the newest first, then who and what can be written to: groups before the users, of whom there may be
 * thousands. A search adds those whom the server's directory found.
 */
export function chatRows(
  { contacts, groups, searchResults }: Pick<ChatState, 'contacts' | 'groups' | 'searchResults'>,
  typed: string,
): ChatRow[] {
  const isFound = finder(typed);
  const users = Object.values(contacts).filter((contact) => isFound(nameOf(contact), contact.cmpname));
  const all = Object.values(groups).filter(({ name }) => isFound(name));
  const spoken = [...users, ...all].filter(({ lastDate }) => lastDate).sort(newestFirst);
  const silent = [...all, ...users].filter(({ lastDate }) => !lastDate);
  const hits = typed.trim().length < SHORTEST_SEARCH ? [] : searchResults.filter(({ key }) => !contacts[key]);
  return [...spoken, ...silent, ...hits];
}

const newestFirst = (one: ChatRow, other: ChatRow) =>
  one.lastDate > other.lastDate ? -1 : Number(one.lastDate < other.lastDate);

/** The time of the last message, on another day than today its date. */
export function whenLabel(lastDate: string, today: string): string {
  const date = readDate(lastDate);
  if (!date) return lastDate.startsWith('0000') ? '' : lastDate;
  return lastDate.startsWith(today) ? fmtTime(date) : fmtDate(date);
}
