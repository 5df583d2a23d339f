/*
 * Lets an account keep safety rules tied to zones or waypoints, and feeds the pickers of the form
 * that edits them. New and update build a complete rule from the form; listing turns the kept rule
 * into a row by adding the names of its places and days. All handlers work on the same list of
 * rules per fleet, and those that change it pass through the managing wrapper, update and delete
 * after finding the rule by its id.
 */
import { refused, type Answers, type Context } from '../../context';
import type { Group } from '../../world/fleet_types';
import { rulesOf, type SafetyRule } from '../../world/safety_rules';
import { waypointsOf } from '../../world/waypoints';
import type { Fleet } from '../../world/world';
import { zonesOf } from '../../world/zones';
import { DONE, managing } from '../messaging/records';

const FORM = 'frm/SecurityRules';
const DAYS = ['su', 'mo', 'tu', 'we', 'th', 'fr', 'sa'];
const DAY_NAMES = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

/**
 * Swaps the group id of an item for the group's name, or an empty text where no such group exists.
 */
const named = (groups: readonly Group[], items: readonly { id: number; name: string; group: number }[]) =>
  items.map(({ id, name, group }) => ({ id, name, group: groups.find((one) => one.id === group)?.name ?? '' }));

function placesOf(fleet: Fleet, geoType: number) {
  const { zones, groups } = zonesOf(fleet);
  const waypoints = waypointsOf(fleet);
  // Type 1 means zones and 2 waypoints; another number, or NaN from a missing parameter, gives no
  // places.
  return geoType === 1 ? named(groups, zones) : geoType === 2 ? named(waypoints.groups, waypoints.points) : [];
}

function rowOf(fleet: Fleet, rule: SafetyRule) {
  // Split before comparing, so that id 1 is not found inside "12".
  const ids = rule.geo_id.split(',');
  const places = placesOf(fleet, rule.geo_type).filter(({ id }) => ids.includes(String(id)));
  // valid_days holds one character a day, Sunday first: "0111110" yields ",Mon,Tue,Wed,Thu,Fri"
  // below.
  const days = DAY_NAMES.filter((_, day) => rule.valid_days[day] === '1');
  const names = { geo_name: places.map(({ name }) => name).join(', '), valid_days_name: `,${days.join()}` };
  return { ...rule, ...names };
}

function store({ params, fleet, world }: Context, old?: SafetyRule) {
  const name = params.rule_name?.trim();
  if (!name) return refused('_EMPTY_NAME_');
  const rules = rulesOf(fleet);
  // Names are unique whatever their case. The rule being updated is skipped, or it could not keep
  // its own name.
  if (rules.some((rule) => rule !== old && rule.rule_name.toLowerCase() === name.toLowerCase()))
    return refused('_REC_EXISTS_');
  // A missing or unreadable number is stored as 0.
  const figure = (key: keyof SafetyRule) => Number(params[key]) || 0;
  const words = (key: keyof SafetyRule) => params[key] ?? '';
  const rule: SafetyRule = {
    id: old?.id ?? world.nextId(),
    rule_name: name,
    geo_type: figure('geo_type'),
    geo_id: words('geo_id'),
    geo_distance: figure('geo_distance'),
    geo_direction: figure('geo_direction'),
    valid_days: DAYS.map((day) => (params[day] === '1' ? '1' : '0')).join(''),
    valid_time1: `${words('valid_time1')}:00`,
    valid_time2: `${words('valid_time2')}:00`,
    max_speed: figure('max_speed'),
    speeding_tolerance: figure('speeding_tolerance'),
    target_type: figure('target_type'),
    target_list: words('target_list'),
    active: figure('active'),
    action: figure('action'),
    dosms: figure('dosms'),
    sms1: words('sms1'),
    sms2: words('sms2'),
    sms3: words('sms3'),
    maillist: words('maillist'),
  };
  // Written into the existing object, which keeps its place in the list and its id. Every field
  // comes from the form, so one that is not sent is emptied, not kept.
  if (old) Object.assign(old, rule);
  else rules.push(rule);
  return DONE;
}

/**
 * Finds the rule by the id sent and hands it to the work as second argument, which is where store
 * expects the old rule.
 */
const onKnown = (work: (context: Context, rule: SafetyRule) => unknown) =>
  managing((context) => {
    const rule = rulesOf(context.fleet).find(({ id }) => id === Number(context.params.id));
    return rule ? work(context, rule) : refused('_NOT_FOUND_');
  });

export const securityRuleAnswers: Answers = {
  [`${FORM}/list`]: ({ fleet, params }) => {
    const wanted = (params.query ?? '').trim().toLowerCase();
    const found = rulesOf(fleet).filter((rule) => rule.rule_name.toLowerCase().includes(wanted));
    // The sort runs on the new array of rows, so the kept list stays in its own order.
    const rows = found.map((rule) => rowOf(fleet, rule)).sort((a, b) => a.rule_name.localeCompare(b.rule_name));
    return { success: true, rows };
  },
  [`${FORM}/new`]: managing((context) => store(context)),
  [`${FORM}/update`]: onKnown(store),
  [`${FORM}/delete`]: onKnown(({ fleet }, rule) => {
    rulesOf(fleet).splice(rulesOf(fleet).indexOf(rule), 1);
    return DONE;
  }),
  [`${FORM}/geoid`]: ({ fleet, params }) => ({ success: true, rows: placesOf(fleet, Number(params.geotype)) }),
  [`${FORM}/groups`]: ({ fleet }) => ({ success: true, rows: fleet.groups }),
  // Vehicles have no id or name field, so vindex and tag stand in before the group name is looked
  // up.
  [`${FORM}/veh`]: ({ fleet, vehicles }) => {
    const items = vehicles.map(({ vindex, tag, group }) => ({ id: vindex, name: tag, group }));
    return { success: true, rows: named(fleet.groups, items) };
  },
};
