import { record } from '@/core/server/read';
import { Refused } from '@/core/server/replies';
import { wsManager } from '@/core/socket/socket';

import { convertToGroup, createGroup } from '../chat/groups';
import { fieldOf, payloadAt } from '../chat/lines';
import type { ChatGroup, ConversationKey } from '../chat/records';
import { readGroupRow } from '../chat/rows';
import { peek } from '../chat/store';

const ANSWER_WITHIN = 15_000;

type Groups = Readonly<Record<number, ChatGroup>>;

/**
 * As often as that is tried, it is made once: after a lost answer it comes with the list of the next connection. `before`
 * are the groups that were there when its form opened.
 */
export async function makeGroup(
  name: string,
  description: string,
  members: readonly ConversationKey[],
  before: Groups,
): Promise<ChatGroup> {
  const isIt = (group: ChatGroup) =>
    !before[group.id] && group.name === fieldOf(name) && group.description === fieldOf(description);
  const made = () => Object.values(peek().groups).find(isIt);
  const make = () => answered('GROUP_CREATED', () => createGroup(name, description, members));
  return (
    made() ??
    make().catch((failure: unknown) => {
      const late = made();
      if (!late) throw failure;
      return late;
    })
  );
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
    const timer = setTimeout(() => end(() => fail(new Error('No answer'))), ANSWER_WITHIN);
    const end = (tell: () => void) => {
      clearTimeout(timer);
      stop();
      tell();
    };
    if (!ask()) end(() => fail(new Refused('Cannot contact server.')));
  });
}
