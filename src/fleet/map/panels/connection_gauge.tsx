import { Pressable, StyleSheet } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { useT } from '@/core/i18n';
import { useTheme } from '@/core/theme/theme';
import { Text, TONES, useTones } from '@/kit';

const ARC = 'M1.5 14A12.5 12.5 0 0 1 26.5 14';
const LENGTH = Math.PI * 12.5;

export const gaugeColor = (ratio: number) => (ratio >= 0.8 ? TONES.green : ratio >= 0.5 ? TONES.amber : TONES.red);

/** The share of the fleet that is connected. */
export function ConnectionGauge({ online, total, onPress }: { online: number; total: number; onPress: () => void }) {
  const t = useT();
  const { isDark } = useTheme();
  const { ink } = useTones();
  const ratio = Math.min(1, online / total);
  const color = gaugeColor(ratio);
  const percent = `${Math.round(ratio * 100)}%`;
  const line = { d: ARC, fill: 'none', strokeWidth: 3, strokeLinecap: 'round' } as const;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${t('Connection performance')} ${percent}`}
      onPress={onPress}
      style={styles.gauge}
    >
      <Svg width={28} height={16}>
        <Path {...line} stroke={isDark ? '#ffffff20' : '#00000015'} />
        {ratio > 0 && (
          <Path {...line} stroke={color} strokeDasharray={[LENGTH]} strokeDashoffset={(1 - ratio) * LENGTH} />
        )}
      </Svg>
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
