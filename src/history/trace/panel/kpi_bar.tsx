import { StyleSheet, View } from 'react-native';

import { IconButton, Text, TONES, useTones } from '@/kit';

import { formatDistance, formatMinutes } from '../../shared/format';
import type { totalsOf } from '../../shared/totals';

export type TraceTotals = ReturnType<typeof totalsOf>;

interface KpiBarProps {
  totals: TraceTotals;
  trips: number;
  onSummary: () => void;
}

export function KpiBar({ totals, trips, onSummary }: KpiBarProps) {
  const { colors, tint } = useTones();
  return (
    <View style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <KPI label="Distance" value={formatDistance(totals.distance)} />
      <KPI label="Mouvement" value={formatMinutes(totals.moving)} color={TONES.green} />
      <KPI label="Arret" value={formatMinutes(totals.stopped)} color={TONES.blue} />
      <KPI label="km/h max" value={totals.topSpeed.toFixed(0)} color={TONES.red} />
      <KPI label="Trajets" value={trips} color={colors.primary} />
      <IconButton glyph="info-with-circle" label="Summary" color={tint} onPress={onSummary} />
    </View>
  );
}

/** As wide as it needs to be: a distance takes more room than a number of trips. */
function KPI({ label, value, color }: { label: string; value: string | number; color?: string }) {
  const { colors, ink } = useTones();
  return (
    <View style={styles.figure}>
      <Text numberOfLines={1} maxFontSizeMultiplier={1.1} weight="heavy" color={color ? ink(color) : colors.text}>
        {value}
      </Text>
      <Text numberOfLines={1} maxFontSizeMultiplier={1.1} variant="micro" tone="quiet" style={styles.label}>
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: StyleSheet.hairlineWidth },
  figure: { flexGrow: 1, flexShrink: 1, alignItems: 'center', paddingHorizontal: 3, paddingVertical: 7 },
  label: { textTransform: 'uppercase' },
});
