/*
 * Shows a row of chips for the filters in force, each of which removes itself, and a last one that
 * clears them all. It keeps no state: a press hands the new filters to `onChange`, and the row
 * follows when the owner passes them back.
 */
import { ScrollView, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Chip, UI_GLYPHS, useTones } from '@/kit';

import { EMPTY_FILTERS, type OrganizerFilters } from '../api/filters';
import { activeFilters } from './filters';

interface ActiveFiltersProps {
  filters: OrganizerFilters;
  /**
   * Receives the complete new filters, not just the change.
   */
  onChange: (filters: OrganizerFilters) => void;
}

/** What the list is narrowed to. A press takes one filter away. */
export function ActiveFilters({ filters, onChange }: ActiveFiltersProps) {
  const t = useT();
  const { ink, quiet } = useTones();
  // Each entry brings `rest`, the filters to go on with once it is gone, so a press needs no
  // knowledge of which filter it removes.
  const active = activeFilters(filters, t);
  // Without a filter there is no bar at all, and so no lone "Clear all".
  if (!active.length) return null;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.bar}
      contentContainerStyle={styles.line}
    >
      {active.map(({ label, color, rest }, position) => (
        <Chip
          key={position}
          role="button"
          name={`${t('Clear')}: ${label}`}
          title={label}
          variant="soft"
          color={color}
          chosen
          onPress={() => onChange(rest)}
        >
          <Icon glyph={UI_GLYPHS.close} size={9} color={ink(color)} />
        </Chip>
      ))}
      <Chip role="button" title={t('Clear all')} variant="soft" chosen={false} onPress={() => onChange(EMPTY_FILTERS)}>
        <Icon glyph={UI_GLYPHS.close} size={9} color={quiet} />
      </Chip>
    </ScrollView>
  );
}

/**
 * A scroll view would otherwise grow to fill its column; with both at 0 the bar stays as high as
 * its chips.
 */
const styles = StyleSheet.create({
  bar: { flexGrow: 0, flexShrink: 0 },
  line: { paddingHorizontal: 12, gap: 8 },
});
