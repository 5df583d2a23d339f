import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { InnerText, Pill, Text, useTones } from '@/kit';

import { customerDisplayName, type BillingCustomer } from '../../api/customers';
import { MONEY } from '../../kit';
import { fmtCompact } from '../../shared/money';
import type { CustomerFigures } from './figures';

interface CashProps {
  /** Undefined while they are not known. */
  figures: CustomerFigures | undefined;
  currency: string;
  onCustomer: (customer: BillingCustomer) => void;
}

/** Who owes most. */
export function CashTab({ figures, currency, onCustomer }: CashProps) {
  const t = useT();
  const { ink } = useTones();
  const debtors = figures?.topDebtors;
  const largest = Math.max(1, debtors?.[0]?.balance ?? 0);
  return (
    <>
      <View style={styles.head}>
        <View style={styles.total}>
          <Text variant="caption" tone="quiet">
            {t('Total to collect')}
          </Text>
          <Text variant="headline" weight="heavy" color={ink(MONEY.owed)}>
            {fmtCompact(figures?.balance)}
            <InnerText variant="caption">{` ${currency}`}</InnerText>
          </Text>
        </View>
        <View>
          <Pill label={t('TOP 25')} color={MONEY.owed} filled />
        </View>
      </View>
      {debtors?.length === 0 && (
        <Text variant="caption" tone="quiet" style={styles.none}>
          {t('No debtor — well done!')}
        </Text>
      )}
      <ScrollView nestedScrollEnabled style={styles.list}>
        {debtors?.map((customer) => (
          <Debtor key={customer.id} customer={customer} largest={largest} onPress={() => onCustomer(customer)} />
        ))}
      </ScrollView>
    </>
  );
}

interface DebtorProps {
  customer: BillingCustomer;
  /** The debt that fills the bar. */
  largest: number;
  onPress: () => void;
}

function Debtor({ customer, largest, onPress }: DebtorProps) {
  const { colors, ink } = useTones();
  const { balance = 0 } = customer;
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.debtor, pressed && { backgroundColor: colors.surfaceSecondary }]}
    >
      <Text numberOfLines={1} variant="small" style={styles.name}>
        {customerDisplayName(customer)}
      </Text>
      <View style={[styles.track, { backgroundColor: colors.divider }]}>
        <View style={[styles.bar, { width: `${(balance * 100) / largest}%` }]} />
      </View>
      <Text variant="small" weight="bold" color={ink(MONEY.owed)} style={styles.amount}>
        {fmtCompact(balance)}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  total: { flex: 1 },
  none: { textAlign: 'center', paddingVertical: 12 },
  // The last row in sight is cut, so that it is seen that more follow.
  list: { maxHeight: 242 },
  debtor: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44 },
  name: { flex: 1 },
  track: { width: 70, height: 6, borderRadius: 3, overflow: 'hidden' },
  bar: { height: 6, borderRadius: 3, backgroundColor: MONEY.owed },
  amount: { minWidth: 48, textAlign: 'right', fontVariant: ['tabular-nums'] },
});
