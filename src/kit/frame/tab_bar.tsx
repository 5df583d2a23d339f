import { Pressable, StyleSheet, View } from 'react-native';

import { titleOf, useT, type Called } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { Badge } from '../widgets/marks';

type TabEntry<Tab> = Called & {
  value: Tab;
  /** A tab without one takes the room that its label needs. */
  icon?: GlyphName;
  /** Takes half the room of the others. */
  narrow?: boolean;
  /** A narrow tab without a shown label, whose glyph carries this number; 0 shows none. */
  count?: number;
  /** Of the glyph, chosen or not. */
  color?: string;
};

interface TabBarProps<Tab> {
  tabs: readonly TabEntry<Tab>[];
  value: Tab;
  onChange: (tab: Tab) => void;
  /** "md" and "sm" are for a panel that shares the screen with a map; "sm" holds five tabs on a phone. */
  size?: keyof typeof SIZES;
}

const SIZES = {
  lg: { room: { minHeight: 48, gap: 6, paddingHorizontal: 6 }, glyph: 15, text: 'small', growth: undefined },
  md: { room: { minHeight: 44, gap: 6 }, glyph: 15, text: 'small', growth: undefined },
  sm: { room: { minHeight: 44, gap: 4 }, glyph: 13, text: 'caption', growth: 1.2 },
} as const;

/** The pages of one screen or panel, below its header. */
export function TabBar<Tab extends string>({ tabs, value, onChange, size = 'lg' }: TabBarProps<Tab>) {
  const t = useT();
  const { colors, quiet, tint, ink } = useTones();
  const { room, glyph, text, growth } = SIZES[size];
  return (
    <View role="tablist" style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      {tabs.map(({ value: tab, icon, narrow, count, color, ...called }) => {
        const chosen = tab === value;
        const tone = chosen ? tint : quiet;
        const counts = count !== undefined;
        return (
          <Pressable
            key={tab}
            role="tab"
            aria-selected={chosen}
            aria-label={counts ? `${titleOf(t, called)} (${count})` : undefined}
            onPress={() => onChange(tab)}
            style={[
              styles.tab,
              room,
              !icon && styles.own,
              (narrow || counts) && styles.narrow,
              chosen && { borderBottomColor: tint },
            ]}
          >
            {icon && <Icon name={icon} size={counts ? 16 : glyph} color={color ? ink(color) : tone} />}
            {counts ? null : (
              <Text
                numberOfLines={1}
                maxFontSizeMultiplier={growth}
                variant={text}
                weight="semibold"
                color={tone}
                style={styles.label}
              >
                {titleOf(t, called)}
              </Text>
            )}
            {count ? (
              <View style={styles.badge}>
                <Badge count={count} size="sm" color={TONES.red} />
              </View>
            ) : null}
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderBottomWidth: StyleSheet.hairlineWidth },
  tab: {
    flexGrow: 2,
    flexShrink: 1,
    minWidth: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  narrow: { flexGrow: 1 },
  own: { flexGrow: 1, paddingHorizontal: 4 },
  label: { flexShrink: 1 },
  badge: { position: 'absolute', top: 5, left: '54%' },
});
