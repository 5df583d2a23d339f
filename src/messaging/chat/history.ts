/** The server's newest page of a conversation, and what this phone has written that the page lacks. */
import { askForHistory, getActiveKey, markActiveRead } from './conversations';
import { fieldOf } from './lines';
import { groupIdOf, isGroupKey, isUnconfirmed, isWaiting, type ChatMessage, type ConversationKey } from './records';
import { changeMessages, heldBack, sendWaiting } from './sending';
import { peek } from './store';

/** A server that does not answer for a conversation holds back nothing in it for longer. */
const ANSWER_WITHIN = 15_000;
let giveUp: ReturnType<typeof setTimeout> | undefined;

/**
 * For a new connection. A phone that loses its network writes into a dead connection for half a minute: such messages
 * look sent, and may be nowhere. The server's history tells; until then nothing else is sent there, to keep the order.
 */
export function doubtUnconfirmed() {
  trustAll();
  for (const [key, messages] of Object.entries(peek().messages)) {
    const isGone = isGroupKey(key) && !peek().groups[groupIdOf(key)];
    if (!isGone && messages.some((one) => isUnconfirmed(one) && !isWaiting(one))) heldBack.add(key);
  }
  giveUp = setTimeout(() => [...heldBack].forEach(release), ANSWER_WITHIN);
}

export function trustAll() {
  clearTimeout(giveUp);
  heldBack.clear();
}

function release(key: ConversationKey) {
  if (heldBack.delete(key)) sendWaiting(key);
}

/** Asks for what was written meanwhile where it matters now: it is read in the conversation on screen. */
export function catchUp() {
  const active = getActiveKey();
  for (const key of new Set([...heldBack, ...(active ? [active] : [])]))
    askForHistory(key, peek().messages[key]?.length);
  markActiveRead();
}

/** Takes the newest page in place of what was held; what has yet to reach the server stays at the end. */
export function takeHistory(key: ConversationKey, rows: readonly ChatMessage[]) {
  const page = [...rows].sort(byTime);
  changeMessages(key, (held) => {
    const known = new Map(held.filter(({ id }) => id).map((one) => [one.id, one]));
    const fresh = page.slice(page.findLastIndex(({ id }) => known.has(id)) + 1);
    return [...page.map((row) => sameAs(row, known.get(row.id))), ...missingFrom(fresh, held, heldBack.has(key))];
  });
  release(key);
}

export const byTime = (one: ChatMessage, other: ChatMessage) =>
  one.time < other.time ? -1 : Number(one.time > other.time);

/** A message that is held already keeps its record, so that it is not drawn again. */
function sameAs(row: ChatMessage, held: ChatMessage | undefined): ChatMessage {
  if (!held) return row;
  const next = { ...row, localId: held.localId };
  return JSON.stringify(next) === JSON.stringify(held) ? held : next;
}

/** Own messages that the server lacks: they are on their way or wait to be sent, and so do from now on those lost. */
function missingFrom(fresh: readonly ChatMessage[], held: readonly ChatMessage[], areDoubtful: boolean): ChatMessage[] {
  const arrived = fresh.filter(({ fromMe }) => fromMe).map(({ message }) => fieldOf(message));
  return held.filter(isUnconfirmed).flatMap((one) => {
    if (isWaiting(one)) return one;
    const at = arrived.indexOf(fieldOf(one.message));
    if (at < 0) return areDoubtful ? { ...one, status: 'pending' } : one;
    arrived.splice(at, 1);
    return [];
  });
}
