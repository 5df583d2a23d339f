/** The platform's ways to send an SMS: engines are what the server can speak, gateways are accounts with one of them. */
import { ask } from '@/core/server/ask';
import { fields, isOne, number, rows, text } from '@/core/server/read';
import { accepted } from '@/core/server/replies';

import { readHotline, writeHotline } from './requests';

const PLUG = 'SmsGatewayEdit';

const readEngine = fields({
  name: text,
  /** What gateways and contacts keep of it. */
  class: text,
});

export type SmsGateway = ReturnType<typeof readGateway>;
const readGateway = fields({
  /** 0 for a new one. */
  id: number,
  name: text,
  class_name: text,
  api_id: text,
  login: text,
  passw: text,
  apikey: text,
  senderid: text,
  url: text,
  param1: text,
  param2: text,
  param3: text,
  param4: text,
  /** The default of its engine. */
  defaut_engine: isOne,
  /** An account sends through it. */
  used: isOne,
});

export const listSmsEngines = async () => rows(accepted(await ask({ sys: 'GetSmsGateways' }))).map(readEngine);

export const listSmsGateways = async () => rows(await readHotline(PLUG, 'list')).map(readGateway);

/** Every field goes back, the secrets included: the server empties what it is not sent. */
export const saveSmsGateway = ({ id, used: _, defaut_engine, ...rest }: SmsGateway) =>
  writeHotline(
    PLUG,
    id ? 'update' : 'new',
    { id, ...rest, defaut_engine: defaut_engine ? 1 : 0 },
    { repeatable: id !== 0 },
  );

export const deleteSmsGateway = (id: number) => writeHotline(PLUG, 'delete', { id }, { repeatable: true });
