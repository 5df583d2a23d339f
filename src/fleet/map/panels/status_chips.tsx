/*
 * Draws a sideways scrolling row of chips that behave as one radio group: a first chip for all
 * vehicles at hand, then one for each status in a fixed table. The vehicles and the state of the
 * groups come from the shared provider, while the chosen filter belongs to the parent. A press
 * only reports the wanted status through the callback, and the chips change once the parent passes
 * the new filter back.
 */
import { ScrollView, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { Chip } from '@/kit/fields/chip';
import { atLeast } from '@/kit/values/amounts';

import { STATE_COLORS } from '../../shared/colors';
import { countStatuses, type VehicleStatus } from '../../shared/status_filter';
import { useVehicles } from '../../shared/vehicle_provider';
import { EDGE } from './floating';

interface StatusChipsProps {
  /**
   * Undefined means that no status is filtered for, and marks the first chip as chosen.
   */
  filter: VehicleStatus | undefined;
  onFilter: (status: VehicleStatus | undefined) => void;
}

/**
 * The order here is the order on screen. Each status also indexes the counts and STATE_COLORS,
 * which is why the literal types are kept with "as const"; a new entry needs a value in both.
 */
const CHIPS = [
  { status: 'moving', label: 'Moving' },
  { status: 'stopped', label: 'Stop' },
  { status: 'offline', label: 'Offline' },
] as const;

/** How many vehicles drive, stand and are out of reach; a press leaves only these on the map. */
export function StatusChips({ filter, onFilter }: StatusChipsProps) {
  const t = useT();
  const { vehicles, groupHasMore, groups, selectedGroupId, shownGroupId } = useVehicles();
  // Counted without regard to the filter, so choosing one chip leaves the numbers on the others as
  // they are.
  const counts = countStatuses(vehicles);
  // Undefined when no group is shown or its id is not in the list.
  const group = groups.find(({ i }) => i === shownGroupId)?.n;
  // With one group or none there is nothing to tell apart, so a plain "All" will do. With several,
  // no shown group reads "All groups", and an id that was not found falls back to "All".
  const all = groups.length <= 1 ? t('All') : shownGroupId === undefined ? t('All groups') : (group ?? t('All'));
  return (
    <ScrollView
      horizontal
      role="radiogroup"
      showsHorizontalScrollIndicator={false}
      // While the chosen group's vehicles are on their way, name and numbers are those of the one before.
      style={[styles.row, shownGroupId !== selectedGroupId && styles.former]}
      contentContainerStyle={styles.chips}
    >
      <Chip
        variant="strong"
        title={all}
        count={atLeast(vehicles.length, groupHasMore)}
        chosen={!filter}
        onPress={() => onFilter(undefined)}
      />
      {CHIPS.map(({ status, label }) => (
        <Chip
          key={status}
          variant="strong"
          title={t(label)}
          count={atLeast(counts[status], groupHasMore)}
          color={STATE_COLORS[status]}
          chosen={filter === status}
          onPress={() => onFilter(status)}
        />
      ))}
    </ScrollView>
  );
}

/**
 * The negative margin lets the row reach past its parent by EDGE on both sides, and the equal
 * padding moves the first chip back into line. Change both together, or the chips no longer line
 * up at rest.
 */
const styles = StyleSheet.create({
  row: { flexGrow: 0, marginHorizontal: -EDGE },
  former: { opacity: 0.5 },
  chips: { gap: 5, paddingHorizontal: EDGE },
});
