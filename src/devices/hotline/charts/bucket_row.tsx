/*
 * Draws one pressable row with a label, a count and a bar that shows the count's share. Colour,
 * scale and action all come from the caller.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Chevron, RateBar, Text, useTones } from '@/kit';

/**
 * `max` has to be above 0, because the bar's rate is `value / max * 100`: 3 of 12 fills a quarter.
 */
interface BucketRowProps {
  label: TextKey;
  value: number;
  /** What fills the bar. */
  max: number;
  color: string;
  onPress: () => void;
}

/** A count with its bar, which opens the list of what was counted. */
export function BucketRow({ label, value, max, color, onPress }: BucketRowProps) {
  const t = useT();
  // The number takes its colour through `ink`, while the bar uses the colour as given.
  const { ink } = useTones();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${t(label)}: ${value}`}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={styles.bar}>
        <View style={styles.texts}>
          <Text numberOfLines={1} variant="small" style={styles.label}>
            {t(label)}
          </Text>
          <Text variant="small" weight="bold" color={ink(color)}>
            {value}
          </Text>
        </View>
        <RateBar label={label} rate={(value / max) * 100} color={color} height={7} />
      </View>
      <Chevron size={13} />
    </Pressable>
  );
}

/**
 * The label may shrink to nothing (`minWidth: 0`) and is cut to one line, so a long one doesn't
 * push the count out of the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48 },
  pressed: { opacity: 0.6 },
  bar: { flex: 1, minWidth: 0, gap: 5 },
  texts: { flexDirection: 'row', gap: 8 },
  label: { flex: 1, minWidth: 0 },
});
