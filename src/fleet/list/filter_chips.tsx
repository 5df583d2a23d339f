/*
 * Draws a sideways scrolling row of chips, one for the whole list and one for each state, each
 * with its number of vehicles. The numbers come from the vehicles passed in, by the same matching
 * rules that filter the list. The chosen filter is held by the caller: a press only reports the
 * new one.
 */
import { ScrollView, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { Chip } from '@/kit/fields/chip';
import { atLeast } from '@/kit/values/amounts';

import type { VehicleRecord } from '../api/vehicles';
import { STATE_COLORS } from '../shared/colors';
import { countFilters, type StatusFilter } from './list_rules';

/**
 * Shown in this order. Each filter is also the key of its count. 'all' is not here, because its
 * title comes from the caller and it has no state colour.
 */
const CHIPS = [
  { filter: 'moving', label: 'Moving', color: STATE_COLORS.moving },
  { filter: 'stopped', label: 'Stop', color: STATE_COLORS.stopped },
  { filter: 'alarm', label: 'Alerts', color: STATE_COLORS.alerts },
  { filter: 'offline', label: 'Offline', color: STATE_COLORS.offline },
] as const;

interface FilterChipsProps {
  vehicles: readonly VehicleRecord[];
  /** These are not all. */
  hasMore: boolean;
  /** What the first chip calls the vehicles. */
  all: string;
  filter: StatusFilter;
  onFilter: (filter: StatusFilter) => void;
}

/** How many vehicles of the group are in each state; a press leaves only these in the list. */
export function FilterChips({ vehicles, hasMore, all, filter, onFilter }: FilterChipsProps) {
  const t = useT();
  // The numbers can add up to more than the total: a moving vehicle in alarm counts once each
  // under all, moving and alarm.
  const counts = countFilters(vehicles);
  // Handled taps reach a chip while the keyboard is open; otherwise the first press would only
  // close it.
  return (
    <ScrollView
      horizontal
      role="radiogroup"
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.row}
      contentContainerStyle={styles.chips}
    >
      <Chip
        variant="strong"
        title={all}
        count={atLeast(counts.all, hasMore)}
        chosen={filter === 'all'}
        onPress={() => onFilter('all')}
      />
      {CHIPS.map((chip) => (
        <Chip
          key={chip.filter}
          variant="strong"
          title={t(chip.label)}
          count={atLeast(counts[chip.filter], hasMore)}
          color={chip.color}
          chosen={filter === chip.filter}
          onPress={() => onFilter(chip.filter)}
        />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0, flexShrink: 0 },
  chips: { gap: 6, paddingHorizontal: 8 },
});
