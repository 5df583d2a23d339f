/** From an alert rule to what its form holds, and back. */
import type { TextKey } from '@/core/i18n';
import { splitList } from '@/core/server/form_calls';

import { joinIdList, parseIdList } from '../../api/messaging';
import type { SmsAlert } from '../../api/sms_alerts';
import { lackOfPhones, PHONES, phonesOf } from '../../shared/alert_phones';
import type { MultiOption } from '../../shared/multi_picker';
import { labelsOf } from '../frame/choices';

/**
 * The form's side of a rule: lists as arrays and active as a boolean, where the record has joined
 * strings and a number. Alarm codes stay strings, while vehicles and lists hold numbers.
 */
export interface RuleDraft extends Pick<SmsAlert, 'id' | 'name' | 'sms1' | 'sms2' | 'sms3'> {
  alarms: readonly string[];
  media: readonly string[];
  vehicles: readonly number[];
  lists: readonly number[];
  active: boolean;
}

const NAMED_ALARMS = 4;

/**
 * Without a rule it gives the draft of a new one: id 0, nothing picked, and switched on. A stored
 * rule counts as on only when its active is exactly 1.
 */
export function draftOf(rule?: SmsAlert): RuleDraft {
  return {
    id: rule?.id ?? 0,
    name: rule?.name ?? '',
    alarms: splitList(rule?.list),
    media: splitList(rule?.medialist),
    sms1: rule?.sms1 ?? '',
    sms2: rule?.sms2 ?? '',
    sms3: rule?.sms3 ?? '',
    vehicles: parseIdList(rule?.vlist),
    lists: parseIdList(rule?.maillist),
    active: !rule || rule.active === 1,
  };
}

/** Why it can't be saved yet. `was` is the stored rule. */
export function lackOf(draft: RuleDraft, was?: SmsAlert): TextKey | undefined {
  // The first lack found is the one returned, so the order of these checks decides which message
  // is seen.
  if (!draft.name.trim()) return 'A name is required.';
  if (!draft.alarms.length) return 'Pick at least one alarm.';
  if (!draft.lists.length && !PHONES.some((phone) => draft[phone].trim())) {
    return 'Give at least one phone number or one mailing list.';
  }
  // A rule that is switched off still needs a name, an alarm and someone to warn, but neither a
  // vehicle nor a valid number.
  if (!draft.active) return undefined;
  return draft.vehicles.length ? lackOfPhones(draft, was) : 'Please select at least one vehicle';
}

/**
 * `phones` is what remains of the draft, sms1 to sms3. Media whose alarm is no longer picked are
 * dropped here, so the form may leave them in the draft.
 */
export function ruleOf({ id, name, alarms, media, vehicles, lists, active, ...phones }: RuleDraft): SmsAlert {
  return {
    id,
    name: name.trim(),
    list: joinIdList(alarms),
    medialist: joinIdList(media.filter((code) => alarms.includes(code))),
    ...phonesOf(phones),
    vlist: joinIdList(vehicles),
    maillist: joinIdList(lists),
    active: Number(active),
  };
}

/** "SOS · Impact", and after the first few how many more; empty for a rule without alarms. */
export function alarmSummary(rule: SmsAlert, alarms: readonly MultiOption<string>[]) {
  const codes = splitList(rule.list);
  // Three codes give -1 and no suffix, six give 2 and so " +2".
  const more = codes.length - NAMED_ALARMS;
  return labelsOf(codes.slice(0, NAMED_ALARMS), alarms).join(' · ') + (more > 0 ? ` +${more}` : '');
}
