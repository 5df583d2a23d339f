import { useT, type Translate } from '@/core/i18n';
import { Refused } from '@/core/server/replies';
import type { Known } from '@/core/state/effects';
import { changeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { Empty, ListPage, TONES, useRecords } from '@/kit';
import { screenFav } from '@/kit/menu/favourites';

import { deleteSecurityRule, listSecurityRules, saveSecurityRule, type SecurityRule } from '../api/security_rules';
import { RULE_ACCENT } from '../kit';
import { RuleCard } from './rule_card';
import { lackOfActive } from './rule_draft';
import { RuleEditor } from './rule_editor';
import { useAgreeToStop } from './stopping';
import { useLostPlaces } from './lost_places';

const FAVOURITE = screenFav('SecurityRules', { label: 'Security rules', glyph: 'problems_alert', color: RULE_ACCENT });

export function SecurityRulesScreen() {
  const t = useT();
  const { loaded, editing, add, presses } = useRecords({
    title: t('Error'),
    question: t('Delete'),
    list: () => listSecurityRules(),
    remove: deleteSecurityRule,
    called: ({ rule_name }) => rule_name,
    failure: { refused: 'Could not delete' },
  });
  const { write, running } = useWrite({ parallel: true });
  const agreeToStop = useAgreeToStop();
  const rules = loaded.data ?? [];
  const hasLostPlace = useLostPlaces(rules);

  const turn = (rule: SecurityRule) =>
    write(
      (agree) =>
        turned(
          rule,
          (switched, theirs) => agreeToStop(switched, { was: rule, theirs, onDecline: loaded.reloadQuietly }, agree),
          t,
        ),
      {
        key: String(rule.id),
        about: rule.rule_name,
        // Without an answer nobody knows whether the rule is on.
        ended: loaded.reloadQuietly,
        done: (stored) => loaded.change((all) => all.map((one) => (one.id === stored.id ? stored : one))),
      },
    );

  return (
    <ListPage
      favourite={FAVOURITE}
      title={t('Security rules')}
      figures={[
        { label: 'Security Rules', value: rules.length },
        { label: 'Active', value: rules.filter(({ active }) => active).length, color: TONES.green },
        { label: 'Notifications', value: rules.filter(notifies).length, color: RULE_ACCENT },
      ]}
      of={loaded}
      placeholder={t('Search...')}
      searched={({ rule_name, geo_name }) => [rule_name, geo_name]}
      renderCard={(rule) => {
        const turning = running.includes(String(rule.id));
        // Opened as it is still listed, it would show the opposite of what it becomes.
        const opens = turning ? undefined : presses(rule);
        return (
          <RuleCard
            rule={rule}
            {...opens}
            hasLostPlace={hasLostPlace(rule)}
            turning={turning}
            onTurn={() => turn(rule)}
          />
        );
      }}
      empty={<Empty title={t('No records')} subtitle={t('Alerts, overspeed, geozones, idling')} />}
      onAdd={add}
    >
      {editing && <RuleEditor editing={editing} />}
    </ListPage>
  );
}

/** Switches a rule on or off, and gives it as it is now. */
function turned(
  rule: SecurityRule,
  agreeTo: (switched: SecurityRule, theirs: SecurityRule) => Promise<Known>,
  t: Translate,
) {
  return changeRecord<SecurityRule>({
    of: rule.id,
    was: rule,
    edited: { ...rule, active: !rule.active },
    read: async () => (await listSecurityRules()).find(({ id }) => id === rule.id),
    async send(switched, _, theirs) {
      const lack = lackOfActive(switched, t, switched);
      if (lack) throw new Refused(lack);
      await saveSecurityRule(switched, await agreeTo(switched, { ...rule, ...theirs }));
    },
  });
}

const notifies = ({ dosms, maillist }: SecurityRule) => dosms || maillist.length > 0;
