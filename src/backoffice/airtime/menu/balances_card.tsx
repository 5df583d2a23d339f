import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Block, fmtAmount, Text, TONES, useTones } from '@/kit';

import type { CarrierBalance } from '../../api/airtime/figures';

/** What the desk still has at each carrier, and whether that will do for the refills that wait. */
export function BalancesCard({ balances }: { balances: readonly CarrierBalance[] }) {
  const t = useT();
  const { colors, ink } = useTones();
  return (
    <Block title={t('Carrier balances')}>
      {balances.map(({ carrier, balance, pending }, position) => (
        <View key={position} style={[styles.row, position > 0 && [styles.next, { borderTopColor: colors.divider }]]}>
          <View style={styles.carrier}>
            <Text numberOfLines={1} weight="semibold">
              {carrier}
            </Text>
            {pending > 0 && (
              <Text variant="caption" tone="quiet">
                {`${t('Pending')} ${fmtAmount(pending)}`}
              </Text>
            )}
          </View>
          <Text weight="bold" color={ink(balance < pending ? TONES.red : TONES.darkGreen)} style={styles.amount}>
            {fmtAmount(balance)}
          </Text>
        </View>
      ))}
    </Block>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  next: { borderTopWidth: StyleSheet.hairlineWidth, paddingTop: 10 },
  carrier: { flex: 1, minWidth: 0 },
  amount: { fontVariant: ['tabular-nums'] },
});
