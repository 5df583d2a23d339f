/*
 * Draws the sheet's tabs as one bar: four from a table, with icon and text, and a fifth for alerts
 * with an icon and a count. The bar holds no choice of its own. A press reports the tab's name
 * through `onTab`, and the mark moves once the owner passes that name back as `tab`.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Badge, Text, TONES, useTones } from '@/kit';

/**
 * The order here is the order on the bar. `as const` keeps the names literal, so `SheetTab`
 * follows this table when a tab is added.
 */
const TABS = [
  { tab: 'position', icon: 'location', label: 'Position' },
  { tab: 'vehicle', icon: 'road-truck', label: 'Vehicle' },
  { tab: 'driver', icon: 'user', label: 'Driver' },
  { tab: 'io', icon: 'power-plug', label: 'I/O', isNarrow: true },
] as const;

/**
 * Alerts is joined by hand because its tab is drawn apart from the table.
 */
export type SheetTab = (typeof TABS)[number]['tab'] | 'alerts';

interface TabBarProps {
  tab: SheetTab;
  /**
   * Is also called when the tab pressed is the chosen one.
   */
  onTab: (tab: SheetTab) => void;
  /** How many the vehicle had today. */
  alerts: number;
}

export function TabBar({ tab, onTab, alerts }: TabBarProps) {
  const t = useT();
  const { colors, quiet, tint, ink } = useTones();
  return (
    <View role="tablist" style={[styles.bar, { borderBottomColor: colors.divider }]}>
      {TABS.map(({ tab: name, icon, label, ...look }) => {
        const color = name === tab ? tint : quiet;
        return (
          <Pressable
            key={name}
            role="tab"
            aria-selected={name === tab}
            onPress={() => onTab(name)}
            style={[styles.tab, 'isNarrow' in look && styles.narrow, name === tab && { borderBottomColor: tint }]}
          >
            <Icon name={icon} size={13} color={color} />
            <Text
              numberOfLines={1}
              maxFontSizeMultiplier={1.2}
              variant="caption"
              weight="semibold"
              color={color}
              style={styles.label}
            >
              {t(label)}
            </Text>
          </Pressable>
        );
      })}
      <Pressable
        role="tab"
        aria-selected={tab === 'alerts'}
        accessibilityLabel={`${t('Alerts')} (${alerts})`}
        onPress={() => onTab('alerts')}
        style={[styles.tab, styles.narrow, tab === 'alerts' && { borderBottomColor: tint }]}
      >
        <Icon name="warning" size={16} color={alerts ? ink(TONES.amber) : quiet} />
        {alerts > 0 && (
          <View style={styles.badge}>
            <Badge count={alerts} size="sm" color={TONES.red} />
          </View>
        )}
      </Pressable>
    </View>
  );
}

/**
 * The tabs share the width by flexGrow from a basis of 0: 2 + 2 + 2 + 1 + 1 = 8 shares, so a bar
 * of 400 points gives 100 to each wide tab and 50 to the narrow ones. The transparent bottom
 * border holds the place of the coloured one, so choosing a tab shifts nothing.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderBottomWidth: StyleSheet.hairlineWidth },
  tab: {
    flexGrow: 2,
    flexBasis: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    minWidth: 44,
    height: 44,
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  narrow: { flexGrow: 1 },
  label: { flexShrink: 1 },
  badge: { position: 'absolute', top: 5, left: '54%' },
});
