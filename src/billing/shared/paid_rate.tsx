import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { RateBar, Text, useTones } from '@/kit';

import { MONEY } from '../kit';

interface PaidRateProps {
  label: TextKey;
  /** Percent. */
  rate: number;
  /** Default: how good the rate is. */
  color?: string;
}

/** How much of an amount has been paid, in one line. */
export function PaidRate({ label, rate, color = colorOf(rate) }: PaidRateProps) {
  const t = useT();
  const { ink } = useTones();
  return (
    <View style={styles.line}>
      <Text variant="tiny" weight="bold" tone="quiet">
        {t(label)}
      </Text>
      <View style={styles.bar}>
        <RateBar label={label} rate={rate} color={color} height={5} />
      </View>
      <Text variant="caption" weight="bold" color={ink(color)}>
        {`${rate}%`}
      </Text>
    </View>
  );
}

const colorOf = (rate: number) => (rate >= 75 ? MONEY.paid : rate >= 40 ? MONEY.partial : MONEY.owed);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  bar: { flex: 1 },
});
