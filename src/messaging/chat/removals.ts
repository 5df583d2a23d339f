/**
 * What the user takes away for others too. Mostly it is gone here at once, so it has to go there: a line that went into
 * a dead connection is sent again after the next sign-in.
 */
import { canSend, sendLine } from './lines';
import { groupIdOf, isGroupKey, type ChatMessage } from './records';
import { keepSoon, peek, set } from './store';

/** Gets the fields of the line. False without a connection. */
export function remove(...fields: (string | number)[]): boolean {
  if (!canSend()) return false;
  const line = fields.join('|');
  set({ removals: [...peek().removals, line] });
  keepSoon();
  return sendLine(line);
}

const deletionOf = ({ key, id }: ChatMessage) =>
  isGroupKey(key) ? `GROUP_DELETE_MSG|${groupIdOf(key)}|${id}` : `DELETE|${id}|${key.replace(':', '|')}`;

export const removeMessage = (message: ChatMessage) => remove(deletionOf(message));
/** The server's history may still have it. */
export const isLeaving = (message: ChatMessage) => peek().removals.includes(deletionOf(message));

/** The server has answered to the line that begins with these fields. */
export const settleRemoval = (...fields: (string | number)[]) =>
  forget((line) => `${line}|`.startsWith(`${fields.join('|')}|`));

let repeated: readonly string[] = [];

/** For a new connection; ask for the groups afterwards. */
export function repeatRemovals() {
  repeated = peek().removals;
  for (const line of repeated) sendLine(line);
}

/** The groups have come, so the server has heard these too. It has no word for what is gone, or not the user's. */
export function settleRepeated() {
  forget((line) => repeated.includes(line));
  repeated = [];
}

function forget(isOver: (line: string) => boolean) {
  const removals = peek().removals.filter((line) => !isOver(line));
  if (removals.length < peek().removals.length) set({ removals });
}
