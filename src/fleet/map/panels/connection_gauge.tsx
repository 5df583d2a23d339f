/*
 * Shows the connected share as a half ring with a percentage, both in a colour that grades it, and
 * works as a button.
 */
import { Pressable, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { Text, TONES, useTones } from '@/kit';
import { Ring } from '@/kit/figures/ring';

/**
 * Takes the ratio before it is rounded: 0.796 is still amber, although the text says 80%.
 */
const gaugeColor = (ratio: number) => (ratio >= 0.8 ? TONES.green : ratio >= 0.5 ? TONES.amber : TONES.red);

/** The share of the fleet that is connected. */
export function ConnectionGauge({ online, total, onPress }: { online: number; total: number; onPress: () => void }) {
  const t = useT();
  const { ink } = useTones();
  // Capped at 1, so that a count of connected vehicles above the total cannot push the ring or the
  // text past 100%.
  const ratio = Math.min(1, online / total);
  const color = gaugeColor(ratio);
  const percent = `${Math.round(ratio * 100)}%`;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${t('Connection performance')} ${percent}`}
      onPress={onPress}
      style={styles.gauge}
    >
      <Ring half label="Online" rate={ratio * 100} color={color} size={28} stroke={3} />
      <Text maxFontSizeMultiplier={1.2} variant="tiny" weight="heavy" color={ink(color)} style={styles.percent}>
        {percent}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  gauge: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  percent: { lineHeight: 12 },
});
