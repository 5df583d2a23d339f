import { ask } from '@/core/server/ask';
import { askForm, postForm } from '@/core/server/form_calls';
import { fields, number, record, rows, text } from '@/core/server/read';
import { carriedOut } from '@/core/server/replies';

export type MailingList = ReturnType<typeof readMailingList>;
const readMailingList = fields({
  id: number,
  name: text,
  /** Addresses as they were typed: one a line, or separated by commas or semicolons. */
  to: text,
  bcc: text,
});

const FORM = 'MailList';

const readLists = (reply: unknown) => rows({ rows: record(reply).maillist }).map(readMailingList);

/** Without `full` only ids and names are of use. */
export const listMailingLists = async (full = true) =>
  readLists(await askForm(FORM, { task: 'list', full: full ? 1 : 0 }));

export const createMailingList = ({ name, to, bcc }: Omit<MailingList, 'id'>) =>
  postForm(FORM, { task: 'new', name, to, bcc });

export const updateMailingList = ({ id, name, to, bcc }: MailingList) =>
  postForm(FORM, { task: 'update', id, name, to, bcc });

/**
 * `refused` where the server keeps the list because a scheduled report uses it; a refusal for another reason fails.
 * Some servers say it only by the lists that they have left.
 */
export async function deleteMailingList(id: number): Promise<{ refused: boolean }> {
  const isAmong = (lists: MailingList[]) => lists.some((list) => list.id === id);
  const before = await askForm(FORM, { task: 'list', full: 0 });
  // Somebody else was quicker. A reply without the lists does not say that.
  if (Array.isArray(record(before).maillist) && !isAmong(readLists(before))) return { refused: false };
  const reply = await ask({ frm: FORM, task: 'delete', id });
  const { deleted } = record(reply);
  if (typeof deleted === 'boolean') return { refused: !deleted };
  return { refused: isAmong(readLists(carriedOut(reply))) };
}
