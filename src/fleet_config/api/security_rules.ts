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
  /** Ids of the geozones or waypoints, joined by ",". */
  geo_id: string;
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
  /** Ids of the groups or vehicles, joined by ",". */
  target_list: string;
  active: boolean;
  /** 0 an alert, 1 an alert that also immobilises the vehicle. */
  action: number;
  dosms: boolean;
  sms1: string;
  sms2: string;
  sms3: string;
  /** Ids of mailing lists, joined by ",". */
  maillist: string;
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
  geo_id: text(row.geo_id),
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
  target_list: text(row.target_list),
  active: flag(row.active),
  action: integer(row.action),
  dosms: flag(row.dosms),
  sms1: text(row.sms1),
  sms2: text(row.sms2),
  sms3: text(row.sms3),
  maillist: text(row.maillist),
});

/** A name that is taken is refused with "_REC_EXISTS_". */
export async function saveSecurityRule(form: SecurityRuleForm): Promise<void> {
  const isNew = form.id <= 0;
  // A trigger at the border has no speed.
  const crossing = form.geo_direction >= ENTERING;
  const [su, mo, tu, we, th, fr, sa] = form.days.map(Number);
  const send = isNew ? askOnce : ask;
  const reply = await send({
    frm: FORM,
    task: isNew ? 'new' : 'update',
    id: form.id,
    rule_name: form.rule_name,
    geo_type: form.geo_type,
    geo_id: form.geo_type > 0 ? sortCsv(form.geo_id) : '',
    geo_distance: form.geo_type === 2 ? form.geo_distance : 0,
    geo_direction: form.geo_direction,
    ...{ su, mo, tu, we, th, fr, sa },
    valid_time1: form.valid_time1.slice(0, 5),
    valid_time2: form.valid_time2.slice(0, 5),
    max_speed: crossing ? 0 : form.max_speed,
    speeding_tolerance: crossing ? 0 : form.speeding_tolerance,
    target_type: form.target_type,
    target_list: form.target_type === 1 ? '' : sortCsv(form.target_list),
    active: Number(form.active),
    action: form.action,
    dosms: Number(form.dosms),
    sms1: form.sms1,
    sms2: form.sms2,
    sms3: form.sms3,
    maillist: sortCsv(form.maillist),
  });
  // The server always says what became of a rule.
  if (!reply) throw new Refused('');
  accepted(reply);
}

/** Gives the rule as it is now. */
export async function toggleSecurityRule(rule: SecurityRule): Promise<SecurityRule> {
  const switched = { ...rule, active: !rule.active };
  await saveSecurityRule(switched);
  return switched;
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

export const csvCount = (joined?: string) => splitList(joined).length;

/** In the order of their characters: "10" before "9". */
export const sortCsv = (joined?: string) => splitList(joined).sort().join(',');

/** Every day where the text does not tell all seven. */
export const daysToArray = (days = '') => Array.from({ length: 7 }, (_, day) => days.length < 7 || days[day] === '1');
