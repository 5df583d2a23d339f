import { ScrollView, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { useTheme } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';

import type { VehicleRecord } from '../api/vehicles';
import { Chip } from '../map/panels/status_chips';
import { countFilters, type StatusFilter } from './list_rules';

const CHIPS = [
  { filter: 'moving', label: 'Moving', dark: TONES.green, light: TONES.deepGreen },
  { filter: 'stopped', label: 'Stop', dark: TONES.blue, light: '#1d4ed8' },
  { filter: 'alarm', label: 'Alerts', dark: TONES.yellow, light: '#a16207' },
  { filter: 'offline', label: 'Offline', dark: TONES.gray, light: '#4b5563' },
] as const;

interface FilterChipsProps {
  vehicles: readonly VehicleRecord[];
  /** What the first chip calls the vehicles. */
  all: string;
  filter: StatusFilter;
  onFilter: (filter: StatusFilter) => void;
}

/** How many vehicles of the group are in each state; a press leaves only these in the list. */
export function FilterChips({ vehicles, all, filter, onFilter }: FilterChipsProps) {
  const t = useT();
  const { isDark } = useTheme();
  const counts = countFilters(vehicles);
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
        label={all}
        count={counts.all}
        color={isDark ? TONES.white : '#111827'}
        chosen={filter === 'all'}
        onPress={() => onFilter('all')}
      />
      {CHIPS.map((chip) => (
        <Chip
          key={chip.filter}
          label={t(chip.label)}
          count={counts[chip.filter]}
          // White text can't be read on the bright yellow.
          color={isDark && !(chip.filter === 'alarm' && filter === 'alarm') ? chip.dark : chip.light}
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
