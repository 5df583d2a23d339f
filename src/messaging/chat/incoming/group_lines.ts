import { flag, integer, isRecord, type Row } from '@/core/server/read';

import { askForHistory, getActiveKey, isSeen } from '../conversations';
import { fetchMembers } from '../groups';
import { takeHistory } from '../history';
import { payloadAt, payloadFrom, rowsAt, sendLine } from '../lines';
import { previewOf } from '../media_token';
import { notifyChatMessage } from '../notifications';
import { gkey, type ChatGroup } from '../records';
import { settleRepeated, settleRemoval } from '../removals';
import { readGroupMessageRow, readGroupRow, readMemberRow, type GroupMessage } from '../rows';
import { appendMessage, changeMessages, dropMessage, replaceMessage } from '../sending';
import { peek, put, self } from '../store';
import { isEchoOf, withOlder, withReactions } from './contact_lines';
import type { LineTable } from './line_table';

const groupAt = (fields: readonly string[]) => integer(fields[2]);

function changeGroup(id: number, patch: Partial<ChatGroup>) {
  const held = peek().groups[id];
  if (held) put('groups', id, { ...held, ...patch });
}

function takeGroup(fields: readonly string[]) {
  const row = payloadAt(fields, 3);
  if (!isRecord(row)) return undefined;
  return takeGroupRow(row);
}

function takeGroupRow(row: Row): ChatGroup {
  const group = readGroupRow(row);
  const held = peek().groups[group.id];
  const isOpen = isSeen(gkey(group.id));
  const taken = { ...group, hasMore: held?.hasMore ?? true, unread: isOpen ? 0 : group.unread };
  put('groups', group.id, taken);
  // Its history came before there was a group to say of whether there is more.
  if (!held && isOpen) askForHistory(gkey(group.id));
  return taken;
}

/** A group that the user has just made, here or on another device. What stands on screen stays there. */
function takeNewGroup(fields: readonly string[]) {
  const group = takeGroup(fields);
  if (group) askForHistory(gkey(group.id));
}

const readMembersAgain = (fields: readonly string[]) => void (groupAt(fields) && fetchMembers(groupAt(fields)));
function forgetGroup(fields: readonly string[]) {
  put('groups', groupAt(fields), undefined);
  settleRemoval('GROUP_LEAVE', groupAt(fields));
  settleRemoval('GROUP_DELETE', groupAt(fields));
}
function takeDeletion(fields: readonly string[]) {
  const [group, id] = [groupAt(fields), integer(fields[3])];
  if (id) dropMessage(gkey(group), (one) => one.id === id);
  settleRemoval('GROUP_DELETE_MSG', group, id);
  // The list shows the last message.
  sendLine('GROUP_LIST');
}
const takeReactions = (payloadAfter: number) => (fields: readonly string[]) => {
  const id = integer(fields[3]);
  if (id) changeMessages(gkey(groupAt(fields)), withReactions(id, payloadFrom(fields, payloadAfter)));
};

export const groupLines: LineTable = {
  GROUP_LIST_DONE(fields) {
    rowsAt(fields, 2)?.forEach(takeGroupRow);
    settleRepeated();
  },
  GROUP_CREATED: takeNewGroup,
  GROUP_CONVERT_DONE: takeNewGroup,
  GROUP_INFO_DONE: (fields) => void takeGroup(fields),
  GROUP_UPDATED(fields) {
    const [, , , name, description] = fields;
    // A description can be taken away, a name can't.
    changeGroup(groupAt(fields), { ...(name && { name }), ...(description !== undefined && { description }) });
  },
  GROUP_DELETED: forgetGroup,
  GROUP_LEAVE_DONE: forgetGroup,
  GROUP_ADDED: () => void sendLine('GROUP_LIST'),

  GROUP_MEMBERS_DONE(fields) {
    const rows = rowsAt(fields, 3);
    if (!rows) return;
    put('members', groupAt(fields), rows.map(readMemberRow));
    changeGroup(groupAt(fields), { memberCount: rows.length });
  },
  GROUP_MEMBER_ADDED: readMembersAgain,
  GROUP_MEMBER_REMOVED: readMembersAgain,
  GROUP_MEMBER_LEFT: readMembersAgain,
  GROUP_ADD_DONE: readMembersAgain,
  GROUP_REMOVE_DONE(fields) {
    settleRemoval('GROUP_REMOVE', groupAt(fields));
    readMembersAgain(fields);
  },

  GROUP_HISTORY_DONE(fields) {
    const id = groupAt(fields);
    const rows = rowsAt(fields, 5)?.map((row) => readGroupMessageRow(row, id, self()));
    if (!rows) return;
    if (integer(fields[3]) > 0) changeMessages(gkey(id), withOlder(rows));
    else takeHistory(gkey(id), rows);
    changeGroup(id, { hasMore: flag(fields[4]) });
  },

  GROUP_MSG(fields) {
    const row = payloadAt(fields, 3);
    if (isRecord(row)) takeMessage(groupAt(fields), readGroupMessageRow(row, groupAt(fields), self()));
  },

  GROUP_REACT_DONE: takeReactions(4),
  GROUP_REACT_NOTIFY: takeReactions(8),
  GROUP_MSG_DELETED: takeDeletion,
  GROUP_DELETE_MSG_DONE: takeDeletion,

  GROUP_TYPING(fields) {
    if (fields.length >= 5 && integer(fields[3]) !== self().userid) put('typing', gkey(groupAt(fields)), Date.now());
  },
};

function takeMessage(groupId: number, arrived: GroupMessage) {
  const { id, key, message, time, senderName, senderId } = arrived;
  const held = peek().messages[key] ?? [];
  if (id && held.some((one) => one.id === id)) return;
  // Another member can write the same words, a colleague of the same account too.
  const canBeOwn = senderId === 0 || arrived.fromMe;
  const written = canBeOwn ? held.find(isEchoOf(message)) : undefined;
  if (written) replaceMessage({ ...written, id, status: 'sent' });
  else appendMessage(arrived);

  const isOwn = arrived.fromMe || written !== undefined;
  const seen = isSeen(key);
  const group = peek().groups[groupId];
  const preview = !isOwn && senderName ? `${senderName}: ${previewOf(message)}` : previewOf(message);
  const unread = isOwn || seen ? 0 : (group?.unread ?? 0) + 1;
  changeGroup(groupId, { lastDate: time, lastMessage: preview, unread });
  if (isOwn) return;
  if (!seen && group) void notifyChatMessage(key, group.name, preview);
  else if (key === getActiveKey()) sendLine('GROUP_MARKREAD', groupId, id);
}
