import { Refused } from '@/core/server/replies';
import { wsManager } from '@/core/socket/socket';

import { createGroup } from '../chat/groups';
import type { ConversationKey } from '../chat/records';

const ANSWER_WITHIN = 15_000;

/** Makes a group. Ends once the server has answered with it, and so once it stands in the list. */
export function makeGroup(name: string, description: string, members: readonly ConversationKey[]): Promise<void> {
  return new Promise((done, fail) => {
    const stop = wsManager.onChat(({ type }) => {
      if (type === 'GROUP_CREATED') end(done);
    });
    const timer = setTimeout(() => end(() => fail(new Error('No answer'))), ANSWER_WITHIN);
    const end = (tell: () => void) => {
      clearTimeout(timer);
      stop();
      tell();
    };
    if (!createGroup(name, description, members)) end(() => fail(new Refused('Cannot contact server.')));
  });
}
