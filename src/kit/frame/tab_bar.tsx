import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';

import { Text } from '../look/text';
import { useTones } from '../look/tones';

interface TabBarProps<Tab> {
  /** `label` is English, translated here. */
  tabs: readonly { value: Tab; label: string; icon: GlyphName }[];
  value: Tab;
  onChange: (tab: Tab) => void;
}

/** The pages of one screen, below its header. */
export function TabBar<Tab extends string>({ tabs, value, onChange }: TabBarProps<Tab>) {
  const t = useT();
  const { colors, quiet, tint } = useTones();
  return (
    <View role="tablist" style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      {tabs.map(({ value: tab, label, icon }) => {
        const color = tab === value ? tint : quiet;
        return (
          <Pressable
            key={tab}
            role="tab"
            aria-selected={tab === value}
            onPress={() => onChange(tab)}
            style={[styles.tab, { borderBottomColor: tab === value ? tint : 'transparent' }]}
          >
            <Icon name={icon} size={15} color={color} />
            <Text numberOfLines={1} variant="small" weight="semibold" color={color} style={styles.label}>
              {t(label)}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderBottomWidth: StyleSheet.hairlineWidth },
  tab: {
    flex: 1,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 6,
    borderBottomWidth: 2,
  },
  label: { flexShrink: 1 },
});
