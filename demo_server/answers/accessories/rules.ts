/*
 * Decides whether a rule answers to a happening and then carries it out, giving back a Run that
 * records the outcome. The caller asks applies() first, since execute() does not check the match
 * again. Messages and tracker commands end as a text in the run, while IOT_ACTION goes on to
 * carryOut and changes the target accessory. Problems with parameters, target or connection come
 * back as FAILED runs with a reason.
 */
import type { Fleet } from '../../world/world';
import { isConnected, type Accessory } from './fitted';
import { carryOut, type Happening } from './happenings';
import { checked, holds, inWords, readLines } from './values';

export interface Rule {
  id: number;
  /** 0 for every vehicle. */
  vindex: number;
  label: string;
  /**
   * An empty text matches any model, and the same goes for event_id and channel.
   */
  model: string;
  event_id: string;
  channel: string;
  cond_expr: string;
  action: string;
  /** "key=value" lines. */
  params: string;
  /** Seconds. */
  min_interval: number;
  active: number;
}

type Outcome = 'EXECUTED' | 'DRY_RUN' | 'THROTTLED' | 'FAILED';

export interface Run {
  rule: Rule;
  cause: Happening;
  outcome: Outcome;
  detail: string;
}

/** What each action can't do without. */
export const NEEDED: Record<string, readonly string[]> = {
  LOG: [],
  SMS: ['to', 'text'],
  EMAIL: ['to', 'subject', 'text'],
  DEVICE_COMMAND: ['command'],
  IOT_ACTION: ['action', 'deviceId'],
};

/**
 * The condition is tested last and must give exactly true, so any other result of holds() leaves
 * the rule unapplied.
 */
export const applies = (rule: Rule, { accessory, event, channel, data }: Happening) =>
  rule.active === 1 &&
  (!rule.vindex || rule.vindex === accessory.vehicle.vindex) &&
  (!rule.model || rule.model === accessory.model.model) &&
  (!rule.event_id || rule.event_id === event) &&
  (!rule.channel || rule.channel === channel) &&
  holds(rule.cond_expr, data) === true;

/** Does what the rule says. `heard` takes what an accessory then reports. */
export function execute(
  fleet: Fleet,
  accessories: readonly Accessory[],
  rule: Rule,
  cause: Happening,
  heard: (happenings: Happening[]) => void,
): Run {
  const { accessory, data, at } = cause;
  const { vehicle, simulated } = accessory;
  const given = readLines(rule.params);
  const ended = (outcome: Outcome, detail: string): Run => ({ rule, cause, outcome, detail });
  // Reports the first gap in the order of NEEDED, and an empty value counts as missing. An action
  // that NEEDED does not list has nothing to miss.
  const missing = NEEDED[rule.action]?.find((name) => !given[name]);
  if (missing) return ended('FAILED', `The parameter "${missing}" is missing.`);
  const { to = '', text = '', command = '', value = '' } = given;
  // Fills {tag} from the vehicle and other names from the happening's data, so {level} may become
  // 24.9. A name that the data lacks stays in the text with its braces.
  const filled = text.replace(/\{(\w+)\}/g, (all, name) => String(name === 'tag' ? vehicle.tag : (data[name] ?? all)));

  if (rule.action === 'SMS') return ended('EXECUTED', `SMS to ${to}: ${filled}`);
  if (rule.action === 'EMAIL') return ended('EXECUTED', `E-mail to ${to}: ${given.subject}`);
  if (rule.action === 'DEVICE_COMMAND') {
    const order = `${command} ${value}`.trim();
    return simulated
      ? ended('DRY_RUN', `${order} would go to the tracker of ${vehicle.tag}`)
      : ended('EXECUTED', `${order} sent to the tracker of ${vehicle.tag}`);
  }
  // LOG ends here, as does any action not named above, with the data put into words.
  if (rule.action !== 'IOT_ACTION') return ended('EXECUTED', inWords(data));

  // The target may be named by device id or by key, and may sit on another vehicle than the cause.
  const target = accessories.find(({ deviceid, key }) => [deviceid, key].includes(given.deviceId ?? ''));
  if (!target) return ended('FAILED', `There is no accessory "${given.deviceId}".`);
  const action = target.model.actions.find(({ id, unsendable }) => id === given.action && !unsendable);
  if (!action) return ended('FAILED', `${target.model.model} has no command "${given.action}".`);
  // Parameters for the accessory carry the prefix p_, which keeps them apart from the rule's own
  // action and deviceId. The line p_output=2 becomes output with the value 2.
  const own = Object.entries(given).flatMap(([name, one]) => (name.startsWith('p_') ? [[name.slice(2), one]] : []));
  const values = checked(action.params, Object.fromEntries(own));
  // A text from checked() is the reason for a refusal, anything else is the set of values to use.
  if (typeof values === 'string') return ended('FAILED', values);
  const what = `${action.label} on ${target.label || target.model.model} of ${target.vehicle.tag}`;
  // Must come before carryOut, so that a simulated cause never changes a real accessory. It also
  // precedes the connection check, so such a run is DRY_RUN even if the target is offline.
  if (simulated && !target.simulated) return ended('DRY_RUN', what);
  if (!target.simulated && !isConnected(target.vehicle, at))
    return ended('FAILED', `${target.vehicle.tag} is offline.`);
  // Hands on the command and whatever the target reports because of it before this run is
  // returned.
  heard(carryOut(fleet, target, action, values, at));
  return ended('EXECUTED', what);
}
