import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { CardButton, Panel, Text, useTones } from '@/kit';

import { connectionColor } from './rate';

/** A share of connected vehicles in large digits, which leads further. */
export function RateCard(props: { label: TextKey; rate: number; note: string; onPress: () => void }) {
  const { label, rate, note, onPress } = props;
  const t = useT();
  const { ink } = useTones();
  return (
    <Panel>
      <CardButton onPress={onPress}>
        <View style={styles.rate}>
          <Text variant="caption" tone="quiet">
            {t(label)}
          </Text>
          <Text variant="giant" weight="heavy" color={ink(connectionColor(rate))}>{`${rate}%`}</Text>
          <Text variant="small" tone="quiet">
            {note}
          </Text>
        </View>
      </CardButton>
    </Panel>
  );
}

const styles = StyleSheet.create({ rate: { alignItems: 'center', paddingVertical: 10 } });
