import { askForm } from '@/core/server/form_calls';
import { number, rows, text } from '@/core/server/read';
import { Refused } from '@/core/server/replies';

/** What the platform announces to an account. */
export interface PopMessage {
  id: number;
  msg_date: string;
  /** Null while it is unread. */
  readed_date: string | null;
  /** HTML: show it through `htmlToText`. */
  content: string;
  /** Days, or empty. */
  validity: string;
}

const FORM = 'PopMessages';

const readMessages = (reply: unknown): PopMessage[] =>
  rows(reply).map((row) => ({
    id: number(row.id),
    msg_date: text(row.msg_date),
    readed_date: text(row.readed_date) || null,
    content: text(row.content),
    validity: text(row.validity),
  }));

export const listPopMessages = async (query = '') =>
  readMessages(await askForm(FORM, { task: 'list', query: query || undefined }));

export async function markPopMessageRead(msgid: number): Promise<void> {
  await askForm('PopMessage', { readed: 'on', msgid });
}

/** The server answers with the messages that it has left. */
export async function deletePopMessage(id: number): Promise<void> {
  const left = readMessages(await askForm(FORM, { task: 'delete', id }));
  if (left.some((message) => message.id === id)) throw new Refused('');
}
