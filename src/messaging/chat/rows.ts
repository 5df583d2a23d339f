/** Readers of the records inside the chat's lines. */
import { flag, isRecord, list, number, text, type Row } from '@/core/server/read';

import type { ChatIdentity } from './cache';
import { mediaToken, previewOf } from './media_token';
import {
  gkey,
  keyOf,
  newLocalId,
  type ChatGroup,
  type ChatMember,
  type ChatMessage,
  type ConversationKey,
  type GroupRole,
  type Quote,
  type Reaction,
} from './records';

const ROLES: readonly GroupRole[] = ['owner', 'admin', 'member'];
export const readRole = (value: unknown): GroupRole => ROLES.find((role) => role === value) ?? 'member';

export const readReactions = (value: unknown): Reaction[] =>
  list(value)
    .filter(isRecord)
    .map((row) => ({ emoji: text(row.emoji), count: number(row.count), users: text(row.users) }));

export const readQuote = (value: unknown): Quote | undefined =>
  isRecord(value)
    ? { id: number(value.id), senderName: text(value.senderName), preview: text(value.preview) }
    : undefined;

/** The time may come without its day, which then stands beside it. */
function readTime(row: Row) {
  const time = text(row.time) || text(row.date);
  const day = text(row.day);
  return time.length <= 8 && day ? `${day} ${time}` : time;
}

export function readMessageRow(row: Row, key: ConversationKey, own: ChatIdentity): ChatMessage {
  const from = text(row.from);
  const writer = keyOf(number(row.userid ?? row.senderId), number(row.subuserid ?? row.senderSubId));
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

export function readGroupMessageRow(row: Row, groupId: number, own: ChatIdentity): GroupMessage {
  const senderId = number(row.senderId ?? row.userid);
  const senderSubId = Math.max(0, number(row.senderSubId ?? row.subuserid));
  const senderName = text(row.senderName ?? row.username);
  const type = text(row.messageType) || 'text';
  const file = text(row.filePath);
  const isFile = type !== 'text' && type !== 'media' && file !== '';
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

export const readGroupRow = (row: Row): ChatGroup => ({
  id: number(row.id),
  name: text(row.name),
  description: text(row.description),
  role: readRole(row.role),
  memberCount: number(row.memberCount),
  unread: number(row.unreadCount ?? row.unread),
  lastDate: text(row.lastMessageDate) || text(row.lastMessageAt),
  lastMessage: previewOf(text(row.lastMessage)),
  hasMore: true,
});

export const readMemberRow = (row: Row): ChatMember => ({
  userid: number(row.userid),
  subuserid: Math.max(0, number(row.subuserid)),
  role: readRole(row.role),
  displayName: text(row.displayName) || text(row.username),
  company: text(row.company),
  online: flag(row.online),
});
