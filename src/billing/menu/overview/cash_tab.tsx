/*
 * Lists the largest debts under their total. `CashTab` takes the figures ready made, finds the
 * debt that sets the scale, and hands it to each `Debtor`, which draws its own bar against it.
 * Pressing a row opens that customer. Unknown figures and an empty list of debtors are kept apart
 * throughout.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { InnerText, Pill, Text, useTones } from '@/kit';

import { customerDisplayName, type BillingCustomer } from '../../api/customers';
import { CURRENCY, MONEY } from '../../kit';
import { fmtCompact } from '../../shared/money';
import type { CustomerFigures } from './figures';

/** Who owes most. The figures are undefined while they are not known. */
export function CashTab({ figures }: { figures: CustomerFigures | undefined }) {
  const t = useT();
  const { ink } = useTones();
  // Undefined while nothing is known, empty when nobody owes; the message below appears for the
  // empty list alone.
  const debtors = figures?.topDebtors;
  // Relies on `topDebtors` being sorted with the largest debt first; otherwise a later bar would
  // be wider than its track. The floor of 1 keeps the division in `Debtor` from having 0 below the
  // line.
  const largest = Math.max(1, debtors?.[0]?.balance ?? 0);
  // The rows scroll inside a page that may scroll itself, and Android needs `nestedScrollEnabled`
  // for that.
  return (
    <>
      <View style={styles.head}>
        <View style={styles.total}>
          <Text variant="caption" tone="quiet">
            {t('Total to collect')}
          </Text>
          <Text variant="headline" weight="heavy" color={ink(MONEY.owed)}>
            {fmtCompact(figures?.balance)}
            <InnerText variant="caption">{` ${CURRENCY}`}</InnerText>
          </Text>
        </View>
        <View>
          <Pill title={t('TOP 25')} color={MONEY.owed} filled />
        </View>
      </View>
      {debtors?.length === 0 && (
        <Text variant="caption" tone="quiet" style={styles.none}>
          {t('No debtor — well done!')}
        </Text>
      )}
      <ScrollView nestedScrollEnabled style={styles.list}>
        {debtors?.map((customer) => (
          <Debtor key={customer.id} customer={customer} largest={largest} />
        ))}
      </ScrollView>
    </>
  );
}

/** `largest` is the debt that fills the bar. */
function Debtor({ customer, largest }: { customer: BillingCustomer; largest: number }) {
  const { colors, ink } = useTones();
  // A missing balance counts as 0, which gives an empty bar instead of a width of NaN percent.
  const { id, balance = 0, currency } = customer;
  // Worked out once, so that the detail screen opens under the same name as the row.
  const name = customerDisplayName(customer);
  // The bar's width is the share of the largest debt: with 2000 at the top, a debt of 500 fills 25
  // percent and the first row fills its track. The amount beside it is shortened, the bar uses the
  // exact value.
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => navigate('CustomerDetail', { customerId: id, customerName: name, currency })}
      style={({ pressed }) => [styles.debtor, pressed && { backgroundColor: colors.surfaceSecondary }]}
    >
      <Text numberOfLines={2} variant="small" style={styles.name}>
        {name}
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

/**
 * The height of 242 shows five and a half rows of 44. A name that takes two lines can make its row
 * higher, since 44 is just the minimum. `overflow` on the track clips the bar to the rounded ends.
 */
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
