/*
 * Supplies the automation rules that an account of the demonstration begins with. They are written
 * down in short form, in one list for everybody and one for the main account, and are completed
 * when asked for.
 */
import type { Rule } from './rules';

/**
 * A label and an action are the least that a rule needs here; firstRules fills in the rest.
 */
type Written = Partial<Rule> & Pick<Rule, 'label' | 'action'>;

/** Rules that every account starts with. */
const USUAL: readonly Written[] = [
  {
    label: 'Low fuel',
    event_id: 'low_level',
    action: 'SMS',
    min_interval: 3600,
    params: 'to=+237671000100\ntext={tag} has {level} % of its fuel left',
  },
  {
    label: 'Cool box too warm',
    model: 'N3 Cold',
    event_id: 'too_warm',
    cond_expr: 'temperature > 8',
    action: 'EMAIL',
    min_interval: 1800,
    params: 'to=cold.chain@example.com\nsubject=Too warm\ntext={tag}: {temperature} °C',
  },
  // Nobody has noticed yet that it lacks a recipient.
  { label: 'Refills for the office', event_id: 'refill', action: 'EMAIL', params: 'subject=Refill\ntext={tag}' },
];

/** What the main demonstration has beside them. */
const CAST: readonly Written[] = [
  { label: 'Who drives the camera taxi', vindex: 101, event_id: 'driver_in', action: 'LOG' },
  {
    label: 'Beacon on when the cool box is warm',
    vindex: 106,
    event_id: 'too_warm',
    action: 'IOT_ACTION',
    params: 'action=set_output\ndeviceId=106.box\np_output=1\np_state=ON',
    min_interval: 60,
  },
  {
    label: 'Stop the engine for a stranger',
    vindex: 101,
    event_id: 'unknown_badge',
    action: 'DEVICE_COMMAND',
    params: 'command=ENGINE\nvalue=OFF',
    active: 0,
  },
];

/**
 * Numbers follow the position, so the usual rules are 1 to 3 everywhere and the main ones 4 to 6;
 * an entry put in between moves those after it. The rule is spread last to win over the defaults,
 * which is how the engine stop keeps its active 0.
 */
export const firstRules = (main: boolean): Rule[] =>
  [...USUAL, ...(main ? CAST : [])].map((rule, index) => ({
    id: index + 1,
    vindex: 0,
    model: '',
    event_id: '',
    channel: '',
    cond_expr: '',
    params: '',
    min_interval: 0,
    active: 1,
    ...rule,
  }));
