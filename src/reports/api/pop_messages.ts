import { ask } from '@/core/server/ask';
import { askForm } from '@/core/server/form_calls';
import { fields, number, rows, text } from '@/core/server/read';
import { accepted, Refused } from '@/core/server/replies';

/** What the platform announces to an account. */
export type PopMessage = ReturnType<typeof readMessage>;
const readMessage = fields({
  id: number,
  msg_date: text,
  /** Null while it is unread. */
  readed_date: (value) => text(value) || null,
  /** HTML: show it through `htmlToText`. */
  content: text,
  /** Days, or empty. */
  validity: text,
});

const FORM = 'PopMessages';

export const listPopMessages = async (query = '') =>
  rows(await askForm(FORM, { task: 'list', query: query || undefined })).map(readMessage);

/** The server may say nothing of it, and nobody looks afterwards whether it was done. */
export async function markPopMessageRead(msgid: number): Promise<void> {
  accepted(await ask({ frm: 'PopMessage', readed: 'on', msgid }));
}

/** The server answers with the messages that it has left. */
export async function deletePopMessage(id: number): Promise<void> {
  const left = rows(await askForm(FORM, { task: 'delete', id })).map(readMessage);
  if (left.some((message) => message.id === id)) throw new Refused('');
}
