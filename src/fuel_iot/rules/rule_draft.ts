/** From an automation rule to what its form holds, and back. */
import { fill, type Translate } from '@/core/i18n';
import { isSame } from '@/core/state/likeness';
import { numberText, readNumber } from '@/kit';

import { RULE_ACTIONS, type IotRule } from '../api/rules';

/** Without the vehicle's name, which the server adds. */
export type StoredRule = Omit<IotRule, 'tag'>;

/** The stored rule, with the interval as it is typed. */
export interface RuleDraft extends Omit<StoredRule, 'min_interval' | 'active'> {
  min_interval: string;
  active: boolean;
}

/** Of the interval; blank for none. */
export const SECONDS = { min: 0, whole: true };

export function draftOf(rule?: StoredRule): RuleDraft {
  return {
    id: rule?.id ?? 0,
    vindex: rule?.vindex ?? 0,
    label: rule?.label ?? '',
    model: rule?.model ?? '',
    event_id: rule?.event_id ?? '',
    channel: rule?.channel ?? '',
    cond_expr: rule?.cond_expr ?? '',
    action: rule?.action || 'LOG',
    params: rule?.params ?? '',
    min_interval: numberText(rule?.min_interval ?? 0),
    active: !rule || rule.active === 1,
  };
}

export const NO_TARGET = 'Required parameter';

/** A text for `t`. What the rule does is looked at only where that is new. */
export function lackOf(draft: RuleDraft, opened: RuleDraft) {
  if (!draft.label.trim()) return 'A name is required.';
  if (readNumber(draft.min_interval, SECONDS).error) return 'Malformed form';
  const isNew = (['active', 'action', 'params'] as const).some((name) => draft[name] !== opened[name]);
  return draft.active && (isNew || !draft.id) && missingParameter(draft) ? NO_TARGET : undefined;
}

/** Those that only some commands take. */
const OPTIONAL = ['', 'value', 'p_*'];

/** The first parameter without which the server doesn't carry the action out. */
export function missingParameter({ action, params }: Pick<RuleDraft, 'action' | 'params'>) {
  const blank = String.raw`[^\S\n]*`;
  return hintOf(action)
    .split(', ')
    .filter((name) => !OPTIONAL.includes(name))
    .find((name) => !new RegExp(`^${blank}${name}${blank}=${blank}\\S`, 'im').test(params));
}

/** The parameters keep their blanks and lines: some of them are texts to be sent. */
export const ruleOf = (draft: RuleDraft): StoredRule => ({
  ...draft,
  label: draft.label.trim(),
  model: draft.model.trim(),
  event_id: draft.event_id.trim(),
  channel: draft.channel.trim(),
  cond_expr: draft.cond_expr.trim(),
  min_interval: readNumber(draft.min_interval, SECONDS).value ?? 0,
  active: Number(draft.active),
});

/** Names of an action's parameters, as the server wants them. */
export const hintOf = (action: string) => RULE_ACTIONS.find(({ value }) => value === action)?.hint ?? '';

/** "SL-200 · level_report · ch 1"; empty for a rule that any event sets off. */
export const triggerOf = ({ model, event_id, channel }: Pick<IotRule, 'model' | 'event_id' | 'channel'>) =>
  [model, event_id, channel && `ch ${channel}`].filter(Boolean).join(' · ');

/** "When SL-200 · level_report  if level < 10" */
export function inWords(rule: StoredRule, t: Translate) {
  const event = triggerOf(rule) || t('any event');
  return rule.cond_expr ? fill(t('When {0}  if {1}'), event, rule.cond_expr) : fill(t('When {0}'), event);
}

/** Whether two rules differ in no more than their name and how often they may run. */
export function doesSame(one: StoredRule, other: StoredRule) {
  const does = (rule: StoredRule) => ({ ...ruleOf(draftOf(rule)), label: '', min_interval: 0 });
  return isSame(does(one), does(other));
}
