/** The platform's ways to send an SMS: engines are what the server can speak, gateways are accounts with one of them. */
import { ask } from '@/core/server/ask';
import { number, rows, text } from '@/core/server/read';
import { accepted } from '@/core/server/replies';

import { readHotline, writeHotline } from './requests';

const PLUG = 'SmsGatewayEdit';

export interface SmsEngine {
  name: string;
  /** What gateways and contacts keep of it. */
  class: string;
}

export interface SmsGateway {
  /** 0 for a new one. */
  id: number;
  name: string;
  class_name: string;
  api_id: string;
  login: string;
  passw: string;
  apikey: string;
  senderid: string;
  url: string;
  param1: string;
  param2: string;
  param3: string;
  param4: string;
  /** The default of its engine. */
  defaut_engine: boolean;
  /** An account sends through it. */
  used: boolean;
}

export const listSmsEngines = async () =>
  rows(accepted(await ask({ sys: 'GetSmsGateways' }))).map((row): SmsEngine => ({
    name: text(row.name),
    class: text(row.class),
  }));

export const listSmsGateways = async () =>
  rows(await readHotline(PLUG, 'list')).map((row): SmsGateway => ({
    id: number(row.id),
    name: text(row.name),
    class_name: text(row.class_name),
    api_id: text(row.api_id),
    login: text(row.login),
    passw: text(row.passw),
    apikey: text(row.apikey),
    senderid: text(row.senderid),
    url: text(row.url),
    param1: text(row.param1),
    param2: text(row.param2),
    param3: text(row.param3),
    param4: text(row.param4),
    defaut_engine: number(row.defaut_engine) === 1,
    used: number(row.used) === 1,
  }));

/** Every field goes back, the secrets included: the server empties what it is not sent. */
export const saveSmsGateway = ({ id, used: _, defaut_engine, ...fields }: SmsGateway) =>
  writeHotline(
    PLUG,
    id ? 'update' : 'new',
    { id, ...fields, defaut_engine: defaut_engine ? 1 : 0 },
    { repeatable: id !== 0 },
  );

export const deleteSmsGateway = (id: number) => writeHotline(PLUG, 'delete', { id }, { repeatable: true });
