import { askForm, postForm } from '@/core/server/form_calls';
import { fields, flag, isOne, number, rows, text } from '@/core/server/read';

import { switchText } from './messaging';

/** A rule by which the server warns of alarms by SMS or e-mail. Its lists are id lists: see `joinIdList`. */
export type SmsAlert = ReturnType<typeof readAlert>;
const readAlert = fields({
  id: number,
  name: text,
  /** Alarm codes. */
  list: text,
  /** Those of them whose picture or clip goes with the warning. */
  medialist: text,
  sms1: text,
  sms2: text,
  sms3: text,
  /** Vehicles. */
  vlist: text,
  maillist: text,
  /** 1 or 0. */
  active: (value) => Number(flag(value)),
});

export interface AlarmTypeOption {
  /** The alarm's code. */
  id: string;
  name: string;
  /** A camera's event, which can carry a picture or a clip. */
  dms: boolean;
}

const FORM = 'SMSAlert';

export async function listSmsAlerts(): Promise<SmsAlert[]> {
  return rows(await askForm(FORM, { task: 'list' })).map(readAlert);
}

export async function listAlarmTypes(): Promise<AlarmTypeOption[]> {
  return rows(await askForm(FORM, { task: 'alarms' }))
    .map((row) => ({ id: text(row.code), name: text(row.name), dms: isOne(row.dms) }))
    .filter(({ id }) => id);
}

export const createSmsAlert = (rule: Omit<SmsAlert, 'id'>) => postForm(FORM, { task: 'new', ...payload(rule) });

export const updateSmsAlert = (rule: SmsAlert) => postForm(FORM, { task: 'update', id: rule.id, ...payload(rule) });

export async function deleteSmsAlert(id: number): Promise<void> {
  await askForm(FORM, { task: 'delete', id });
}

function payload({ name, list, medialist, sms1, sms2, sms3, vlist, maillist, active }: Omit<SmsAlert, 'id'>) {
  return { name, list, medialist, sms1, sms2, sms3, vlist, maillist, active: switchText(active) };
}
