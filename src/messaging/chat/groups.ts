/** What a user does with groups. Each gives false without a connection, and then changes nothing. */
import { encodeText } from '@/core/text/encode';

import { fieldOf, sendLine } from './lines';
import { type ConversationKey } from './records';
import { remove } from './removals';
import { peek, put } from './store';

/** The server answers with the group. */
export const createGroup = (name: string, description: string, members: readonly ConversationKey[]) =>
  sendLine('GROUP_CREATE', fieldOf(name), fieldOf(description), members.join(','));

export function convertToGroup(key: ConversationKey): boolean {
  const contact = peek().contacts[key];
  return Boolean(contact && sendLine('GROUP_CONVERT', contact.userid, contact.subuserid));
}

export const fetchMembers = (groupId: number) => sendLine('GROUP_MEMBERS', groupId);

export const addMember = (groupId: number, userid: number, subuserid: number) =>
  sendLine('GROUP_ADD', groupId, userid, subuserid);

export const removeMember = (groupId: number, userid: number, subuserid: number) =>
  remove('GROUP_REMOVE', groupId, userid, subuserid);

export const leaveGroup = (groupId: number) => remove('GROUP_LEAVE', groupId) && forget(groupId);
export const deleteGroup = (groupId: number) => remove('GROUP_DELETE', groupId) && forget(groupId);

function forget(groupId: number) {
  put('groups', groupId, undefined);
  return true;
}

export function renameGroup(groupId: number, newName: string, newDescription: string): boolean {
  // The server hands them on in fields of their own.
  const [name, description] = [fieldOf(newName), fieldOf(newDescription)];
  const isSent = sendLine('GROUP_UPDATE', groupId, encodeText(name), encodeText(description));
  const group = peek().groups[groupId];
  if (isSent && group) put('groups', groupId, { ...group, name, description });
  return isSent;
}
