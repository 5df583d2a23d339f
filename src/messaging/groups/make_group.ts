import { record } from '@/core/server/read';
import { Refused } from '@/core/server/replies';
import { RequestFailed } from '@/core/server/wire';
import { wsManager } from '@/core/socket/socket';
import { recordMaker } from '@/core/state/record_writes';

import { addMember, convertToGroup, createGroup, removeMember, renameGroup } from '../chat/groups';
import { fieldOf, payloadAt } from '../chat/lines';
import type { ChatGroup, ConversationKey } from '../chat/records';
import { readGroupRow } from '../chat/rows';
import { peek } from '../chat/store';

const ANSWER_WITHIN = 15_000;

interface NewGroup {
  name: string;
  description: string;
  members: readonly ConversationKey[];
}

/**
 * Gives what makes one group, however often that is tried: after a lost answer it comes with the list of the next
 * connection, and then gets what was changed since. Make it when the form opens.
 */
export function groupMaker() {
  const groups = () => Object.values(peek().groups).map(({ id, name, description }) => ({ id, name, description }));
  const make = recordMaker<{ id: number } & Partial<NewGroup>>(async () => groups(), groups());
  let asked: readonly ConversationKey[] = [];

  const create = ({ name, description, members }: NewGroup) => {
    asked = members;
    return answered('GROUP_CREATED', () => createGroup(name, description, members));
  };
  const update = async ({ id, name, description, members }: NewGroup & { id: number }) => {
    if (!renameGroup(id, name, description)) throw new Refused('Cannot contact server.');
    const { contacts } = peek();
    const send = (change: typeof addMember, keys: readonly ConversationKey[], others: readonly ConversationKey[]) => {
      for (const key of keys) {
        const contact = others.includes(key) ? undefined : contacts[key];
        if (contact) change(id, contact.userid, contact.subuserid);
      }
    };
    send(addMember, members, asked);
    send(removeMember, asked, members);
    asked = members;
  };
  return ({ name, description, members }: NewGroup) =>
    make({ name: fieldOf(name), description: fieldOf(description), members }, create, update);
}

/** With one contact, and a name that the server gives it. */
export const makeGroupWith = (contact: ConversationKey) =>
  answered('GROUP_CONVERT_DONE', () => convertToGroup(contact));

/** Ends once the server has answered with the group, and so once it stands in the list. */
function answered(verb: string, ask: () => boolean): Promise<ChatGroup> {
  return new Promise((done, fail) => {
    const stop = wsManager.onChat(({ type, raw }) => {
      if (type === verb) end(() => done(readGroupRow(record(payloadAt(raw, 3)))));
    });
    const timer = setTimeout(() => end(() => fail(new RequestFailed('No answer'))), ANSWER_WITHIN);
    const end = (tell: () => void) => {
      clearTimeout(timer);
      stop();
      tell();
    };
    if (!ask()) end(() => fail(new Refused('Cannot contact server.')));
  });
}
