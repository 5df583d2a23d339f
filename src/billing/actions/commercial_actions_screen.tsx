import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { cutAt } from '@/core/state/pages';
import { Empty, Fact, fmtDay, ListPage, Panel, Pill, Text, useTones } from '@/kit';

import { listQuickActions, MOST_ACTIONS, type CommercialAction } from '../api/products';
import { ChooseCustomer } from '../shared/choose_customer';
import { useShownCustomer } from '../shared/shown_customer';
import { useBillingLoad } from '../shared/use_billing';
import { ageColor, ageLabel, kindColor } from './rules';

/** What was done to get a customer's invoices paid: reminders, visits, collections. */
export function CommercialActionsScreen({ route }: ScreenProps<'CommercialActions'>) {
  const t = useT();
  const { id, label } = useShownCustomer(route.params);
  const actions = useBillingLoad(['invoice', 'payment', 'customer'], id || null, () => listQuickActions(id));
  if (!id) return <ChooseCustomer title={t('Commercial actions')} />;
  return (
    <ListPage
      title={t('Commercial actions')}
      subtitle={actions.data ? (shown, more) => `${label} · ${shown}${more}` : label}
      of={cutAt(actions, MOST_ACTIONS)}
      placeholder={t('Search action, type, agent...')}
      about={id}
      searched={({ action, typename, employee }) => [action, typename, employee]}
      renderCard={(action) => <ActionCard taken={action} />}
      empty={<Empty glyph="calendar" title={t('No commercial action yet.')} />}
    />
  );
}

function ActionCard({ taken }: { taken: CommercialAction }) {
  const t = useT();
  const { ink } = useTones();
  const { typename, action, date, elapsdays, employee, obs_count } = taken;
  return (
    <Panel style={styles.card}>
      <View style={styles.head}>
        <View style={styles.kind}>{typename ? <Pill title={typename} color={kindColor(typename)} /> : null}</View>
        <Text variant="caption" weight="bold" color={ink(ageColor(elapsdays))}>
          {ageLabel(elapsdays, t)}
        </Text>
      </View>
      <Text variant="small">{action || '—'}</Text>
      <View style={styles.facts}>
        <Fact glyph="calendar" text={fmtDay(date)} label="Date" />
        {employee ? <Fact glyph="user" text={employee} label="Agent" /> : null}
        {obs_count > 0 && <Fact glyph="chat" text={obs_count} label="Observations" />}
      </View>
    </Panel>
  );
}

const styles = StyleSheet.create({
  card: { padding: 12, gap: 8 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  kind: { flex: 1, minWidth: 0 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 14, rowGap: 4 },
});
