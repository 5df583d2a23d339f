import type { Translate } from '@/core/i18n';
import { splitList } from '@/core/server/form_calls';
import { affected, type Effect } from '@/core/state/effects';
import { listSecurityRules } from '@/fleet_config/api/security_rules';
import { listSubUsers } from '@/fleet_config/api/sub_users';
import { listMailReports } from '@/reports/api/mail_reports';

const SOME_GROUPS = 2;

/** Who and what is limited to some groups, with this one among them. */
export async function holdersOf(group: number, t: Translate): Promise<Effect[]> {
  const holds = (ids: readonly string[]) => ids.includes(String(group));
  const [people, rules, reports] = await Promise.all([
    affected(listSubUsers()),
    affected(listSecurityRules()),
    affected(listMailReports()),
  ]);
  return [
    {
      says: t('Sub-users'),
      names: people.filter(({ kept }) => holds(splitList(kept.vgroups))).map(({ fullname, user }) => fullname || user),
    },
    {
      says: t('Security rules'),
      names: rules
        .filter(({ target_type, target_list }) => target_type === SOME_GROUPS && holds(target_list))
        .map(({ rule_name }) => rule_name),
    },
    {
      says: t('Scheduled reports'),
      names: reports
        .filter(({ group_list }) => holds(splitList(group_list)))
        .map(({ name, descript }) => name || descript),
    },
  ];
}
