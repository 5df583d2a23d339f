import { askForHistory } from './conversations';
import { fieldOf } from './lines';
import type { ChatMessage, ConversationKey } from './records';
import { retryMessage } from './sending';
import { peek } from './store';

/**
 * Own messages that the server has not confirmed before the connection broke. A phone that loses its network writes into
 * a dead connection for half a minute: they look sent, and may be nowhere.
 */
let doubtful = new Set<string>();

/** For a new connection: the server's history tells which of them have arrived. */
export function doubtUnconfirmed() {
  doubtful = new Set();
  for (const [key, messages] of Object.entries(peek().messages)) {
    const unconfirmed = messages.filter(({ fromMe, id, status }) => fromMe && !id && status === 'sent');
    for (const { localId } of unconfirmed) doubtful.add(localId);
    if (unconfirmed.length) askForHistory(key);
  }
}

/** Those that the history lacks wait to be sent again. */
export function waitAgain(held: readonly ChatMessage[], history: readonly ChatMessage[]): readonly ChatMessage[] {
  const known = new Set(held.map(({ id }) => id));
  const arrived = history.filter(({ fromMe, id }) => fromMe && !known.has(id)).map(({ message }) => fieldOf(message));
  return held.map((one) => {
    if (!doubtful.delete(one.localId) || one.id) return one;
    const at = arrived.indexOf(fieldOf(one.message));
    if (at < 0) return { ...one, status: 'pending' };
    arrived.splice(at, 1);
    return one;
  });
}

export const sendLost = (key: ConversationKey) =>
  peek()
    .messages[key]?.filter(({ status }) => status === 'pending')
    .forEach(retryMessage);
