import { StyleSheet, Text, View } from 'react-native';

import { Icon } from '@/core/theme/icon';
import { readable } from '@/kit/look/ink';

export const CARD = '#1a1d2e';
const TILE = '#262a40';
export const QUIET = '#9ca3af';

export function Tile({
  icon,
  color,
  value,
  label,
}: {
  icon: string;
  color: string;
  value: string | number;
  label: string;
}) {
  return (
    <View style={styles.tile}>
      <Icon name={icon} size={18} color={color} />
      <Text style={styles.value}>{value}</Text>
      <Text style={styles.label}>{label}</Text>
    </View>
  );
}

interface Figure {
  value: string | number;
  label: string;
  warning?: string;
}

/** Figures over their labels, side by side. */
export function Figures({ items }: { items: readonly Figure[] }) {
  return (
    <View style={styles.row}>
      {items.map(({ value, label, warning }) => (
        <View key={label} style={styles.figure}>
          <Text numberOfLines={1} adjustsFontSizeToFit style={styles.value}>
            {value}
          </Text>
          <Text style={styles.label}>{label}</Text>
          {warning && <Text style={styles.warning}>{warning}</Text>}
        </View>
      ))}
    </View>
  );
}

/** How often something happened while driving. */
export function SummaryScore({ count, label, color }: { count: number; label: string; color: string }) {
  return (
    <View style={styles.score}>
      <Text style={[styles.value, { color: readable(color, TILE) }]}>{count}</Text>
      <Text style={styles.label}>{label}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    flexGrow: 1,
    flexBasis: '45%',
    alignItems: 'center',
    gap: 2,
    paddingVertical: 10,
    borderRadius: 12,
    backgroundColor: TILE,
  },
  value: { color: '#fff', fontSize: 16, fontWeight: 'bold' },
  label: { color: QUIET, fontSize: 10, fontWeight: '600' },
  row: { flexDirection: 'row', gap: 8, paddingVertical: 8, borderRadius: 12, backgroundColor: TILE },
  figure: { flex: 1, minWidth: 0, alignItems: 'center' },
  warning: { color: '#f87171', fontSize: 11, fontWeight: '600' },
  score: { minWidth: 64, alignItems: 'center', padding: 8, borderRadius: 10, backgroundColor: TILE },
});
