import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { fmtAmount, Pill, Text } from '@/kit';

interface NetPayProps {
  /** Null where it is not known. */
  amount: number | null;
  /** A text for `t`. */
  status: string;
  color: string;
}

/** What somebody is paid, and how far it has come, at the right of a card. */
export function NetPay({ amount, status, color }: NetPayProps) {
  const t = useT();
  return (
    <View style={styles.pay}>
      <Text variant="title" weight="heavy" style={styles.amount}>
        {fmtAmount(amount)}
      </Text>
      <View>
        <Pill small title={t(status).toUpperCase()} color={color} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  pay: { alignItems: 'flex-end', gap: 3 },
  amount: { fontVariant: ['tabular-nums'] },
});
