import { flag, integer, number, record } from '@/core/server/read';

import { getActiveKey, isSeen } from '../conversations';
import { changeContact, filled } from '../directory';
import { byTime, takeHistory } from '../history';
import { gistOf, payloadFrom, rowsAt, sendLine } from '../lines';
import { previewOf } from '../media_token';
import { notifyChatMessage } from '../notifications';
import {
  isGroupKey,
  isUnconfirmed,
  keyOf,
  nameOf,
  newLocalId,
  readQuote,
  type ChatMessage,
  type ConversationKey,
} from '../records';
import { settleRemoval } from '../removals';
import { readMessageRow, readReactions } from '../rows';
import { appendMessage, changeMessages, dropMessage, nowText, replaceMessage } from '../sending';
import { peek, put, self, set } from '../store';
import { userAt, type LineTable } from './line_table';

export const withOlder = (rows: readonly ChatMessage[]) => (held: readonly ChatMessage[]) => {
  const known = new Set(held.map(({ id }) => id).filter(Boolean));
  return [...rows.filter(({ id }) => !known.has(id)).sort(byTime), ...held];
};

/** The own message that the server sends back: it holds what could not be sent as "!". */
export const isEchoOf = (message: string) => (one: ChatMessage) =>
  isUnconfirmed(one) && one.status !== 'pending' && gistOf(one.message) === gistOf(message);

export const contactLines: LineTable = {
  HISTORYDONE(fields) {
    const { key, userid, subuserid } = userAt(fields, 2);
    const rows = rowsAt(fields, 6);
    if (!rows) return;
    takeHistory(
      key,
      rows.map((row) => readMessageRow(row, key, self())),
    );
    if (peek().contacts[key]) changeContact(userid, subuserid, { hasMore: flag(fields[5]) });
  },

  LOADOLDERDONE(fields) {
    const { key, userid, subuserid } = userAt(fields, 2);
    const rows = rowsAt(fields, 5);
    if (!rows) return;
    changeMessages(key, withOlder(rows.map((row) => readMessageRow(row, key, self()))));
    if (peek().contacts[key]) changeContact(userid, subuserid, { hasMore: flag(fields[4]) });
  },

  SEARCHMSGDONE(fields) {
    const { key } = userAt(fields, 2);
    const { msgSearch } = peek();
    const rows = rowsAt(fields, 4);
    if (!rows || msgSearch.key !== key) return;
    const results = rows.map((row) => readMessageRow(row, key, self()));
    set({ msgSearch: { ...msgSearch, results: results.sort((one, other) => byTime(other, one)) } });
  },

  SEND(fields) {
    const writer = userAt(fields, 6);
    const [, , , , cmpname = '', username = '', , , message = '', origin, time = ''] = fields;
    const sent = record(payloadFrom(fields, 11));
    const isOwn = origin === 'local' || writer.key === keyOf(self().userid, self().subuserid);
    const key = isOwn ? ownConversation(fields) : writer.key;
    if (!key) return;
    const arrived: ChatMessage = {
      id: number(sent.id),
      localId: newLocalId(),
      key,
      fromMe: isOwn,
      message,
      time: time || nowText(),
      status: 'sent',
      reactions: [],
      replyTo: readQuote(sent.replyTo),
    };
    if (isOwn) takeOwn(arrived);
    else takeOthers(arrived, writer, { cmpname, username });
  },

  READNOTIFY(fields) {
    changeMessages(userAt(fields, 2).key, (held) =>
      held.map((one) => (one.fromMe && one.status === 'sent' ? { ...one, status: 'read' } : one)),
    );
  },

  /** The user has read it on another device. */
  MARKREADSELF(fields) {
    const { key, userid, subuserid } = userAt(fields, 2);
    if (peek().contacts[key]) changeContact(userid, subuserid, { unread: 0 });
  },

  TYPINGNOTIFY: (fields) => put('typing', userAt(fields, 2).key, Date.now()),

  /** It names no message: it must be the last one that the server has not confirmed. */
  FAILED() {
    const key = getActiveKey();
    const last = key && peek().messages[key]?.findLast(({ fromMe, id, status }) => fromMe && !id && status === 'sent');
    if (last) replaceMessage({ ...last, status: 'failed' });
  },

  REACTDONE: (fields) => takeReactions(integer(fields[2]), payloadFrom(fields, 3)),
  REACTNOTIFY: (fields) => takeReactions(integer(fields[2]), payloadFrom(fields, 7)),
  DELETEDONE: takeDeletion,
  MSGDELETED: takeDeletion,
};

/** The line names the conversation in one of two ways, by its key or by the socket of the other user. */
function ownConversation(fields: readonly string[]): ConversationKey | undefined {
  const named = [fields[2], fields[3]].find((field) => field?.includes(':'));
  if (named) return userAt(named.split(':'), 0).key;
  return fields[3] && Object.values(peek().contacts).find(({ sessionId }) => sessionId === fields[3])?.key;
}

function takeOwn(arrived: ChatMessage) {
  const written = peek().messages[arrived.key]?.find(isEchoOf(arrived.message));
  if (written) {
    replaceMessage({ ...written, id: arrived.id, status: written.status === 'read' ? 'read' : 'sent' });
  } else {
    // Written on another device.
    appendMessage(arrived);
  }
  const { userid, subuserid } = userAt(arrived.key.split(':'), 0);
  changeContact(userid, subuserid, { lastDate: arrived.time, lastMessage: previewOf(arrived.message) });
}

function takeOthers(
  arrived: ChatMessage,
  { userid, subuserid }: ReturnType<typeof userAt>,
  names: { cmpname: string; username: string },
) {
  const { key, id, message, time } = arrived;
  if (id && peek().messages[key]?.some((one) => one.id === id)) return;
  const seen = isSeen(key);
  const held = peek().contacts[key];
  const contact = changeContact(userid, subuserid, {
    ...(held ? {} : { ...filled(names), online: true }),
    lastDate: time,
    lastMessage: previewOf(message),
    unread: seen ? 0 : (held?.unread ?? 0) + 1,
  });
  appendMessage(arrived);
  if (seen) sendLine('MARKREAD', userid, subuserid);
  else void notifyChatMessage(key, nameOf(contact), previewOf(message));
}

/** Messages of groups have numbers of their own. */
const holding = (id: number): ConversationKey[] =>
  Object.keys(peek().messages).filter(
    (key) => id && !isGroupKey(key) && peek().messages[key]?.some((one) => one.id === id),
  );

export const withReactions = (id: number, payload: unknown) => (held: readonly ChatMessage[]) =>
  held.map((one) => (one.id === id ? { ...one, reactions: readReactions(payload) } : one));

const takeReactions = (id: number, payload: unknown) =>
  holding(id).forEach((key) => changeMessages(key, withReactions(id, payload)));

function takeDeletion(fields: readonly string[]) {
  const id = integer(fields[2]);
  for (const key of holding(id)) dropMessage(key, (one) => one.id === id);
  settleRemoval('DELETE', id);
  // The list may show it, or count it as unread, though nothing else of the conversation is held.
  sendLine('RECENT');
}
