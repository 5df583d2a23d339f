/** What the calls to the server's forms share. */
import { ask } from './ask';
import { api, encodeFields, type Fields } from './http';
import { carriedOut } from './replies';

/** The reply of a server form to a read or a deletion. A refusal or nothing fails: it must not pass for an empty list. */
export const askForm = async (frm: string, params: Fields) => carriedOut(await ask({ frm, ...params }));

/** Sends a record to a server form. Only an update can do no harm by arriving twice, so only that is sent again. */
export async function postForm(frm: string, body: Fields): Promise<void> {
  carriedOut((await api.post('', body, { params: { frm }, once: body.task !== 'update' })).data);
}

/** Servers and phones refuse longer addresses; a record can hold the names of a whole fleet, or hundreds of recipients. */
const LONGEST_QUERY = 6000;

/** As `postForm`, for a form that takes its records in the address; one that is too long for that goes as a body. */
export async function sendForm(frm: string, { task, ...record }: Fields): Promise<void> {
  const [chosen, once] = [{ frm, task }, task === 'new'];
  const isLong = encodeFields(record).length > LONGEST_QUERY;
  const { data } = isLong
    ? await api.post('', record, { params: chosen, once })
    : await api.get('', { params: { ...chosen, ...record }, once });
  carriedOut(data);
}

/** The pieces between the commas of a text, as texts. */
export const splitList = (joined = '') =>
  joined
    .split(',')
    .map((piece) => piece.trim())
    .filter(Boolean);
