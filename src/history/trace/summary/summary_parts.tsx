import { StyleSheet, View } from 'react-native';

import type { TextKey } from '@/core/i18n';
import type { GlyphName } from '@/core/theme/icon';
import { Figure, TONES } from '@/kit';

export const CARD = '#1a1d2e';
const TILE = '#262a40';
export const QUIET = TONES.gray;

interface Reading {
  value: string | number;
  label: TextKey;
}

export function Tile({ icon, color, ...reading }: Reading & { icon: GlyphName; color: string }) {
  return <Figure {...reading} glyph={icon} glyphColor={color} surface={TILE} style={styles.tile} />;
}

/** Figures over their labels, side by side. */
export function Figures({ items }: { items: readonly (Reading & { warning?: string })[] }) {
  return (
    <View style={styles.row}>
      {items.map(({ warning, ...reading }) => (
        <Figure key={reading.label} {...reading} note={warning} noteColor={TONES.red} surface={TILE} />
      ))}
    </View>
  );
}

/** How often something happened while driving. */
export function SummaryScore({ count, label, color }: { count: number; label: TextKey; color: string }) {
  return (
    <Figure size="small" asWritten label={label} value={count} color={color} surface={TILE} style={styles.score} />
  );
}

const styles = StyleSheet.create({
  tile: { flexBasis: '45%', paddingVertical: 10 },
  row: { flexDirection: 'row', gap: 8, borderRadius: 10, backgroundColor: TILE },
  score: { flexGrow: 0, minWidth: 64, paddingHorizontal: 8 },
});
