import { record } from '@/core/server/read';
import { Refused } from '@/core/server/replies';
import { wsManager } from '@/core/socket/socket';

import { convertToGroup, createGroup } from '../chat/groups';
import { payloadAt } from '../chat/lines';
import type { ChatGroup, ConversationKey } from '../chat/records';
import { readGroupRow } from '../chat/rows';

const ANSWER_WITHIN = 15_000;

export const makeGroup = (name: string, description: string, members: readonly ConversationKey[]) =>
  answered('GROUP_CREATED', () => createGroup(name, description, members));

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
