import { changeContact } from './directory';
import { sendLine } from './lines';
import { groupIdOf, isGroupKey, type ConversationKey } from './records';
import { peek, put, set } from './store';

/** The conversation before the user, as long as the application is in front. */
let activeKey: ConversationKey | undefined;
let appActive = true;

export const getActiveKey = () => activeKey;
export const isSeen = (key: ConversationKey) => appActive && key === activeKey;

export function setAppActive(isActive: boolean) {
  appActive = isActive;
}

/** What arrives in it from now on has been read. */
export function setActiveKey(key: ConversationKey) {
  activeKey = key;
  markRead(key);
}

/** Without a key, whichever is on screen. */
export function closeConversation(key = activeKey) {
  if (activeKey === key) activeKey = undefined;
}

const FIRST_PAGE = 40;
const OLDER_PAGE = 50;

/** The newest message that was held when the history was asked for, or came last. */
export const newestAsked = new Map<ConversationKey, number>();

/** The newest page, as long as what is held at least. */
export function askForHistory(key: ConversationKey, held = 0) {
  newestAsked.set(key, Math.max(0, ...(peek().messages[key] ?? []).map(({ id }) => id)));
  const count = Math.max(FIRST_PAGE, held);
  const contact = peek().contacts[key];
  if (isGroupKey(key)) sendLine('GROUP_HISTORY', groupIdOf(key), 0, count);
  else if (contact) sendLine('HISTORY', contact.userid, contact.subuserid, 0, count);
}

/** Also what the phone has not heard of yet. */
export function markActiveRead() {
  if (!activeKey || !appActive) return;
  if (isGroupKey(activeKey)) sendLine('GROUP_MARKREAD', groupIdOf(activeKey), 0);
  markRead(activeKey);
}

/** Reads a conversation afresh, and tells the server that it is the one opened last. */
export function openConversation(key: ConversationKey) {
  set({ msgSearch: { query: '' } });
  askForHistory(key);
  activeKey = key;
  markActiveRead();
  const contact = peek().contacts[key];
  if (isGroupKey(key)) {
    sendLine('GROUP_MEMBERS', groupIdOf(key));
    sendLine('SETLASTCHAT', 'group', groupIdOf(key));
  } else if (contact) sendLine('SETLASTCHAT', 'contact', contact.userid, contact.subuserid);
}

function markRead(key: ConversationKey) {
  const contact = peek().contacts[key];
  if (contact) {
    sendLine('MARKREAD', contact.userid, contact.subuserid);
    changeContact(contact.userid, contact.subuserid, { unread: 0 });
    return;
  }
  const group = isGroupKey(key) ? peek().groups[groupIdOf(key)] : undefined;
  if (!group?.unread) return;
  sendLine('GROUP_MARKREAD', group.id, 0);
  put('groups', group.id, { ...group, unread: 0 });
}

const LATEST = '2099-12-31 23:59:59';

/** False without a connection. */
export function loadOlder(key: ConversationKey): boolean {
  // Those that the server has.
  const held = (peek().messages[key] ?? []).filter(({ id }) => id);
  const contact = peek().contacts[key];
  if (isGroupKey(key)) return sendLine('GROUP_HISTORY', groupIdOf(key), held.length, OLDER_PAGE);
  if (!contact) return false;
  return sendLine('LOADOLDER', contact.userid, contact.subuserid, held[0]?.time ?? LATEST, OLDER_PAGE);
}

export function notifyTyping(key: ConversationKey) {
  const contact = peek().contacts[key];
  if (isGroupKey(key)) sendLine('GROUP_TYPING', groupIdOf(key));
  else if (contact) sendLine('TYPING', contact.userid, contact.subuserid);
}
