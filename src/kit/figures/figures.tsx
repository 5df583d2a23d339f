import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { laidOver, readable } from '../look/ink';
import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { rateColor } from '../values/format';

interface BandItem {
  label: string;
  value: string | number;
  color?: string;
}

/** A few figures side by side, below a header. */
export function StatBand({ items }: { items: readonly BandItem[] }) {
  const t = useT();
  const { colors, ink } = useTones();
  return (
    <View style={[styles.band, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      {items.map(({ label, value, color }, position) => (
        <View
          key={position}
          style={[styles.cell, position > 0 && { borderLeftWidth: 1, borderLeftColor: colors.divider }]}
        >
          <Text
            numberOfLines={1}
            adjustsFontSizeToFit
            variant="title"
            weight="heavy"
            color={color ? ink(color) : colors.text}
          >
            {value}
          </Text>
          <Text numberOfLines={2} variant="micro" tone="quiet" style={styles.label}>
            {t(label)}
          </Text>
        </View>
      ))}
    </View>
  );
}

interface PillProps {
  label: string;
  /** A hash sign and six digits. */
  color: string;
  glyph?: Glyph;
  filled?: boolean;
}

export function Pill({ label, color, glyph, filled = false }: PillProps) {
  const tones = useTones();
  const ink = filled ? TONES.white : readable(color, laidOver(color, tones.colors.surface, 0.12));
  return (
    <View
      style={[
        styles.pill,
        filled
          ? { backgroundColor: readable(color, TONES.white) }
          : { backgroundColor: `${color}1f`, borderColor: `${color}55`, borderWidth: 1 },
      ]}
    >
      {glyph ? <Icon glyph={glyph} size={10} color={ink} /> : null}
      <Text numberOfLines={1} variant="tiny" weight="bold" color={ink} style={styles.pillLabel}>
        {label}
      </Text>
    </View>
  );
}

export function RateBar({ rate, color, height = 8 }: { rate: number; color?: string; height?: number }) {
  const { colors } = useTones();
  const shown = Math.min(100, Math.max(0, rate || 0));
  return (
    <View
      accessibilityRole="progressbar"
      aria-valuenow={Math.round(shown)}
      aria-valuemin={0}
      aria-valuemax={100}
      style={[styles.track, { height, borderRadius: height / 2, backgroundColor: colors.divider }]}
    >
      <View
        style={{
          height,
          width: `${shown}%`,
          borderRadius: height / 2,
          backgroundColor: color ?? rateColor(shown),
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  band: { flexDirection: 'row', borderBottomWidth: StyleSheet.hairlineWidth },
  cell: { flex: 1, minWidth: 0, alignItems: 'center', paddingVertical: 10, paddingHorizontal: 4, gap: 2 },
  label: { textTransform: 'uppercase', textAlign: 'center' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 4,
    borderRadius: 999,
    paddingHorizontal: 8,
    paddingVertical: 3,
  },
  pillLabel: { flexShrink: 1 },
  track: { alignSelf: 'stretch', overflow: 'hidden' },
});
