import type { ChatContact, ChatMember, ConversationKey } from '../chat/records';
import { keyOf } from '../chat/records';

type Contacts = Readonly<Record<ConversationKey, ChatContact>>;

/** Those whose name or company holds what was typed. */
export function contactsNamed(contacts: Contacts, typed: string): ChatContact[] {
  const wanted = typed.trim().toLowerCase();
  const all = Object.values(contacts);
  return wanted ? all.filter(({ username, cmpname }) => `${username}\n${cmpname}`.toLowerCase().includes(wanted)) : all;
}

/** Whom a group does not have yet. */
export function candidates(contacts: Contacts, members: readonly ChatMember[], typed: string): ChatContact[] {
  const present = new Set(members.map(({ userid, subuserid }) => keyOf(userid, subuserid)));
  return contactsNamed(contacts, typed).filter(({ key }) => !present.has(key));
}
