import { askForm, postForm } from '@/core/server/form_calls';
import { api } from '@/core/server/http';
import { fields, flag, isSet, number, record, rows, text } from '@/core/server/read';
import { accepted, Refused } from '@/core/server/replies';

/** Who may ask for the fleet's positions by SMS. */
export interface SmsTracking {
  id: number;
  /** Always five; a place that is not used is empty. */
  numbers: readonly string[];
  hasPassword: boolean;
}

/** SMS used, and SMS allowed. */
export type SmsQuota = ReturnType<typeof readQuota>;
const readQuota = fields({ cur: number, max: number });

/** To a number, or with `vindex` to whoever drives that vehicle now. */
export interface DirectSms {
  to?: string;
  vindex?: number;
  msg: string;
  /** The signature. */
  sender?: string;
  from?: string;
  gateway_id?: number;
}

const NUMBER_FIELDS = ['n1', 'n2', 'n3', 'n4', 'n5'];

/** A reply that says nothing fails: five empty numbers in its place would wipe the real ones at the next save. */
export async function getSmsTracking(): Promise<SmsTracking> {
  const reply = await askForm('SMSTracking', { task: 'get' });
  const [row] = rows(reply);
  const { rows: listed, success } = record(reply);
  const saysNone = Array.isArray(listed) ? !listed.length : listed === undefined && flag(success);
  if (!row && !saysNone) throw new Refused('');
  return {
    id: number(row?.id),
    numbers: NUMBER_FIELDS.map((field) => text(row?.[field])),
    hasPassword: isSet(row?.has_password),
  };
}

/** Without a password the server keeps the one that it has. */
export function saveSmsTracking({ numbers, password = '' }: { numbers: readonly string[]; password?: string }) {
  const fields = Object.fromEntries(NUMBER_FIELDS.map((field, place) => [field, numbers[place] ?? '']));
  return postForm('SMSTracking', { task: 'update', ...fields, xpassw: password });
}

export async function getSmsQuota(): Promise<SmsQuota> {
  return readQuota(rows(await askForm('SendSMS', { task: 'account' }))[0]);
}

/** Refused with "_NO_CREDIT_" when the allowance is used up, and with "_NO_ACCOUNT_" when there is none. */
export async function sendDirectSms(sms: DirectSms): Promise<void> {
  const { to = '', vindex = -1, msg, sender = '', from = sender, gateway_id = -1 } = sms;
  const body = { to, vindex, msg, sender, from, gateway_id };
  // Some servers say nothing of an SMS that they have sent.
  accepted((await api.post('', body, { params: { frm: 'SendSMS' }, once: true })).data);
}
