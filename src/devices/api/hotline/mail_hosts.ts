/** The servers through which the platform sends its mail. */
import { number, rows, text } from '@/core/server/read';

import { readHotline, writeHotline } from './requests';

const PLUG = 'EmailHostsEdit';

export interface SmtpHost {
  /** 0 for a new one. */
  id: number;
  name: string;
  maileraddress: string;
  smtphost: string;
  smtpport: number;
  smtpuser: string;
  smtppassw: string;
  active: boolean;
  modssl: boolean;
  /** What went wrong last, in lines. */
  last_log: string;
}

export const listSmtpHosts = async () =>
  rows(await readHotline(PLUG, 'list')).map((row): SmtpHost => ({
    id: number(row.id),
    name: text(row.name),
    maileraddress: text(row.maileraddress),
    smtphost: text(row.smtphost),
    smtpport: number(row.smtpport),
    smtpuser: text(row.smtpuser),
    smtppassw: text(row.smtppassw),
    active: number(row.active) === 1,
    modssl: number(row.modssl) === 1,
    last_log: text(row.last_log).replace(/<br\s*\/?\s*>/gi, '\n'),
  }));

/** Every field goes back, the password included: the server empties what it is not sent. */
export const saveSmtpHost = ({ id, last_log: _, active, modssl, ...fields }: SmtpHost) =>
  writeHotline(
    PLUG,
    id ? 'update' : 'new',
    { id, ...fields, active: active ? 'on' : '', modssl: modssl ? 'on' : '' },
    { repeatable: id !== 0 },
  );

export const deleteSmtpHost = (id: number) => writeHotline(PLUG, 'delete', { id }, { repeatable: true });
