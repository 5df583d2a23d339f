/** Readers of the records inside the chat's lines. */
import { flag, isRecord, list, number, text, type Row } from '@/core/server/read';

import type { ChatIdentity } from './cache';
import { mediaToken, previewOf } from './media_token';
import {
  gkey,
  keyOf,
  newLocalId,
  readGroup,
  readMember,
  readQuote,
  readReaction,
  type ChatGroup,
  type ChatMember,
  type ChatMessage,
  type ConversationKey,
  type Reaction,
} from './records';

export const readReactions = (value: unknown): Reaction[] => list(value).filter(isRecord).map(readReaction);

/** The time may come without its day, which then stands beside it. */
function readTime(row: Row) {
  const time = text(row.time) || text(row.date);
  const day = text(row.day);
  // "14:05:09" has 8 characters, so anything longer is taken to hold its day already.
  return time.length <= 8 && day ? `${day} ${time}` : time;
}

/**
 * Each reading makes a new localId, so the same row read twice can be matched by its id alone.
 */
export function readMessageRow(row: Row, key: ConversationKey, own: ChatIdentity): ChatMessage {
  const from = text(row.from);
  const writer = keyOf(number(row.userid ?? row.senderId), number(row.subuserid ?? row.senderSubId));
  // Where "from" is given it decides alone. Otherwise the keys are compared, in which a negative
  // sub-user counts as 0 on both sides.
  const fromMe = from ? from === 'local' : writer === keyOf(own.userid, own.subuserid);
  return {
    id: number(row.id),
    localId: newLocalId(),
    key,
    fromMe,
    message: text(row.message),
    time: readTime(row),
    status: fromMe && flag(row.readed) ? 'read' : 'sent',
    reactions: readReactions(row.reactions),
    replyTo: readQuote(row.replyTo),
  };
}

export interface GroupMessage extends ChatMessage {
  senderName: string;
  /** Account of the writer. */
  senderId: number;
}

/**
 * Unlike in a conversation with one contact, the status stays "sent" even for own messages that
 * were read.
 */
export function readGroupMessageRow(row: Row, groupId: number, own: ChatIdentity): GroupMessage {
  const senderId = number(row.senderId ?? row.userid);
  const senderSubId = Math.max(0, number(row.senderSubId ?? row.subuserid));
  const senderName = text(row.senderName ?? row.username);
  const type = text(row.messageType) || 'text';
  const file = text(row.filePath);
  // A "media" message already has the token as its text, so only the other types get one built
  // from their path.
  const isFile = type !== 'text' && type !== 'media' && file !== '';
  // A main user may come as sub-user 0 or under the account's own number: with account 12, both 0
  // and 12 match. An empty name must match nobody. These tests hold only within one account, so
  // fromMe also compares senderId; otherwise the main user of another account would pass for ours.
  const isMe =
    senderSubId === own.subuserid ||
    (own.username !== '' && own.username === senderName) ||
    (own.subuserid === 0 && senderSubId === senderId);
  return {
    id: number(row.id),
    localId: newLocalId(),
    key: gkey(groupId),
    fromMe: senderId === own.userid && isMe,
    message: isFile ? mediaToken(type, file, text(row.fileName) || type) : text(row.message),
    senderName,
    senderId,
    time: text(row.timestamp) || readTime(row),
    status: 'sent',
    reactions: readReactions(row.reactions),
    replyTo: readQuote(row.replyTo),
  };
}

/**
 * The replaced fields stand after the spread, so they win over the row's own. A file's token is
 * shortened to its name here, and hasMore starts as true whatever the row says.
 */
export const readGroupRow = (row: Row): ChatGroup =>
  readGroup({
    ...row,
    unread: row.unreadCount ?? row.unread,
    lastDate: text(row.lastMessageDate) || row.lastMessageAt,
    lastMessage: previewOf(text(row.lastMessage)),
    hasMore: true,
  });

/**
 * An empty displayName falls back to the username too, which "??" would not do.
 */
export const readMemberRow = (row: Row): ChatMember =>
  readMember({ ...row, displayName: text(row.displayName) || row.username });
