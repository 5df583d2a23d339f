import { useSyncExternalStore } from 'react';

import { readCache, writeCache, writeContacts, writeOut, type ChatCache, type ChatIdentity } from './cache';
import { isUnconfirmed, type ChatContact, type ChatMember, type ChatMessage, type ConversationKey } from './records';

export interface ChatState extends ChatCache {
  /** By group. */
  members: Readonly<Record<number, readonly ChatMember[]>>;
  /** When somebody last wrote in a conversation, by the phone's clock. */
  typing: Readonly<Record<ConversationKey, number>>;
  /** What the server's directory found last. */
  searchResults: readonly ChatContact[];
  /** The message that the next text answers, in its own conversation alone. */
  replyTo?: ChatMessage;
  /** The search within one conversation; the newest message first, and none before the server has answered. */
  msgSearch: { key?: ConversationKey; query: string; results?: readonly ChatMessage[] };
}

const INITIAL: ChatState = {
  contacts: {},
  messages: {},
  groups: {},
  members: {},
  typing: {},
  removals: [],
  searchResults: [],
  msgSearch: { query: '' },
};

const TOLD_AFTER = 40;
const KEPT_AFTER = 2000;
const KEPT_SOON = 50;

let state = INITIAL;
/** What screens see: it follows the state a moment later, so that a burst of lines is drawn once. */
let shown = INITIAL;
const listeners = new Set<() => void>();
let telling: ReturnType<typeof setTimeout> | undefined;
let keeping: ReturnType<typeof setTimeout> | undefined;
let keepingSoon: ReturnType<typeof setTimeout> | undefined;
/** Maps that nobody has seen since they were copied, and that can be changed in place. */
const unseen = new Set<keyof ChatState>();

/** The phone has been read: to write before that would take what it keeps. */
let isRead = false;

let identity: ChatIdentity = { userid: 0, subuserid: 0, username: '', cmpname: '' };
export const self = () => identity;

/** The state as it is now. It never changes afterwards. */
export function getChatState(): ChatState {
  unseen.clear();
  return state;
}

/** The same for a look that is over before the next change, which costs no copy of thousands of contacts. */
export const peek = () => state;

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
const getShown = () => shown;

export const useChatState = () => useSyncExternalStore(subscribe, getShown);
/** Draws again only when the selected part has changed. */
export const useChatSelector = <T>(select: (state: ChatState) => T): T =>
  useSyncExternalStore(subscribe, () => select(shown));

const KEPT: readonly (keyof ChatState)[] = ['contacts', 'messages', 'groups', 'removals'];

function changed(...names: (keyof ChatState)[]) {
  telling ??= setTimeout(tell, TOLD_AFTER);
  if (isRead && names.some((name) => KEPT.includes(name))) keeping ??= setTimeout(keep, KEPT_AFTER);
}

function tell() {
  clearTimeout(telling);
  telling = undefined;
  shown = getChatState();
  for (const listener of [...listeners]) listener();
}

/** What the user has just done outlasts a crash; it is drawn before it is written. */
export function keepSoon() {
  if (!isRead) return;
  clearTimeout(keepingSoon);
  keepingSoon = setTimeout(() => writeCache(identity, state), KEPT_SOON);
}

/** Writes at once what has changed, or was refused: an application in the background may be ended any moment. */
export function keepNow() {
  if (keeping) keep();
  else void writeOut();
}

function keep() {
  clearTimeout(keeping);
  clearTimeout(keepingSoon);
  keeping = undefined;
  writeCache(identity, state);
  writeContacts(identity, state);
}

export function set(change: Partial<ChatState>) {
  const names = Object.keys(change) as (keyof ChatState)[];
  for (const name of names) unseen.delete(name);
  state = { ...state, ...change };
  changed(...names);
}

type Maps = Pick<ChatState, 'contacts' | 'messages' | 'groups' | 'members' | 'typing'>;

/** Changes one entry of a map, or removes it. */
export function put<Name extends keyof Maps>(
  name: Name,
  key: keyof Maps[Name],
  value: Maps[Name][keyof Maps[Name]] | undefined,
) {
  if (!unseen.has(name)) {
    state = { ...state, [name]: { ...state[name] } };
    unseen.add(name);
  }
  const map = state[name] as Record<PropertyKey, unknown>;
  if (value === undefined) delete map[key as string];
  else map[key as string] = value;
  changed(name);
}

/** Whose chat it is from now on. What is kept for them comes in under what the server has told meanwhile. */
export async function openStore(next: ChatIdentity): Promise<void> {
  identity = next;
  const isWanted = () => !isRead && identity.userid === next.userid && identity.subuserid === next.subuserid;
  let kept = await readCache(next).catch(() => undefined);
  while (!kept && isWanted()) {
    await new Promise((done) => setTimeout(done, KEPT_AFTER));
    kept = await readCache(next).catch(() => undefined);
  }
  if (!kept || !isWanted()) return;
  isRead = true;
  const messages: Record<ConversationKey, readonly ChatMessage[]> = { ...kept.messages };
  for (const [key, list] of Object.entries(state.messages)) {
    const held = new Set(list.map(({ localId }) => localId));
    const written = (kept.messages[key] ?? []).filter((one) => isUnconfirmed(one) && !held.has(one.localId));
    messages[key] = written.length ? [...list, ...written] : list;
  }
  // Whoever was opened before the phone was read is only a number so far.
  const named = Object.entries(state.contacts).filter(
    ([key, { username, cmpname }]) => !kept.contacts[key] || username || cmpname,
  );
  set({
    contacts: { ...kept.contacts, ...Object.fromEntries(named) },
    groups: { ...kept.groups, ...state.groups },
    messages,
    removals: [...kept.removals, ...state.removals],
  });
}

/** The same user, who is called something else now. */
export function renameSelf({ username, cmpname }: Pick<ChatIdentity, 'username' | 'cmpname'>) {
  identity = { ...identity, username, cmpname };
}

/** Keeps what there is for its owner, and shows nobody anything of it any longer. */
export function closeStore() {
  keepNow();
  isRead = false;
  identity = { userid: 0, subuserid: 0, username: '', cmpname: '' };
  state = INITIAL;
  unseen.clear();
  tell();
}
