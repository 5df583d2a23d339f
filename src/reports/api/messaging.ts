/** What the calls of mailing lists, mail reports, alert rules, broadcasts and SMS share. */
import { ask } from '@/core/server/ask';
import { api, type Fields } from '@/core/server/http';
import { accepted } from '@/core/server/replies';

/** The reply of a server form to a read or a deletion. A refusal fails: it must not pass for an empty list. */
export const askForm = async (frm: string, params: Fields) => accepted(await ask({ frm, ...params }));

/** Sends a record to a server form. Only an update can do no harm by arriving twice, so only that is sent again. */
export async function postForm(frm: string, body: Fields): Promise<void> {
  accepted((await api.post('', body, { params: { frm }, once: body.task !== 'update' })).data);
}

/** How the forms take a switch, which they list as 1 or 0. */
export const switchText = (value: number | undefined) => (value === 1 ? 'on' : '0');

/** Ids or alarm codes as one text, with a comma after each: "3,5,". */
export const joinIdList = (ids: readonly (number | string)[]) => ids.map((id) => `${id},`).join('');

/** The pieces between the commas of a text, as texts. */
export const splitList = (joined = '') =>
  joined
    .split(',')
    .map((piece) => piece.trim())
    .filter(Boolean);

export const parseIdList = (joined?: string) =>
  splitList(joined)
    .map(Number)
    .filter((id) => Number.isFinite(id) && id > 0);
