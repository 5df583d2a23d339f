import { ask, askOnce } from '@/core/server/ask';
import { askForm, splitList } from '@/core/server/form_calls';
import { fields, flag, givenText, integer, number, record, rows, text } from '@/core/server/read';
import { carriedOut } from '@/core/server/replies';
import type { Known } from '@/core/state/effects';

/** Seven flags whose first ones were off: a server that takes them for a number drops those. */
const AS_NUMBER = /^(0|1[01]{0,5})$/;

/** A stored rule; the editor can open it as it is. */
export type SecurityRule = ReturnType<typeof readRule>;
const readRule = fields({
  /** 0 for a rule that is not stored yet. */
  id: integer,
  rule_name: text,
  /** 0 no restriction, 1 geozones, 2 waypoints. */
  geo_type: integer,
  /** Ids of the geozones or waypoints. */
  geo_id: readIdList,
  /** What the server calls them. */
  geo_name: text,
  /** Around the waypoints, in km. */
  geo_distance: number,
  /** 1 inside, 2 outside, 3 anywhere, 4 when entering, 5 when leaving. */
  geo_direction: integer,
  /** From Sunday to Saturday. */
  days: (value): readonly boolean[] => daysToArray(text(value).replace(AS_NUMBER, (days) => days.padStart(7, '0'))),
  /** The days' names, joined by ",". */
  valid_days_name: text,
  /** "HH:MM". */
  valid_time1: (value) => text(value).slice(0, 5) || '00:00',
  valid_time2: (value) => text(value).slice(0, 5) || '23:59',
  /** In km/h; -1 is the system's own limit, 2 any movement. */
  max_speed: (value) => number(value, -1),
  /** In percent of the limit. */
  speeding_tolerance: number,
  /** 1 the whole fleet, 2 groups, 3 vehicles. */
  target_type: integer,
  /** Ids of the groups or vehicles. */
  target_list: readIdList,
  active: flag,
  /** 0 an alert, 1 an alert that also immobilises the vehicle. */
  action: integer,
  dosms: flag,
  sms1: text,
  sms2: text,
  sms3: text,
  /** Ids of mailing lists. */
  maillist: readIdList,
});

export type SecurityRuleForm = Omit<SecurityRule, 'geo_name' | 'valid_days_name'>;

/** As the kit's sheets take them; `value` is the id. */
export interface RuleOption {
  value: string;
  name: string;
  /** The group that it is in. */
  sub?: string;
}

const FORM = 'SecurityRules';
const ENTERING = 4;

export async function listSecurityRules(query = ''): Promise<SecurityRule[]> {
  const page = { start: 0, limit: 500, sort: 'rule_name', dir: 'ASC' };
  const found = rows(await askForm(FORM, { task: 'list', ...page, query }));
  return found.map((row) => readRule({ ...row, days: row.valid_days }));
}

/** A rule as the server keeps it, without what the rest of it leaves no meaning to. */
export function storedRule<Rule extends SecurityRuleForm>(rule: Rule): Rule {
  const { geo_type, geo_direction, target_type } = rule;
  // A trigger at the border has no speed.
  const isCrossing = geo_direction >= ENTERING;
  return {
    ...rule,
    geo_id: geo_type > 0 ? inOrder(rule.geo_id) : [],
    geo_distance: geo_type === 2 ? rule.geo_distance : 0,
    max_speed: isCrossing ? 0 : rule.max_speed,
    speeding_tolerance: isCrossing ? 0 : rule.speeding_tolerance,
    target_list: target_type === 1 ? [] : inOrder(rule.target_list),
    maillist: inOrder(rule.maillist),
  };
}

/** A name that is taken is refused with "_REC_EXISTS_". */
export async function saveSecurityRule(form: SecurityRuleForm, _: Known): Promise<void> {
  const isNew = form.id <= 0;
  const rule = storedRule(form);
  const [su, mo, tu, we, th, fr, sa] = rule.days.map(Number);
  const send = isNew ? askOnce : ask;
  const reply = await send({
    frm: FORM,
    task: isNew ? 'new' : 'update',
    id: rule.id,
    rule_name: rule.rule_name,
    geo_type: rule.geo_type,
    geo_id: rule.geo_id.join(','),
    geo_distance: rule.geo_distance,
    geo_direction: rule.geo_direction,
    su,
    mo,
    tu,
    we,
    th,
    fr,
    sa,
    valid_time1: rule.valid_time1.slice(0, 5),
    valid_time2: rule.valid_time2.slice(0, 5),
    max_speed: rule.max_speed,
    speeding_tolerance: rule.speeding_tolerance,
    target_type: rule.target_type,
    target_list: rule.target_list.join(','),
    active: Number(rule.active),
    action: rule.action,
    dosms: Number(rule.dosms),
    sms1: rule.sms1,
    sms2: rule.sms2,
    sms3: rule.sms3,
    maillist: rule.maillist.join(','),
  });
  // A bare "false" or "null" doesn't say what became of the rule either.
  carriedOut(reply || '');
}

export async function deleteSecurityRule(id: number): Promise<void> {
  await askForm(FORM, { task: 'delete', id });
}

/** Geozones for 1, waypoints for 2. */
export async function loadGeoElements(geotype: number): Promise<RuleOption[]> {
  return geotype > 0 ? readOptions(await askForm(FORM, { task: 'geoid', geotype })) : [];
}

export const loadRuleGroups = async () => readOptions(await askForm(FORM, { task: 'groups' }));

export const loadRuleVehicles = async () => readOptions(await askForm(FORM, { task: 'veh' }));

export async function loadMailLists(): Promise<RuleOption[]> {
  const reply = await askForm('MailList', { task: 'list', full: 0 });
  return readOptions(record(reply).maillist ?? reply);
}

const readOptions = (reply: unknown): RuleOption[] =>
  rows(reply).map(({ id, name, group }) => ({ value: text(id), name: text(name), sub: givenText(group) }));

/** In the order of their characters: "10" before "9". */
const inOrder = (ids: readonly string[]) => [...ids].sort();

/** Of a text in which they are joined by ",". */
export const readIds = (joined?: string) => inOrder(splitList(joined));

function readIdList(value: unknown): readonly string[] {
  return readIds(text(value));
}

/** Every day where the text does not tell all seven. */
export const daysToArray = (days = '') => Array.from({ length: 7 }, (_, day) => days.length < 7 || days[day] === '1');
