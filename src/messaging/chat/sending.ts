import { formatDate, formatTime } from '@/core/time/days';
import { fleetNow } from '@/core/time/fleet_clock';

import { bumpContact, ownCompany } from './directory';
import { canSend, fieldOf, sendLine } from './lines';
import { previewOf } from './media_token';
import {
  groupIdOf,
  isGroupKey,
  isWaiting,
  nameOf,
  newLocalId,
  type ChatMessage,
  type ConversationKey,
  type Quote,
} from './records';
import { removeMessage } from './removals';
import { keepSoon, peek, put, self, set } from './store';

/** As the server writes times. */
export function nowText(now = fleetNow()) {
  return `${formatDate(now)} ${formatTime(now)}:${String(now.getSeconds()).padStart(2, '0')}`;
}

/** Conversations in which the server's history has to come before anything else is sent. */
export const heldBack = new Set<ConversationKey>();
const canSendTo = (key: ConversationKey) => canSend() && !heldBack.has(key);

function transmit(key: ConversationKey, message: string, quoted: number | '' = '', type = 'text') {
  const text = fieldOf(message);
  if (isGroupKey(key)) sendLine('GROUP_SEND', groupIdOf(key), text, type, '', '', '', '', quoted, '', '', '', '');
  const contact = peek().contacts[key];
  if (!contact) return;
  const { userid, subuserid, sessionId = key } = contact;
  sendLine('SEND', key, sessionId, ownCompany(), fieldOf(contact.username), userid, subuserid, text, quoted);
}

export function changeMessages(
  key: ConversationKey,
  next: (messages: readonly ChatMessage[]) => readonly ChatMessage[],
) {
  const held = peek().messages[key] ?? [];
  const changed = next(held);
  if (changed !== held) put('messages', key, changed);
}

/** Nothing when the message is held already. */
export function appendMessage(message: ChatMessage) {
  changeMessages(message.key, (held) =>
    message.id && held.some(({ id }) => id === message.id) ? held : [...held, message],
  );
}

export function dropMessage(key: ConversationKey, isGone: (message: ChatMessage) => boolean) {
  changeMessages(key, (held) => held.filter((one) => !isGone(one)));
  summarize(key);
}

/** What was deleted is not to be read in the list either. */
export function summarize(key: ConversationKey) {
  const last = peek().messages[key]?.at(-1);
  bumpContact(key, last?.message ?? '', last?.time ?? '');
}

export const replaceMessage = (changed: ChatMessage) =>
  changeMessages(changed.key, (held) => held.map((one) => (one.localId === changed.localId ? changed : one)));

/** False when there is nobody to send it to. */
function write(key: ConversationKey, message: string, type: 'text' | 'media', replyTo?: Quote): boolean {
  if (!isGroupKey(key) && !peek().contacts[key]) return false;
  const time = nowText();
  const isSent = canSendTo(key);
  const summary = isGroupKey(key) ? peek().groups[groupIdOf(key)] : peek().contacts[key];
  const after = peek().messages[key]?.length ? undefined : summary?.lastDate;
  appendMessage({
    id: 0,
    localId: newLocalId(),
    key,
    fromMe: true,
    message,
    time,
    after,
    reactions: [],
    replyTo,
    senderName: isGroupKey(key) ? self().username : undefined,
    status: isSent ? 'sent' : 'pending',
  });
  bumpContact(key, message, time);
  keepSoon();
  if (isSent) transmit(key, message, replyTo?.id ?? '', type);
  return true;
}

/** The message that a text written in this conversation would answer. */
export const replyIn = (key: ConversationKey, replyTo: ChatMessage | undefined) =>
  replyTo?.key === key ? replyTo : undefined;

export function sendText(key: ConversationKey, typed: string) {
  const message = typed.trim();
  if (!message) return;
  const answered = replyIn(key, peek().replyTo);
  write(key, message, 'text', answered && quote(answered));
  if (answered) setReplyTo(undefined);
}

function quote({ id, key, fromMe, senderName, message }: ChatMessage): Quote {
  const contact = peek().contacts[key];
  const name = fromMe || !contact ? senderName || self().username : nameOf(contact);
  return { id, senderName: name, preview: previewOf(message) };
}

/** The token of a file that was uploaded. */
export const sendMediaMessage = (key: ConversationKey, token: string) => write(key, token, 'media');

export const setReplyTo = (replyTo: ChatMessage | undefined) => set({ replyTo });

/** Sends what was written without a connection, or failed, in its order. */
export const flushPending = () => Object.keys(peek().messages).forEach(sendWaiting);

export const sendWaiting = (key: ConversationKey) => peek().messages[key]?.filter(isWaiting).forEach(retryMessage);

export function retryMessage(message: ChatMessage) {
  const { key, fromMe, replyTo } = message;
  if (!fromMe || !canSendTo(key) || !(isGroupKey(key) || peek().contacts[key])) return;
  replaceMessage({ ...message, status: 'sent', isDoubtful: false });
  transmit(key, message.message, replyTo?.id ?? '');
}

/** The server may have answered since the user pressed a message. */
export const latest = (message: ChatMessage) =>
  peek().messages[message.key]?.find(({ localId }) => localId === message.localId) ?? message;

/**
 * Shown once the server has answered. Nothing happens to a message that it doesn't know yet. False without a connection.
 */
export function react({ id, key }: ChatMessage, emoji: string): boolean {
  const contact = peek().contacts[key];
  if (!id) return true;
  if (isGroupKey(key)) return sendLine('GROUP_REACT', groupIdOf(key), id, emoji);
  return Boolean(contact && sendLine('REACT', id, emoji, contact.userid, contact.subuserid));
}

/** For everybody. One that never reached the server is only forgotten. False without a connection. */
export function deleteMessage(message: ChatMessage): boolean {
  const { id, status } = message;
  const isTold = id ? removeMessage(message) : status === 'pending' || status === 'failed';
  if (!isTold) return false;
  dropMessage(message.key, ({ localId }) => localId === message.localId);
  keepSoon();
  return true;
}

/** False without a connection. */
export const forwardMessage = (message: string, target: ConversationKey): boolean =>
  canSend() && write(target, message, 'text');
