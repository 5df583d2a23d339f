/** Automation rules: the server acts by itself when an accessory reports something. */
import { fields, isSet, number, text } from '@/core/server/read';

import { read, write } from './requests';

/** What a rule can do; the label is a text for `t`, the hint names the parameters. */
export const RULE_ACTIONS = [
  { value: 'LOG', label: 'Log only', hint: '' },
  { value: 'SMS', label: 'Send an SMS', hint: 'to, text' },
  { value: 'EMAIL', label: 'Send an email', hint: 'to, subject, text' },
  { value: 'DEVICE_COMMAND', label: 'Command the tracker', hint: 'command, value' },
  { value: 'IOT_ACTION', label: 'Act on an accessory', hint: 'action, deviceId, p_*' },
] as const;

export type IotRule = ReturnType<typeof readRule>;
const readRule = fields({
  id: number,
  /** 0 for every vehicle. */
  vindex: number,
  /** The vehicle's name. */
  tag: text,
  label: text,
  /** Empty for any, as are event and channel. */
  model: text,
  event_id: text,
  channel: text,
  /** An expression on the event's data. */
  cond_expr: text,
  /** One of `RULE_ACTIONS`. */
  action: (value) => text(value) || 'LOG',
  /** "name=value" lines. */
  params: text,
  /** Seconds between two firings. */
  min_interval: number,
  /** 1 while it is on. */
  active: number,
});

export type RuleRun = ReturnType<typeof readRun>;
const readRun = fields({
  rule_id: number,
  at: text,
  event_key: text,
  action: text,
  outcome: text,
  detail: text,
  simulated: isSet,
});

export const listRules = async () => (await read('rules_list')).map(readRule);

/** One with the id 0 is new. */
export const saveRule = (rule: Omit<IotRule, 'tag'>) => write('rule_save', rule);

export const deleteRule = (id: number) => write('rule_delete', { id });

export const listRuleLog = async (limit: number) => (await read('rule_log', { limit })).map(readRun);
