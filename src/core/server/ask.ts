import { api, type Fields } from './http';

/** Asks the main server by a selector and its parameters and gives the reply's body; see `refusal` for refused ones. */
export const ask = async (params: Fields): Promise<unknown> => (await api.get('', { params })).data;

/** As `ask`, and never sent twice: for commands, messages, money and new records. */
export const askOnce = async (params: Fields): Promise<unknown> => (await api.get('', { params, once: true })).data;
