/*
 * Lists the vehicle groups as a floating radio list, led by a row for the whole fleet. The panel
 * keeps no state of its own: it reads the groups, the counts and the current choice from the
 * vehicle provider, and a press only reports the group through the callback, so the mark moves
 * once the provider's selection changes.
 */
import { Pressable, ScrollView, StyleSheet, Text } from 'react-native';

import { useT } from '@/core/i18n';
import { useColors } from '@/core/theme';
import { useTones } from '@/shell/kit';

import { useVehicles } from '../../vehicle_provider';
import { Floating } from './floating';

/** The vehicle groups, each with how many of it are connected. */
export function GroupPanel({ onChoose }: { onChoose: (group: number | null) => void }) {
  const t = useT();
  // No selection is undefined here, while onChoose reports it as null. vehicleCount is spread into
  // the first row, so it has to carry online and total under those names.
  const { groups, selectedGroupId, vehicleCount } = useVehicles('groups', 'selectedGroupId', 'vehicleCount');
  return (
    <Floating style={styles.panel}>
      <ScrollView style={styles.list} role="radiogroup">
        <GroupRow
          name={t('All groups')}
          {...vehicleCount}
          chosen={selectedGroupId === undefined}
          onPress={() => onChoose(null)}
        />
        {groups.map(({ i, n, online, total }) => (
          <GroupRow
            key={i}
            name={n}
            online={online}
            total={total}
            chosen={i === selectedGroupId}
            onPress={() => onChoose(i)}
          />
        ))}
      </ScrollView>
    </Floating>
  );
}

interface GroupRowProps {
  name: string;
  online: number;
  total: number;
  chosen: boolean;
  onPress: () => void;
}

/**
 * With 3 of 12 connected the count reads "3/12".
 */
function GroupRow({ name, online, total, chosen, onPress }: GroupRowProps) {
  const colors = useColors();
  const { quiet, tint } = useTones();
  return (
    <Pressable
      accessibilityRole="radio"
      aria-checked={chosen}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        chosen && { backgroundColor: colors.primaryLight },
        pressed && { opacity: 0.6 },
      ]}
    >
      <Text numberOfLines={1} style={[styles.name, { color: chosen ? tint : colors.text }]}>
        {name}
      </Text>
      <Text style={[styles.count, { color: chosen ? tint : quiet }]}>{`${online}/${total}`}</Text>
    </Pressable>
  );
}

/**
 * The list shows six rows of 45 before it scrolls at 270. Digits of equal width keep the counts
 * aligned from row to row.
 */
const styles = StyleSheet.create({
  panel: { width: 250, maxWidth: '100%', overflow: 'hidden' },
  list: { maxHeight: 270 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 45, paddingHorizontal: 14 },
  name: { flex: 1, fontSize: 14, fontWeight: '600' },
  count: { fontSize: 13, fontVariant: ['tabular-nums'] },
});
