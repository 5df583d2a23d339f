import { finder } from '@/core/text/finder';

import type { ChatContact, ChatMember, ConversationKey } from '../chat/records';
import { keyOf } from '../chat/records';

type Contacts = Readonly<Record<ConversationKey, ChatContact>>;

/** Those whose name or company holds what was typed. */
export function contactsNamed(contacts: Contacts, typed: string): ChatContact[] {
  const isFound = finder(typed);
  return Object.values(contacts).filter(({ username, cmpname }) => isFound(username, cmpname));
}

/** Whom a group does not have yet. */
export function candidates(contacts: Contacts, members: readonly ChatMember[], typed: string): ChatContact[] {
  const present = new Set(members.map(({ userid, subuserid }) => keyOf(userid, subuserid)));
  return contactsNamed(contacts, typed).filter(({ key }) => !present.has(key));
}
