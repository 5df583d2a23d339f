/*
 * Shows the totals of a trace as a row of figures, with a button that opens the summary. Nothing
 * is added up here; the values arrive in `totals` and are only formatted.
 */
import { StyleSheet, View } from 'react-native';

import { STATE_COLORS } from '@/fleet/shared/colors';
import { Figure, IconButton, TONES, useTones } from '@/kit';

import { formatDistance, formatMinutes } from '../../shared/format';
import type { totalsOf } from '../../shared/totals';

/**
 * Taken from what `totalsOf` returns, so a field renamed there fails to compile here.
 */
export type TraceTotals = ReturnType<typeof totalsOf>;

interface KpiBarProps {
  totals: TraceTotals;
  trips: number;
  onSummary: () => void;
}

/**
 * `trips` decides only between the stopped time and a dash. The other figures show their zeros,
 * "0m" and "0min", on a day without trips.
 */
export function KpiBar({ totals, trips, onSummary }: KpiBarProps) {
  const { colors, tint } = useTones();
  return (
    <View style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <Figure size="small" label="Distance" value={formatDistance(totals.distance)} />
      <Figure size="small" label="Mouvement" value={formatMinutes(totals.moving)} color={STATE_COLORS.moving} />
      <Figure
        size="small"
        label="Arret"
        // Stops are counted after trips: without one the vehicle may have stood all day.
        value={trips ? formatMinutes(totals.stopped) : '—'}
        color={STATE_COLORS.stopped}
      />
      <Figure size="small" label="km/h max" value={totals.topSpeed.toFixed(0)} color={TONES.red} />
      <Figure size="small" label="Trajets" value={trips} color={colors.primary} />
      <IconButton glyph="info-with-circle" label="Summary" color={tint} onPress={onSummary} />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: StyleSheet.hairlineWidth },
});
