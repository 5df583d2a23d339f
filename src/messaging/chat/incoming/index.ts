import { contactLines } from './contact_lines';
import { groupLines } from './group_lines';
import type { LineTable } from './line_table';
import { presenceLines } from './presence_lines';

const lines: LineTable = { ...presenceLines, ...contactLines, ...groupLines };

/** Takes the fields of one line into the store. Those of calls, and unknown ones, change nothing. */
export function handleIncoming(fields: readonly string[]) {
  const [socket, verb = ''] = fields;
  if (socket === 'CHAT' && Object.hasOwn(lines, verb)) lines[verb]?.(fields);
}
