import type { TextKey, Translate } from '@/core/i18n';
import { numberText, readNumber, type NumberLimits } from '@/kit';
import { lackOfPhones, PHONES, phonesOf } from '@/reports/shared/alert_phones';

import type { SecurityRuleForm } from '../api/security_rules';
import { isAtBorder, placesLabel } from './rule_choices';

interface Numbers {
  geo_distance: string;
  speeding_tolerance: string;
}

/** A rule as its form holds it: the numbers are as they were typed. */
export interface RuleDraft extends Omit<SecurityRuleForm, keyof Numbers>, Numbers {}

const NEW: SecurityRuleForm = {
  id: 0,
  rule_name: '',
  geo_type: 0,
  geo_id: [],
  geo_distance: 1,
  geo_direction: 4,
  days: Array.from({ length: 7 }, () => true),
  valid_time1: '00:00',
  valid_time2: '23:59',
  max_speed: -1,
  speeding_tolerance: 0,
  target_type: 1,
  target_list: [],
  active: true,
  action: 0,
  dosms: false,
  sms1: '',
  sms2: '',
  sms3: '',
  maillist: [],
};

export const PERIMETER: NumberLimits = { min: 0.01, required: true };
export const TOLERANCE: NumberLimits = { min: 0, max: 50, whole: true };

export const draftOf = (rule: SecurityRuleForm = NEW): RuleDraft => ({
  ...rule,
  geo_direction: rule.geo_direction || NEW.geo_direction,
  target_type: rule.target_type || NEW.target_type,
  // The server keeps 0 where there is nothing to say. Were the field to show then, 0 would be a limit or a distance.
  max_speed: isAtBorder(rule) && !rule.max_speed ? NEW.max_speed : rule.max_speed,
  geo_distance: numberText(rule.geo_distance || NEW.geo_distance),
  speeding_tolerance: numberText(rule.speeding_tolerance),
});

export const ruleOf = (draft: RuleDraft): SecurityRuleForm => ({
  ...draft,
  ...phonesOf(draft),
  geo_distance: readNumber(draft.geo_distance, PERIMETER).value ?? 0,
  speeding_tolerance: readNumber(draft.speeding_tolerance, TOLERANCE).value ?? 0,
});

export const usesPerimeter = ({ geo_type }: RuleDraft) => geo_type === 2;
export const usesSpeed = (draft: RuleDraft) => !isAtBorder(draft);

/** Why it cannot be saved yet, in the user's language. `was` is the stored rule. */
export function lackOf(draft: RuleDraft, t: Translate, was?: SecurityRuleForm): string | undefined {
  const malformed = (...words: string[]) => `${t('Malformed form')}\n${words.map((word) => t(word)).join(' ')}`;
  if (!draft.rule_name.trim()) return `${t('Rule Name')} ?`;
  if (!draft.geo_type && isAtBorder(draft))
    return malformed('Type of Geofence', 'and', 'Trigger Alert', 'are incompatibles');
  if (draft.geo_type && !draft.geo_id.length) return `${t(placesLabel(draft))} ?`;
  if (draft.target_type !== 1 && !draft.target_list.length)
    return malformed('Groups and vehicles', 'are not specified');

  const perimeter = usesPerimeter(draft) && readNumber(draft.geo_distance, PERIMETER).error;
  if (perimeter) return malformed('WayPoint perimeter', '(Km):', perimeter);
  const tolerance = usesSpeed(draft) && readNumber(draft.speeding_tolerance, TOLERANCE).error;
  return tolerance ? malformed('Tolerance', '(%):', tolerance) : lackOfActive(draft, t, was);
}

/** Why a rule that is on would never fire, or its SMS reach nobody; in the user's language. */
export function lackOfActive(
  rule: Omit<SecurityRuleForm, keyof Numbers>,
  t: Translate,
  was: SecurityRuleForm | undefined,
): string | undefined {
  const isReached = PHONES.some((phone) => rule[phone].trim());
  const lacks = {
    Weekdays: !rule.days.some(Boolean) && 'This field is required',
    'Mobile phone': rule.dosms && (isReached ? lackOfPhones(rule, was) : 'This field is required'),
  } satisfies Partial<Record<TextKey, TextKey | false | undefined>>;
  const [field, lack] = Object.entries(lacks).find(([, why]) => why) ?? [];
  return rule.active && lack ? `${t('Malformed form')}\n${t(field)}: ${t(lack)}` : undefined;
}
