/*
 * Lays out the period above a row with the vehicle search and the refresh button. It keeps no
 * state of its own: changed days, typed text and presses all go straight to what the parent passed
 * in.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { useSearch } from '@/core/state/search';
import { IconButton, PeriodBar, SearchField, UI_GLYPHS, useTones } from '@/kit';

interface RangeBarProps {
  /** Days, as "YYYY-MM-DD". */
  from: string;
  to: string;
  /**
   * Both days come in one call, so the parent can replace the range in a single step.
   */
  onChange: (from: string, to: string) => void;
  /**
   * Spread whole into SearchField; taking the type from useSearch keeps the two in step.
   */
  search: ReturnType<typeof useSearch>['field'];
  /**
   * Puts a progress indicator in place of the refresh button, so no second refresh can be pressed
   * meanwhile.
   */
  loading: boolean;
  onRefresh: () => void;
}

/** Days and vehicles of the list. */
export function RangeBar({ from, to, onChange, search, loading, onRefresh }: RangeBarProps) {
  const t = useT();
  const { colors, quiet, tint } = useTones();
  return (
    <View style={{ backgroundColor: colors.surface }}>
      <PeriodBar
        past
        period={{ firstDay: from, lastDay: to }}
        onChange={(days) => onChange(days.firstDay, days.lastDay)}
      />
      <View style={[styles.vehicles, { borderBottomColor: colors.divider }]}>
        <View style={styles.search}>
          <SearchField {...search} placeholder={t('Vehicle...')} />
        </View>
        {loading ? (
          <View accessible accessibilityRole="progressbar" accessibilityLabel={t('Loading')} style={styles.busy}>
            <ActivityIndicator aria-hidden size="small" color={tint} />
          </View>
        ) : (
          <IconButton glyph={UI_GLYPHS.refresh} label="Refresh" size={17} color={quiet} onPress={onRefresh} />
        )}
      </View>
    </View>
  );
}

/**
 * `busy` gives the small indicator a box of 44 by 44, so the row stays at least that high while
 * loading.
 */
const styles = StyleSheet.create({
  vehicles: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: 4,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  // Its own line lies on that of the row.
  search: { flex: 1, minWidth: 0, marginBottom: -StyleSheet.hairlineWidth },
  busy: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
