/** Automation rules: the server acts by itself when an accessory reports something. */
import { number, text } from '@/core/server/read';

import { read, write } from './requests';

/** What a rule can do; the label is a text for `t`, the hint names the parameters. */
export const RULE_ACTIONS = [
  { value: 'LOG', label: 'Log only', hint: '' },
  { value: 'SMS', label: 'Send an SMS', hint: 'to, text' },
  { value: 'EMAIL', label: 'Send an email', hint: 'to, subject, text' },
  { value: 'DEVICE_COMMAND', label: 'Command the tracker', hint: 'command, value' },
  { value: 'IOT_ACTION', label: 'Act on an accessory', hint: 'action, deviceId, p_*' },
] as const;

export interface IotRule {
  id: number;
  /** 0 for every vehicle. */
  vindex: number;
  /** The vehicle's name. */
  tag: string;
  label: string;
  /** Empty for any, as are event and channel. */
  model: string;
  event_id: string;
  channel: string;
  /** An expression on the event's data. */
  cond_expr: string;
  /** One of `RULE_ACTIONS`. */
  action: string;
  /** "name=value" lines. */
  params: string;
  /** Seconds between two firings. */
  min_interval: number;
  /** 1 while it is on. */
  active: number;
}

export interface RuleRun {
  rule_id: number;
  at: string;
  event_key: string;
  action: string;
  outcome: string;
  detail: string;
  simulated: boolean;
}

export const listRules = async () =>
  (await read('rules_list')).map((row): IotRule => ({
    id: number(row.id),
    vindex: number(row.vindex),
    tag: text(row.tag),
    label: text(row.label),
    model: text(row.model),
    event_id: text(row.event_id),
    channel: text(row.channel),
    cond_expr: text(row.cond_expr),
    action: text(row.action) || 'LOG',
    params: text(row.params),
    min_interval: number(row.min_interval),
    active: number(row.active),
  }));

/** One with the id 0 is new. */
export const saveRule = (rule: Omit<IotRule, 'tag'>) => write('rule_save', rule);

export const deleteRule = (id: number) => write('rule_delete', { id });

export const listRuleLog = async (limit: number) =>
  (await read('rule_log', { limit })).map((row): RuleRun => ({
    rule_id: number(row.rule_id),
    at: text(row.at),
    event_key: text(row.event_key),
    action: text(row.action),
    outcome: text(row.outcome),
    detail: text(row.detail),
    simulated: row.simulated === true || row.simulated === 1,
  }));
