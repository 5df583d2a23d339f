import { askForm, postForm } from '@/core/server/form_calls';
import { flag, number, rows, text } from '@/core/server/read';

import { switchText } from './messaging';

/** A rule by which the server warns of alarms by SMS or e-mail. Its lists are id lists: see `joinIdList`. */
export interface SmsAlert {
  id: number;
  name: string;
  /** Alarm codes. */
  list: string;
  /** Those of them whose picture or clip goes with the warning. */
  medialist: string;
  sms1: string;
  sms2: string;
  sms3: string;
  /** Vehicles. */
  vlist: string;
  maillist: string;
  /** 1 or 0. */
  active: number;
}

export interface AlarmTypeOption {
  /** The alarm's code. */
  id: string;
  name: string;
  /** A camera's event, which can carry a picture or a clip. */
  dms: boolean;
}

const FORM = 'SMSAlert';

export async function listSmsAlerts(): Promise<SmsAlert[]> {
  return rows(await askForm(FORM, { task: 'list' })).map((row) => ({
    id: number(row.id),
    name: text(row.name),
    list: text(row.list),
    medialist: text(row.medialist),
    sms1: text(row.sms1),
    sms2: text(row.sms2),
    sms3: text(row.sms3),
    vlist: text(row.vlist),
    maillist: text(row.maillist),
    active: Number(flag(row.active)),
  }));
}

export async function listAlarmTypes(): Promise<AlarmTypeOption[]> {
  return rows(await askForm(FORM, { task: 'alarms' }))
    .map((row) => ({ id: text(row.code), name: text(row.name), dms: number(row.dms) === 1 }))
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
