import { use } from 'react';

import { useT, type Translate } from '@/core/i18n';
import { agreeToEffects, type Known } from '@/core/state/effects';
import { isSame } from '@/core/state/likeness';
import type { Agree } from '@/core/state/write';
import { FleetContext, type useVehicles } from '@/fleet/shared/vehicle_provider';
import { parseTagCamera } from '@/fleet/shared/vehicle_tag';
import { nameOf } from '@/kit';

import { storedRule, type SecurityRuleForm } from '../api/security_rules';
import { isAtBorder, speedLabel, TRIGGERS, WEEKDAYS } from './rule_choices';
import { draftOf, ruleOf } from './rule_draft';

const STOPS = 1;
const WHOLE_FLEET = 1;

type Fleet = ReturnType<typeof useVehicles>;

/** How a rule was when the user began, and what colleagues have made of it since. */
interface Versions {
  was: SecurityRuleForm;
  theirs: SecurityRuleForm | undefined;
  /** Shows the list as it is by now: after a no to what a colleague has changed the user looks at it. */
  onDecline: () => void;
}

/**
 * Asks before a rule is stored that will stop other vehicles than it does, or at other times. Where a colleague has changed
 * it too, that may be what neither of them thought of.
 */
export function useAgreeToStop() {
  const t = useT();
  const store = use(FleetContext);
  return (rule: SecurityRuleForm, { was, theirs = was, onDecline }: Versions, agree: Agree): Promise<Known> => {
    const stops = rule.active && rule.action === STOPS && !isWithin(rule, theirs);
    const isNews = !isSame(effectOf(theirs), effectOf(was));
    return agreeToEffects(
      agree,
      {
        title: t(isNews ? 'This has been changed meanwhile' : 'Activate the rule'),
        text: inShort(rule, t),
        accept: t('Activate'),
        // The text counts the places; the answer is about these very ones.
        of: effectOf(rule),
        onDecline: isNews ? onDecline : undefined,
      },
      [
        {
          says: t('Immobilized as soon as they break this rule'),
          names: stops ? targetsOf(rule, store?.getState(), t) : [],
        },
      ],
    );
  };
}

const asStored = (rule: SecurityRuleForm) => storedRule(ruleOf(draftOf(rule)));

/** Whether a rule does the same as another one, on no other day and to no other vehicle. */
function isWithin(rule: SecurityRuleForm, other: SecurityRuleForm) {
  const { days, target_type, target_list } = asStored(other);
  const own = asStored(rule);
  const isForSome = own.target_type === target_type && own.target_list.every((id) => target_list.includes(id));
  return (
    (target_type === WHOLE_FLEET || isForSome) &&
    own.days.every((on, day) => !on || days[day]) &&
    isSame(effectOf({ ...own, days, target_type, target_list }), effectOf(other))
  );
}

/** Of a rule, all but its name and who is told. */
function effectOf(rule: SecurityRuleForm) {
  const { geo_type, geo_id, geo_distance, geo_direction, ...more } = asStored(rule);
  const { days, valid_time1, valid_time2, max_speed, speeding_tolerance, target_type, target_list } = more;
  const where = [geo_type, geo_id, geo_distance, geo_direction];
  const when = [days, valid_time1, valid_time2, max_speed, speeding_tolerance];
  return [where, when, target_type, target_list, more.active, more.action];
}

/** Whom it is for: the whole fleet, groups, or vehicles. */
function targetsOf({ target_type, target_list }: SecurityRuleForm, fleet: Fleet | undefined, t: Translate) {
  const counted = (name: string, count?: number) => (count ? `${name} (${count})` : name);
  if (target_type !== 2 && target_type !== 3) return [counted(t('All vehicles'), fleet?.vehicleCount.total)];
  return target_list.map(Number).map((id) => {
    if (target_type === 3) return nameOf({ id, name: parseTagCamera(fleet?.getVehicle(id)?.tag).label });
    const group = fleet?.groups.find(({ i }) => i === id);
    return counted(nameOf({ id, name: group?.n ?? '' }), group?.total);
  });
}

/** Where and when it holds. */
function inShort(rule: SecurityRuleForm, t: Translate) {
  const { geo_id, geo_direction, days, valid_time1, valid_time2 } = rule;
  const trigger = t(TRIGGERS.find(({ value }) => value === geo_direction)?.label);
  const names = WEEKDAYS.filter((_, day) => days[day]).map((day) => t(day));
  return [
    rule.rule_name,
    geo_id.length ? `${trigger} (${geo_id.length})` : trigger,
    !isAtBorder(rule) && `${t('Max Speed')}: ${speedLabel(rule.max_speed, t)}`,
    `${names.join(' ')} · ${valid_time1}-${valid_time2}`,
  ]
    .filter(Boolean)
    .join('\n');
}
