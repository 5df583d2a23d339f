import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useTheme } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';
import { Text } from '@/kit/look/text';

import { countStatuses, type VehicleStatus } from '../../shared/map_rules';
import { useVehicles } from '../../shared/vehicle_provider';
import { EDGE } from './floating';

interface StatusChipsProps {
  filter: VehicleStatus | undefined;
  onFilter: (status: VehicleStatus | undefined) => void;
}

const CHIPS = [
  { status: 'moving', label: 'Moving', dark: TONES.green, light: TONES.deepGreen },
  { status: 'stopped', label: 'Stop', dark: TONES.blue, light: '#1d4ed8' },
  { status: 'offline', label: 'Offline', dark: TONES.gray, light: '#4b5563' },
] as const;

/** How many vehicles drive, stand and are out of reach; a press leaves only these on the map. */
export function StatusChips({ filter, onFilter }: StatusChipsProps) {
  const t = useT();
  const { isDark } = useTheme();
  const { vehicles, groups, selectedGroupId, shownGroupId } = useVehicles();
  const counts = countStatuses(vehicles);
  const group = groups.find(({ i }) => i === selectedGroupId)?.n;
  const all = groups.length <= 1 ? t('All') : selectedGroupId === undefined ? t('All groups') : (group ?? t('All'));
  return (
    <ScrollView
      horizontal
      role="radiogroup"
      showsHorizontalScrollIndicator={false}
      // While the chosen group's vehicles are on their way, the numbers are those of the one before.
      style={[styles.row, shownGroupId !== selectedGroupId && styles.former]}
      contentContainerStyle={styles.chips}
    >
      <Chip
        label={all}
        count={vehicles.length}
        color={isDark ? TONES.white : '#111827'}
        chosen={!filter}
        onPress={() => onFilter(undefined)}
      />
      {CHIPS.map(({ status, label, dark, light }) => (
        <Chip
          key={status}
          label={t(label)}
          count={counts[status]}
          color={isDark ? dark : light}
          chosen={filter === status}
          onPress={() => onFilter(status)}
        />
      ))}
    </ScrollView>
  );
}

interface ChipProps {
  label: string;
  count: number;
  color: string;
  chosen: boolean;
  onPress: () => void;
}

export function Chip({ label, count, color, chosen, onPress }: ChipProps) {
  const { isDark } = useTheme();
  const ink = !chosen ? color : color === TONES.white ? '#000' : TONES.white;
  const backgroundColor = chosen ? color : isDark ? '#111827d9' : '#ffffffd0';
  return (
    <Pressable
      accessibilityRole="radio"
      aria-checked={chosen}
      onPress={onPress}
      style={({ pressed }) => [styles.reach, pressed && styles.pressed]}
    >
      <View style={[styles.chip, { borderColor: color, backgroundColor }]}>
        <View style={[styles.dot, { backgroundColor: ink }]} />
        <Text
          numberOfLines={1}
          maxFontSizeMultiplier={1.3}
          variant="caption"
          weight="bold"
          color={ink}
          style={styles.label}
        >
          {`${label} ${count}`}
        </Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0, marginHorizontal: -EDGE },
  former: { opacity: 0.5 },
  chips: { gap: 5, paddingHorizontal: EDGE },
  reach: { height: 44, justifyContent: 'center' },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    maxWidth: 170,
    minHeight: 32,
    paddingHorizontal: 7,
    borderWidth: 1.5,
    borderRadius: 16,
    boxShadow: '0 1px 4px #00000026',
  },
  pressed: { opacity: 0.6 },
  dot: { width: 6, height: 6, borderRadius: 3 },
  label: { flexShrink: 1 },
});
