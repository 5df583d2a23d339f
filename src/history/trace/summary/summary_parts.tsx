import { StyleSheet, View } from 'react-native';

import { Icon, type GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { readable } from '@/kit/look/ink';
import { Text } from '@/kit/look/text';

export const CARD = '#1a1d2e';
const TILE = '#262a40';
export const QUIET = TONES.gray;

export function Tile({
  icon,
  color,
  value,
  label,
}: {
  icon: GlyphName;
  color: string;
  value: string | number;
  label: string;
}) {
  return (
    <View style={styles.tile}>
      <Icon name={icon} size={18} color={color} />
      <Text variant="title" weight="bold" tone="white">
        {value}
      </Text>
      <Text variant="tiny" weight="semibold" style={styles.label}>
        {label}
      </Text>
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
          <Text numberOfLines={1} adjustsFontSizeToFit variant="title" weight="bold" tone="white">
            {value}
          </Text>
          <Text variant="tiny" weight="semibold" style={styles.label}>
            {label}
          </Text>
          {warning && (
            <Text variant="note" weight="semibold" style={styles.warning}>
              {warning}
            </Text>
          )}
        </View>
      ))}
    </View>
  );
}

/** How often something happened while driving. */
export function SummaryScore({ count, label, color }: { count: number; label: string; color: string }) {
  return (
    <View style={styles.score}>
      <Text variant="title" weight="bold" color={readable(color, TILE)}>
        {count}
      </Text>
      <Text variant="tiny" weight="semibold" style={styles.label}>
        {label}
      </Text>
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
  label: { color: QUIET },
  row: { flexDirection: 'row', gap: 8, paddingVertical: 8, borderRadius: 12, backgroundColor: TILE },
  figure: { flex: 1, minWidth: 0, alignItems: 'center' },
  warning: { color: '#f87171' },
  score: { minWidth: 64, alignItems: 'center', padding: 8, borderRadius: 10, backgroundColor: TILE },
});
