import { fields, flag, ifRecord, number, oneOf, text } from '@/core/server/read';

/** Of a contact "account:sub-user", of a group "g:number". */
export type ConversationKey = string;

/** A main user has several numbers for none; 0 is ours. */
export const keyOf = (userid: number, subuserid: number): ConversationKey => `${userid}:${Math.max(0, subuserid)}`;
export const gkey = (groupId: number): ConversationKey => `g:${groupId}`;
export const isGroupKey = (key: ConversationKey) => key.startsWith('g:');
export const groupIdOf = (key: ConversationKey) => Number(key.slice(2));

/** A user of the platform, with the summary of the conversation with them. */
export interface ChatContact {
  key: ConversationKey;
  userid: number;
  subuserid: number;
  username: string;
  cmpname: string;
  country: string;
  online: boolean;
  partner: boolean;
  unread: number;
  /** Of the last message, as the server writes times; "" when there is none. */
  lastDate: string;
  lastMessage: string;
  /** The server holds older messages than those that are loaded. */
  hasMore: boolean;
  /** Of their socket, while it is known. */
  sessionId?: string;
}

export type GroupRole = 'owner' | 'admin' | 'member';
export const readRole = oneOf<GroupRole>(['owner', 'admin', 'member'], 'member');

export type ChatGroup = ReturnType<typeof readGroup>;
export const readGroup = fields({
  id: number,
  name: text,
  description: text,
  /** The signed-in user's. */
  role: readRole,
  memberCount: number,
  unread: number,
  lastDate: text,
  lastMessage: text,
  hasMore: (value) => value !== false,
});

export type ChatMember = ReturnType<typeof readMember>;
export const readMember = fields({
  userid: number,
  subuserid: (value) => Math.max(0, number(value)),
  role: readRole,
  displayName: text,
  company: text,
  online: flag,
});

export type Reaction = ReturnType<typeof readReaction>;
export const readReaction = fields({
  emoji: text,
  count: number,
  /** Who chose it. */
  users: text,
});

/** The message that another one answers. */
export type Quote = ReturnType<typeof readQuotedMessage>;
const readQuotedMessage = fields({ id: number, senderName: text, preview: text });
export const readQuote = ifRecord(readQuotedMessage);

export interface ChatMessage {
  /** The server's; 0 until it is known. */
  id: number;
  /** On this phone, for as long as the message is held. */
  localId: string;
  key: ConversationKey;
  fromMe: boolean;
  /** A text, or the token of a file. */
  message: string;
  /** In groups. */
  senderName?: string;
  time: string;
  /** "pending" was written without a connection; the other user has "read" it. Those of others are "sent". */
  status: 'pending' | 'sent' | 'failed' | 'read';
  /** Whether it has reached the server only its history can tell: the connection broke, or the application ended. */
  isDoubtful?: boolean;
  /** So often has it been sent again without the user. */
  repeats?: number;
  /** Time of the message before it, where the phone knows no more of that one. */
  after?: string;
  reactions: readonly Reaction[];
  replyTo?: Quote;
}

/** Nobody but this phone is known to have it. */
export const isUnconfirmed = ({ fromMe, id }: ChatMessage) => fromMe && id === 0;

/** It has yet to be sent, or sent again. */
export const isWaiting = ({ fromMe, status, isDoubtful }: ChatMessage) =>
  fromMe && !isDoubtful && (status === 'pending' || status === 'failed');

/** By what a user is called where their name is not known. */
export const nameOf = ({ username, cmpname, userid }: Pick<ChatContact, 'username' | 'cmpname' | 'userid'>) =>
  username || cmpname || `#${userid}`;

let made = 0;
export const newLocalId = () => `${Date.now()}_${(made++).toString(36)}`;
