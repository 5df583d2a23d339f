/*
 * Draws a payment rate as a caption with its percentage and a bar below, both coloured by how high
 * the rate is.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { RateBar, Text, useTones } from '@/kit';

import { MONEY } from '../kit';

/** How much of what was billed has been paid, in percent. */
export function PaymentRate({ rate }: { rate: number }) {
  const t = useT();
  const { ink } = useTones();
  // Tested from the top, with the lower bounds included: 75 is still `paid`, 74 and 40 are
  // `partial`, 39 is `owed`. The text takes the colour through `ink`, the bar takes it as it is.
  const color = rate >= 75 ? MONEY.paid : rate >= 40 ? MONEY.partial : MONEY.owed;
  return (
    <View style={styles.rate}>
      <View style={styles.line}>
        <Text variant="caption" tone="quiet">
          {t('Payment rate')}
        </Text>
        <Text variant="caption" weight="bold" color={ink(color)}>
          {`${rate}%`}
        </Text>
      </View>
      <RateBar label="Payment rate" rate={rate} color={color} />
    </View>
  );
}

const styles = StyleSheet.create({
  rate: { paddingHorizontal: 12, paddingTop: 10, gap: 6 },
  line: { flexDirection: 'row', justifyContent: 'space-between' },
});
