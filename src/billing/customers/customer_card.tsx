import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { CardText, RecordCard, Text, useTones } from '@/kit';

import { customerDisplayName, type BillingCustomer } from '../api/customers';
import { MONEY } from '../kit';
import { CustomerMarks, customerSign } from '../shared/customer_look';
import { fmtCompact } from '../shared/money';

export function CustomerCard({ customer, onPress }: { customer: BillingCustomer; onPress: () => void }) {
  const t = useT();
  const { quiet, ink } = useTones();
  const { country, mobile, vehicles, pkgname, balance, totalinv, active } = customer;
  const owesMuch = balance !== undefined && balance > 10;
  return (
    <RecordCard
      title={customerDisplayName(customer)}
      subtitle={mobile}
      sign={customerSign(customer)}
      off={active === 0}
      marks={
        <View style={styles.money}>
          <Text
            weight={owesMuch ? 'bold' : undefined}
            color={owesMuch ? ink(MONEY.owed) : quiet}
            style={styles.balance}
          >
            {fmtCompact(balance)}
          </Text>
          {totalinv ? (
            <Text variant="note" tone="quiet">
              {`${totalinv} ${t('inv.')}`}
            </Text>
          ) : null}
        </View>
      }
      onPress={onPress}
    >
      <View style={styles.foot}>
        <View style={styles.about}>
          <CardText lines={1}>
            {[country, vehicles && `${vehicles} ${t('veh.')}`, pkgname].filter(Boolean).join(' · ')}
          </CardText>
        </View>
        <CustomerMarks customer={customer} brief />
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  foot: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  about: { flex: 1, minWidth: 0 },
  money: { alignItems: 'flex-end' },
  balance: { fontVariant: ['tabular-nums'] },
});
