import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Text, useTones } from '@/kit';
import { useInsets } from '@/kit/frame/insets';

const TABS = [
  { tab: 'trips', label: 'Trips', icon: 'travel_plan' },
  { tab: 'playback', label: 'Playback', icon: 'play3' },
  { tab: 'profile', label: 'Profile', icon: 'speed_analysis' },
] as const;

export type PanelTab = (typeof TABS)[number]['tab'];

interface TracePanelProps {
  width: number;
  tab: PanelTab;
  onTab: (tab: PanelTab) => void;
  children: ReactNode;
}

/** Below or beside the map: what the trace holds, one tab at a time. */
export function TracePanel({ width, tab, onTab, children }: TracePanelProps) {
  const t = useT();
  const { colors, quiet, tint } = useTones();
  const { bottom } = useInsets();
  return (
    <View style={{ width, backgroundColor: colors.surface, paddingBottom: bottom }}>
      <View accessibilityRole="tablist" style={[styles.tabs, { borderBottomColor: colors.divider }]}>
        {TABS.map(({ tab: each, label, icon }) => {
          const chosen = each === tab;
          const ink = chosen ? tint : quiet;
          return (
            <Pressable
              key={each}
              accessibilityRole="tab"
              aria-selected={chosen}
              onPress={() => onTab(each)}
              style={[styles.tab, { borderBottomColor: chosen ? tint : 'transparent' }]}
            >
              <Icon name={icon} size={15} color={ink} />
              <Text numberOfLines={1} variant="small" weight="semibold" color={ink} style={styles.label}>
                {t(label)}
              </Text>
            </Pressable>
          );
        })}
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', borderBottomWidth: StyleSheet.hairlineWidth },
  tab: {
    flex: 1,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderBottomWidth: 2,
  },
  label: { flexShrink: 1 },
});
