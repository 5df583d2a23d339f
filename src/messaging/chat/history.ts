/** The server's newest page of a conversation, and what this phone has written that the page lacks. */
import { askForHistory, getActiveKey, markActiveRead, newestAsked } from './conversations';
import { canSend, gistOf } from './lines';
import { isUnconfirmed, isWaiting, type ChatMessage, type ConversationKey } from './records';
import { isLeaving } from './removals';
import { changeMessages, heldBack, sendWaiting, summarize } from './sending';
import { peek } from './store';

/** Longer than a connection can be dead unnoticed: what has no answer by then gets none. */
const ANSWER_WITHIN = 45_000;
/** So much can others have written since the message that is looked for. */
const MOST_MISSED = 100;
/** A server may have a text in words that nobody knows again: it must not go out with every new connection. */
const MOST_REPEATS = 5;

let giveUp: ReturnType<typeof setTimeout> | undefined;

/**
 * For a new connection. A phone that loses its network writes into a dead connection for half a minute: such messages
 * look sent, and may be nowhere. The server's history tells; until then nothing else is sent there, to keep the order.
 */
export function doubtUnconfirmed() {
  trustAll();
  for (const [key, messages] of Object.entries(peek().messages)) {
    if (!messages.some(isUnsure)) continue;
    heldBack.add(key);
    changeMessages(key, (held) => held.map((one) => (isUnsure(one) ? { ...one, isDoubtful: true } : one)));
  }
  giveUp = setTimeout(() => [...heldBack].forEach(leaveToUser), ANSWER_WITHIN);
}

/** Without a history only the user can say whether it is to be sent again. */
function leaveToUser(key: ConversationKey) {
  if (!canSend()) return;
  changeMessages(key, (held) => held.map((one) => (isUnsure(one) ? { ...one, status: 'failed' } : one)));
  release(key);
}

const isUnsure = (message: ChatMessage) => isUnconfirmed(message) && !isWaiting(message);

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
    askForHistory(key, (peek().messages[key]?.length ?? 0) + (heldBack.has(key) ? MOST_MISSED : 0));
  markActiveRead();
}

/** Takes the newest page in place of what was held; what has yet to reach the server stays at the end. */
export function takeHistory(key: ConversationKey, rows: readonly ChatMessage[]) {
  const page = rows.filter((row) => !isLeaving(row)).sort(byTime);
  changeMessages(key, (held) => {
    const known = new Map(held.filter(({ id }) => id).map((one) => [one.id, one]));
    // Others may have written behind a message whose echo was lost.
    const settled = new Set(held.slice(0, held.findIndex(isUnconfirmed)).map(({ id }) => id));
    const after = held[0]?.after;
    const fresh = page
      .slice(page.findLastIndex(({ id }) => settled.has(id)) + 1)
      .filter(({ id, time }) => !known.has(id) && !(after && time <= after));
    const newest = Math.max(0, ...page.map(({ id }) => id));
    // A server can read a page while it sends other lines.
    const since = held.filter(({ id }) => id > Math.max(newest, newestAsked.get(key) ?? 0));
    newestAsked.set(key, newest);
    return [...page.map((row) => sameAs(row, known.get(row.id))), ...since, ...missingFrom(fresh, held)];
  });
  summarize(key);
  release(key);
}

export const byTime = (one: ChatMessage, other: ChatMessage) =>
  one.time < other.time ? -1 : Number(one.time > other.time) || one.id - other.id;

/** A message that is held already keeps its record, so that it is not drawn again. */
function sameAs(row: ChatMessage, held: ChatMessage | undefined): ChatMessage {
  if (!held) return row;
  const next = { ...row, localId: held.localId };
  return JSON.stringify(next) === JSON.stringify(held) ? held : next;
}

/** One that is left to the user already stays so. */
function unsent(message: ChatMessage): ChatMessage {
  const { repeats = 0, status } = message;
  if (repeats === MOST_REPEATS) return { ...message, status: 'failed' };
  return { ...message, status: status === 'failed' ? 'failed' : 'pending', isDoubtful: false, repeats: repeats + 1 };
}

/** Own messages that the server lacks: they are on their way or wait to be sent, and so do from now on those lost. */
function missingFrom(fresh: readonly ChatMessage[], held: readonly ChatMessage[]): ChatMessage[] {
  const arrived = fresh.filter(({ fromMe }) => fromMe).map(({ message }) => gistOf(message));
  return held.filter(isUnconfirmed).flatMap((one) => {
    if (isWaiting(one)) return one;
    const at = arrived.indexOf(gistOf(one.message));
    if (at < 0) return one.isDoubtful ? unsent(one) : one;
    arrived.splice(at, 1);
    return [];
  });
}
