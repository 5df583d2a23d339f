import { api, type Fields } from './http';
import { accepted } from './replies';

/** Asks the main server by a selector and its parameters and gives the reply's body; see `refusal` for refused ones. */
export const ask = async (params: Fields): Promise<unknown> => (await api.get('', { params })).data;

/** As `ask`, and never sent twice: for commands, messages, money and new records. */
export const askOnce = async (params: Fields): Promise<unknown> => (await api.get('', { params, once: true })).data;

/** The reply of a server form to a read or a deletion. A refusal fails: it must not pass for an empty list. */
export const askForm = async (frm: string, params: Fields) => accepted(await ask({ frm, ...params }));

/** Sends a record to a server form. Only an update can do no harm by arriving twice, so only that is sent again. */
export async function postForm(frm: string, body: Fields): Promise<void> {
  accepted((await api.post('', body, { params: { frm }, once: body.task !== 'update' })).data);
}
