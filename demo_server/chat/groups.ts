/*
 * Answers the `GROUP_` verbs by working directly on the group objects that `groupsOf(world)`
 * holds. Lines about an existing group pass through `within`, which finds the group, checks the
 * writer's role and stays silent on a mismatch; listing, creating and converting do without it. A
 * handler that changes a group does so first and sends its lines afterwards, so the order decides
 * who hears what. `others` leaves out the writer as a person, and with that the writer's other
 * clients too.
 */
import type { World } from '../world/world';
import { personOf, quoteOf, reactionsOf, timeOf, wrote, type Message } from './messages';
import { keyOf } from './people';
import { groupsOf } from './seed';
import type { Handler, Talk } from './talk';

type Role = 'owner' | 'admin' | 'member';

export interface Group {
  id: number;
  name: string;
  description: string;
  /**
   * Keys have the form that `keyOf` gives. Roles are looked up anew for each line, so deleting an
   * entry ends that person's access at once.
   */
  members: Map<string, Role>;
  /**
   * Oldest first: `at(-1)` is taken as the newest, and paging counts from the end.
   */
  messages: Message[];
  /** Number of the last message that each has read. */
  readUpTo: Map<string, number>;
}

const rowOf = (world: World, group: Group, message: Message) => {
  const { userid, subuserid, username } = personOf(world, message.from);
  return {
    id: message.id,
    timestamp: timeOf(message),
    senderId: userid,
    senderSubId: subuserid,
    senderName: username,
    message: message.text,
    messageType: message.text.startsWith('[') ? 'media' : 'text',
    reactions: reactionsOf(world, message),
    replyTo: quoteOf(world, group.messages, message.answers),
  };
};

const summaryOf = (group: Group, reader: string) => {
  const last = group.messages.at(-1);
  // Unread means numbered above the reader's mark and written by somebody else. With the mark at
  // 5, messages 4, 6 and 7, where 7 is the reader's own, give 1. A reader without a mark counts
  // from 0, which needs ids above 0.
  const unread = group.messages.filter(({ id, from }) => id > (group.readUpTo.get(reader) ?? 0) && from !== reader);
  return {
    id: group.id,
    name: group.name,
    description: group.description,
    role: group.members.get(reader),
    memberCount: group.members.size,
    unreadCount: unread.length,
    lastMessage: last?.text ?? '',
    lastMessageDate: last ? timeOf(last) : '',
  };
};

function make(world: World, name: string, description: string, owner: string, others: readonly string[]) {
  const members = new Map<string, Role>([[owner, 'owner'], ...others.map((key) => [key, 'member'] as const)]);
  const group = { id: world.nextId(), name, description, members, messages: [], readUpTo: new Map() };
  groupsOf(world).set(group.id, group);
  return group;
}

/** Runs for the group that a line names, when its writer is a member with the right. */
const within =
  (rights: readonly Role[], act: (talk: Talk, group: Group, fields: readonly string[]) => void): Handler =>
  (talk, fields) => {
    // An id that is not a number becomes NaN and finds no group, so the line ends without a reply.
    const group = groupsOf(talk.world).get(Number(fields[0]));
    const role = group?.members.get(talk.me);
    if (group && role && rights.includes(role)) act(talk, group, fields);
  };
const ANYBODY: readonly Role[] = ['owner', 'admin', 'member'];
const MANAGERS: readonly Role[] = ['owner', 'admin'];

const others = ({ me }: Talk, { members }: Group) => [...members.keys()].filter((key) => key !== me);

function remove(talk: Talk, group: Group, key: string, done: string, told: string) {
  // Deleting first keeps the removed person from being told as a remaining member. On leaving,
  // `key` is the writer's own; the answer still arrives because it goes to the client and not
  // through the member list.
  group.members.delete(key);
  talk.answer(done, group.id);
  for (const member of others(talk, group)) talk.tell(member, told, group.id);
}

export const groupHandlers: Readonly<Record<string, Handler>> = {
  GROUP_LIST({ world, me, answer }) {
    const own = [...groupsOf(world).values()].filter(({ members }) => members.has(me));
    answer('GROUP_LIST_DONE', JSON.stringify(own.map((group) => summaryOf(group, me))));
  },
  GROUP_HISTORY: within(ANYBODY, ({ world, answer }, group, [, offset = '0', count = '40']) => {
    // `offset` counts back from the newest message. With 100 messages, offset 40 and count 40,
    // `end` is 60 and `start` 20, so the messages at 20 to 59 go out with a 1 for "there is more".
    // An offset beyond the oldest makes `end` negative; it is raised to 0 for an empty page, since
    // `slice` would count a negative index from the back.
    const end = group.messages.length - Number(offset);
    const start = Math.max(0, end - Number(count));
    const rows = group.messages.slice(start, Math.max(0, end)).map((message) => rowOf(world, group, message));
    answer('GROUP_HISTORY_DONE', group.id, offset, start > 0 ? 1 : 0, JSON.stringify(rows));
  }),
  GROUP_MARKREAD: within(ANYBODY, ({ me }, group) => {
    // In an empty group the mark becomes 0, which counts the same as having none.
    group.readUpTo.set(me, group.messages.at(-1)?.id ?? 0);
  }),
  GROUP_MEMBERS: within(ANYBODY, ({ world, answer, isOnline }, group) => {
    const rows = [...group.members].map(([key, role]) => {
      const person = personOf(world, key);
      return {
        userid: person.userid,
        subuserid: person.subuserid,
        role,
        displayName: person.username,
        company: person.cmpname,
        online: isOnline(key),
      };
    });
    answer('GROUP_MEMBERS_DONE', group.id, JSON.stringify(rows));
  }),
  GROUP_SEND: within(ANYBODY, (talk, group, fields) => {
    const [, text = '', , , , , , answers] = fields;
    // A missing, zero or non-numeric `answers` becomes undefined, and the row then carries no
    // quote.
    const message = wrote(talk.world, talk.me, text, talk.now, Number(answers) || undefined);
    group.messages.push(message);
    // Sending moves the writer's mark to the newest message, so everything before it counts as
    // read.
    group.readUpTo.set(talk.me, message.id);
    const row = JSON.stringify(rowOf(talk.world, group, message));
    // The writer is in this loop too, so the sending client gets its own message this way and
    // needs no separate answer.
    for (const member of group.members.keys()) talk.tell(member, 'GROUP_MSG', group.id, row);
  }),
  GROUP_TYPING: within(ANYBODY, (talk, group) => {
    const { userid } = personOf(talk.world, talk.me);
    for (const member of others(talk, group)) talk.tell(member, 'GROUP_TYPING', group.id, userid, 0);
  }),
  GROUP_REACT: within(ANYBODY, (talk, group, [, id, emoji = '']) => {
    const message = group.messages.find((one) => one.id === Number(id));
    if (!message) return;
    // Each person has one reaction per message: a second choice replaces the first.
    message.reactions.set(talk.me, emoji);
    const reactions = JSON.stringify(reactionsOf(talk.world, message));
    talk.answer('GROUP_REACT_DONE', group.id, message.id, reactions);
    for (const member of others(talk, group))
      talk.tell(member, 'GROUP_REACT_NOTIFY', group.id, message.id, '', '', '', '', reactions);
  }),
  GROUP_DELETE_MSG: within(ANYBODY, (talk, group, [, id]) => {
    // The writer is part of the match, so not even the group's owner can delete somebody else's
    // message here.
    const message = group.messages.find((one) => one.id === Number(id) && one.from === talk.me);
    if (!message) return;
    group.messages.splice(group.messages.indexOf(message), 1);
    talk.answer('GROUP_DELETE_MSG_DONE', group.id, message.id);
    talk.tellOwn('GROUP_DELETE_MSG_DONE', group.id, message.id);
    for (const member of others(talk, group)) talk.tell(member, 'GROUP_MSG_DELETED', group.id, message.id);
  }),
  GROUP_CREATE(talk, [name = '', description = '', members = '']) {
    // `100:8,100:9` becomes two keys. Passing each through `keyOf` gives them the same form as the
    // keys of sessions, without which `tell` would not find the person.
    const keys = members.split(',').map((member) => keyOf(...(member.split(':') as [string, string])));
    const group = make(talk.world, name, description, talk.me, keys);
    talk.answer('GROUP_CREATED', '', JSON.stringify(summaryOf(group, talk.me)));
    for (const member of others(talk, group)) talk.tell(member, 'GROUP_ADDED', group.id);
  },
  GROUP_CONVERT(talk, [userid = '', subuserid = '']) {
    const other = keyOf(userid, subuserid);
    // A key that is not in the directory still gives a name, `#` and the account's number, so the
    // title has two parts either way.
    const names = [talk.me, other].map((key) => personOf(talk.world, key).username);
    const group = make(talk.world, names.join(', '), '', talk.me, [other]);
    talk.answer('GROUP_CONVERT_DONE', '', JSON.stringify(summaryOf(group, talk.me)));
    talk.tell(other, 'GROUP_ADDED', group.id);
  },
  GROUP_ADD: within(MANAGERS, (talk, group, [, userid = '', subuserid = '']) => {
    const key = keyOf(userid, subuserid);
    group.members.set(key, 'member');
    talk.answer('GROUP_ADD_DONE', group.id);
    talk.tell(key, 'GROUP_ADDED', group.id);
    // The newcomer is already a member by now and has just had GROUP_ADDED, so the loop skips
    // them.
    for (const member of others(talk, group)) if (member !== key) talk.tell(member, 'GROUP_MEMBER_ADDED', group.id);
  }),
  GROUP_REMOVE: within(MANAGERS, (talk, group, [, userid = '', subuserid = '']) => {
    const key = keyOf(userid, subuserid);
    // Only plain members can be taken out. For the owner, an admin or somebody outside the group,
    // the line ends here without a reply.
    if (group.members.get(key) !== 'member') return;
    remove(talk, group, key, 'GROUP_REMOVE_DONE', 'GROUP_MEMBER_REMOVED');
    // The person has left the member list and so missed the notice above; they get the same verb
    // as somebody who leaves by choice.
    talk.tell(key, 'GROUP_LEAVE_DONE', group.id);
  }),
  GROUP_UPDATE: within(MANAGERS, (talk, group, [, name = '', description = '']) => {
    // Both texts arrive percent-encoded: `Quai%20Nord` is stored as `Quai Nord`. Both are replaced
    // together, so a field left out empties its text.
    group.name = decodeURIComponent(name);
    group.description = decodeURIComponent(description);
    for (const member of group.members.keys())
      talk.tell(member, 'GROUP_UPDATED', group.id, group.name, group.description);
  }),
  GROUP_LEAVE: within(ANYBODY, (talk, group) => remove(talk, group, talk.me, 'GROUP_LEAVE_DONE', 'GROUP_MEMBER_LEFT')),
  GROUP_DELETE: within(['owner'], (talk, group) => {
    // `group` still holds its members after it has left the map, so they can be told. The owner is
    // among them and needs no answer.
    groupsOf(talk.world).delete(group.id);
    for (const member of group.members.keys()) talk.tell(member, 'GROUP_DELETED', group.id);
  }),
};
