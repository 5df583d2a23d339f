/*
 * Lays out the large square cards of the home page from a fixed list for each mode. A card is
 * plain data: its `opens` value says whether a press goes to a tab or hands over to the taxi
 * application, and the parent supplies both ways out. The size of the fleet comes from context and
 * appears as a badge on one card.
 */
import { use } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { Text } from '@/kit/look/text';
import { useTones } from '@/kit/look/tones';

import { FleetSize, type UserMode } from './user_mode';

/**
 * The home screen gives these names unchanged to `navigation.navigate`, so they must match the
 * routes of the tabs.
 */
type ShortcutTab = 'Map' | 'Vehicles' | 'Drive';

interface Shortcut {
  /**
   * Unique within a mode's list, as React tells the cards apart by it. The value 'fleet' also
   * selects the card that carries the badge.
   */
  key: string;
  /**
   * Kept as a text key and translated when the card is drawn, because the table below is built
   * outside any component and has no `t`.
   */
  label: TextKey;
  glyph: GlyphName;
  color: string;
  opens: ShortcutTab | 'taxi';
}

/**
 * One object for both lists, so a change to it shows in either mode.
 */
const drive: Shortcut = { key: 'drive', label: 'Drive', glyph: 'mobile_direction', color: '#0f766e', opens: 'Drive' };

/**
 * `Record` over `UserMode` makes the type check fail when a mode is added without a list. The
 * order here is the order on the page, read across the rows.
 */
const SHORTCUTS: Record<UserMode, readonly Shortcut[]> = {
  public: [{ key: 'order', label: 'Order', glyph: 'car_search', color: '#dd5e16', opens: 'taxi' }, drive],
  pro: [
    { key: 'fleet', label: 'My fleet', glyph: 'trips_maps', color: '#1d5df1', opens: 'Map' },
    { key: 'vehicles', label: 'Vehicles', glyph: 'road-truck', color: '#7c3aed', opens: 'Vehicles' },
    drive,
    { key: 'taxi', label: 'Taxi', glyph: 'car_search', color: '#dd5e16', opens: 'taxi' },
  ],
};

interface ShortcutsProps {
  mode: UserMode;
  onOpenTab: (tab: ShortcutTab) => void;
  onOpenTaxi: () => void;
}

export function Shortcuts({ mode, onOpenTab, onOpenTaxi }: ShortcutsProps) {
  // A fleet that is still loading counts as 0, which shows no badge.
  const vehicles = use(FleetSize) ?? 0;
  return (
    <View style={styles.grid}>
      {SHORTCUTS[mode].map(({ key, opens, ...card }) => (
        <Card
          key={key}
          {...card}
          badge={key === 'fleet' ? vehicles : 0}
          onPress={() => (opens === 'taxi' ? onOpenTaxi() : onOpenTab(opens))}
        />
      ))}
    </View>
  );
}

interface CardProps extends Pick<Shortcut, 'label' | 'glyph' | 'color'> {
  /** A number in the corner; 0 shows none. */
  badge: number;
  onPress: () => void;
}

/**
 * The accessibility label takes the place of the texts inside the card, so the count is repeated
 * in it: with 3 vehicles the English label is "My fleet (3)".
 */
function Card({ label, glyph, color, badge, onPress }: CardProps) {
  const t = useT();
  const { shadows, dark } = useTheme().theme;
  // The tile's background is one of these colours with `22` appended as its alpha: hexadecimal 22
  // is 34 of 255, about 13% opaque, so #1d5df1 becomes #1d5df122. Both `color` and `tint`
  // therefore have to be six-digit hex values; a colour name with `22` behind it would be no
  // colour.
  const { colors, tint, fill } = useTones(color);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={badge ? `${t(label)} (${badge})` : t(label)}
      onPress={onPress}
      style={({ pressed }) => [
        styles.card,
        shadows.sm,
        { backgroundColor: colors.surface },
        pressed && { backgroundColor: colors.surfaceSecondary },
      ]}
    >
      <View style={[styles.tile, { backgroundColor: `${dark ? tint : color}22` }]}>
        <Icon name={glyph} size={34} color={tint} />
      </View>
      <Text numberOfLines={2} maxFontSizeMultiplier={1.4} variant="title" weight="bold">
        {t(label)}
      </Text>
      {badge ? (
        <View style={[styles.badge, { backgroundColor: fill }]}>
          <Text allowFontScaling={false} variant="small" weight="bold" tone="white">
            {badge}
          </Text>
        </View>
      ) : null}
    </Pressable>
  );
}

/**
 * The badge's `minWidth` equals its height and the radius is half of that, so a single digit sits
 * in a circle and a longer number stretches it into a pill.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  card: {
    // Two to a row: a third never fits, and both grow to the same width.
    flexBasis: '40%',
    flexGrow: 1,
    aspectRatio: 1,
    padding: 14,
    borderRadius: 22,
    justifyContent: 'space-between',
  },
  tile: { width: 60, height: 60, borderRadius: 18, alignItems: 'center', justifyContent: 'center' },
  badge: {
    position: 'absolute',
    top: 14,
    right: 14,
    minWidth: 28,
    height: 28,
    paddingHorizontal: 8,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
