import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';

import { Text } from '../look/text';

/** What the colours of a chart or a ring stand for. */
export function Legend({ items }: { items: readonly { label: string; color: string }[] }) {
  const t = useT();
  return (
    <View style={styles.legend}>
      {items.map(({ label, color }) => (
        <View key={label} style={styles.item}>
          <View style={[styles.dot, { backgroundColor: color }]} />
          <Text variant="note" tone="quiet">
            {t(label)}
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  legend: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 14, rowGap: 4 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
