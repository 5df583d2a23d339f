import { ask, askOnce } from '@/core/server/ask';
import { askForm, splitList } from '@/core/server/form_calls';
import { flag, integer, number, record, rows, text, type Row } from '@/core/server/read';
import { accepted, Refused } from '@/core/server/replies';

export interface SecurityRuleForm {
  /** 0 for a rule that is not stored yet. */
  id: number;
  rule_name: string;
  /** 0 no restriction, 1 geozones, 2 waypoints. */
  geo_type: number;
  /** Ids of the geozones or waypoints. */
  geo_id: readonly string[];
  /** Around the waypoints, in km. */
  geo_distance: number;
  /** 1 inside, 2 outside, 3 anywhere, 4 when entering, 5 when leaving. */
  geo_direction: number;
  /** From Sunday to Saturday. */
  days: readonly boolean[];
  /** "HH:MM". */
  valid_time1: string;
  valid_time2: string;
  /** In km/h; -1 is the system's own limit, 2 any movement. */
  max_speed: number;
  /** In percent of the limit. */
  speeding_tolerance: number;
  /** 1 the whole fleet, 2 groups, 3 vehicles. */
  target_type: number;
  /** Ids of the groups or vehicles. */
  target_list: readonly string[];
  active: boolean;
  /** 0 an alert, 1 an alert that also immobilises the vehicle. */
  action: number;
  dosms: boolean;
  sms1: string;
  sms2: string;
  sms3: string;
  /** Ids of mailing lists. */
  maillist: readonly string[];
}

/** A stored rule; the editor can open it as it is. */
export interface SecurityRule extends SecurityRuleForm {
  /** What the server calls the rule's geozones or waypoints. */
  geo_name: string;
  /** The days' names, joined by ",". */
  valid_days_name: string;
}

/** As the kit's sheets take them; `value` is the id. */
export interface RuleOption {
  value: string;
  label: string;
  /** The group that it is in. */
  sub?: string;
}

const FORM = 'SecurityRules';
const ENTERING = 4;

export async function listSecurityRules(query = ''): Promise<SecurityRule[]> {
  const page = { start: 0, limit: 500, sort: 'rule_name', dir: 'ASC' };
  return rows(await askForm(FORM, { task: 'list', ...page, query })).map(readRule);
}

const readRule = (row: Row): SecurityRule => ({
  id: integer(row.id),
  rule_name: text(row.rule_name),
  geo_type: integer(row.geo_type),
  geo_id: readIds(text(row.geo_id)),
  geo_name: text(row.geo_name),
  geo_distance: number(row.geo_distance),
  geo_direction: integer(row.geo_direction),
  days: daysToArray(text(row.valid_days)),
  valid_days_name: text(row.valid_days_name),
  valid_time1: text(row.valid_time1).slice(0, 5) || '00:00',
  valid_time2: text(row.valid_time2).slice(0, 5) || '23:59',
  max_speed: number(row.max_speed, -1),
  speeding_tolerance: number(row.speeding_tolerance),
  target_type: integer(row.target_type),
  target_list: readIds(text(row.target_list)),
  active: flag(row.active),
  action: integer(row.action),
  dosms: flag(row.dosms),
  sms1: text(row.sms1),
  sms2: text(row.sms2),
  sms3: text(row.sms3),
  maillist: readIds(text(row.maillist)),
});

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
export async function saveSecurityRule(form: SecurityRuleForm): Promise<void> {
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
  // The server always says what became of a rule.
  if (!reply) throw new Refused('');
  accepted(reply);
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
  rows(reply).map(({ id, name, group }) => ({ value: text(id), label: text(name), sub: text(group) || undefined }));

/** In the order of their characters: "10" before "9". */
const inOrder = (ids: readonly string[]) => [...ids].sort();

/** Of a text in which they are joined by ",". */
export const readIds = (joined?: string) => inOrder(splitList(joined));

/** Every day where the text does not tell all seven. */
export const daysToArray = (days = '') => Array.from({ length: 7 }, (_, day) => days.length < 7 || days[day] === '1');
