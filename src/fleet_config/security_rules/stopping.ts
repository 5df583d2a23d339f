import type { TextKey, Translate } from '@/core/i18n';
import { isSame } from '@/core/state/likeness';
import type { Agree } from '@/core/state/write';

import { storedRule, type SecurityRuleForm } from '../api/security_rules';
import { ACTIONS, isAtBorder, speedLabel, TARGETS, TRIGGERS, WEEKDAYS } from './rule_choices';
import { draftOf, ruleOf } from './rule_draft';

const STOPS = 1;

/** How a rule was when the user began, as he leaves it, and what colleagues have made of it since. */
interface Versions {
  was: SecurityRuleForm;
  mine: SecurityRuleForm;
  theirs: SecurityRuleForm | undefined;
  /** Shows the list as it is by now: after a no the user looks at it. */
  onDecline: () => void;
}

/**
 * Two people have changed when or for whom a rule holds, or what it does. Together that may stop vehicles that neither of
 * them thought of, so the user is asked first, with the rule as it will be.
 */
export async function agreeToStop(
  rule: SecurityRuleForm,
  { was, mine, theirs, onDecline }: Versions,
  agree: Agree,
  t: Translate,
) {
  if (!theirs || !rule.active || rule.action !== STOPS) return;
  const [before, own, others] = [was, mine, theirs].map(effectOf);
  if (isSame(own, before) || isSame(others, before) || isSame(others, own)) return;
  await agree({
    title: t('This has been changed meanwhile'),
    text: inShort(rule, t),
    accept: t('Save'),
    danger: true,
    // The text counts the vehicles and places; the answer is about these very ones.
    of: effectOf(rule),
    onDecline,
  });
}

/** Of a rule, all but its name and who is told. */
function effectOf(rule: SecurityRuleForm) {
  const { geo_type, geo_id, geo_distance, geo_direction, ...more } = storedRule(ruleOf(draftOf(rule)));
  const { days, valid_time1, valid_time2, max_speed, speeding_tolerance, target_type, target_list } = more;
  const where = [geo_type, geo_id, geo_distance, geo_direction];
  const when = [days, valid_time1, valid_time2, max_speed, speeding_tolerance];
  return [where, when, target_type, target_list, more.active, more.action];
}

function inShort(rule: SecurityRuleForm, t: Translate) {
  const { geo_id, geo_direction, days, valid_time1, valid_time2, target_type, target_list } = rule;
  const labelOf = (choices: readonly { value: number; label: TextKey }[], wanted: number) =>
    t(choices.find(({ value }) => value === wanted)?.label);
  const counted = (label: string, { length }: readonly string[]) => (length ? `${label} (${length})` : label);
  const names = WEEKDAYS.filter((_, day) => days[day]).map((day) => t(day));
  return [
    rule.rule_name,
    labelOf(ACTIONS, rule.action),
    counted(labelOf(TARGETS, target_type), target_list),
    counted(labelOf(TRIGGERS, geo_direction), geo_id),
    !isAtBorder(rule) && `${t('Max Speed')}: ${speedLabel(rule.max_speed, t)}`,
    `${names.join(' ')} · ${valid_time1}-${valid_time2}`,
  ]
    .filter(Boolean)
    .join('\n');
}
