/** The servers through which the platform sends its mail. */
import { fields, isOne, number, rows, text } from '@/core/server/read';

import { readHotline, writeHotline } from './requests';

const PLUG = 'EmailHostsEdit';

export type SmtpHost = ReturnType<typeof readHost>;
const readHost = fields({
  /** 0 for a new one. */
  id: number,
  name: text,
  maileraddress: text,
  smtphost: text,
  smtpport: number,
  smtpuser: text,
  smtppassw: text,
  active: isOne,
  modssl: isOne,
  /** What went wrong last, in lines. */
  last_log: (value) => text(value).replace(/<br\s*\/?\s*>/gi, '\n'),
});

export const listSmtpHosts = async () => rows(await readHotline(PLUG, 'list')).map(readHost);

/** Every field goes back, the password included: the server empties what it is not sent. */
export const saveSmtpHost = ({ id, last_log: _, active, modssl, ...rest }: SmtpHost) =>
  writeHotline(
    PLUG,
    id ? 'update' : 'new',
    { id, ...rest, active: active ? 'on' : '', modssl: modssl ? 'on' : '' },
    { repeatable: id !== 0 },
  );

export const deleteSmtpHost = (id: number) => writeHotline(PLUG, 'delete', { id }, { repeatable: true });
