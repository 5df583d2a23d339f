import type { ReactNode } from 'react';
import { Pressable, processColor, StyleSheet, View } from 'react-native';

import { glyphMap } from '@/core/theme/glyph_map';
import { codePointOf, Icon, type Glyph } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';

import { About } from '../buttons/button';
import { Chevron, SectionTitle } from '../lists/rows';
import { Text } from '../look/text';
import { useTones } from '../look/tones';

export interface MenuRow {
  glyph: Glyph;
  color: string;
  /** Texts as they are shown. */
  title: string;
  subtitle?: string;
  /** A row without it is dimmed, and leads nowhere. */
  onPress?: () => void;
  /** A control of its own, in place of the chevron. */
  control?: ReactNode;
}

interface MenuCardProps {
  title?: string;
  rows: readonly MenuRow[];
  /** Of the glyphs on their tiles. */
  glyphSize?: number;
  /** Cuts long texts, which otherwise go on in a second line. */
  oneLine?: boolean;
}

/** The rows of a menu in one panel, under their title. */
export function MenuCard({ title, ...panel }: MenuCardProps) {
  return (
    <View style={styles.section}>
      {title ? <SectionTitle title={title} /> : null}
      <Panel {...panel} />
    </View>
  );
}

function Panel({ rows, glyphSize, oneLine }: Omit<MenuCardProps, 'title'>) {
  const { theme } = useTheme();
  const { colors, shadows } = theme;
  return (
    <View style={[styles.card, shadows.sm, { backgroundColor: colors.surface }]}>
      {rows.map((row, position) => (
        // A menu is fixed, or replaced as a whole; its labels may repeat.
        <View
          key={position}
          style={[styles.row, position > 0 && { borderTopWidth: 1, borderTopColor: colors.divider }]}
        >
          <Touch onPress={row.onPress}>
            <Tile glyph={row.glyph} color={row.color} size={glyphSize} />
            <Texts label={row.title} desc={row.subtitle} oneLine={oneLine} />
            {row.onPress && !row.control ? <Chevron /> : null}
          </Touch>
          <About value={row.title}>{row.control}</About>
        </View>
      ))}
    </View>
  );
}

/** The part of a row that is pressed as a whole; a control beside it stands on its own. */
function Touch({ onPress, children }: { onPress?: () => void; children: ReactNode }) {
  const { colors } = useTones();
  if (!onPress) {
    return (
      <View accessible aria-disabled style={[styles.touch, styles.inert]}>
        {children}
      </View>
    );
  }
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.touch, pressed && { backgroundColor: colors.surfaceSecondary }]}
    >
      {children}
    </Pressable>
  );
}

function Texts({ label, desc, oneLine }: { label: string; desc?: string; oneLine?: boolean }) {
  return (
    <View style={styles.texts}>
      <Text numberOfLines={oneLine ? 1 : undefined} weight="semibold">
        {label}
      </Text>
      {desc ? (
        <Text numberOfLines={oneLine ? 1 : 2} variant="caption" tone="quiet">
          {desc}
        </Text>
      ) : null}
    </View>
  );
}

const PLAIN_TILE = '#4d4d4d';
const PICTURES: ReadonlySet<number> = new Set(Object.values(glyphMap));

/** A small square of the row's colour. Glyphs and colours may be the server's, and may be none that exist. */
function Tile({ glyph, color, size = 16 }: { glyph: Glyph; color: string; size?: number }) {
  const backgroundColor = processColor(color) ? color : PLAIN_TILE;
  return (
    <View style={[styles.tile, { backgroundColor }]}>
      {PICTURES.has(codePointOf(glyph)) && <Icon glyph={glyph} size={size} color={TONES.white} />}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 4 },
  card: { borderRadius: 14, overflow: 'hidden' },
  row: { flexDirection: 'row', alignItems: 'center' },
  touch: {
    flex: 1,
    minWidth: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingHorizontal: 14,
    paddingVertical: 9,
  },
  inert: { opacity: 0.35 },
  tile: { width: 32, height: 32, borderRadius: 8, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, minWidth: 0, gap: 1 },
});
