/*
 * Frames the panel of a trace with a tab bar above the content. The caller holds the chosen tab
 * and passes the matching content as children.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';

import { TabBar, useTones } from '@/kit';
import { useInsets } from '@/kit/frame/insets';

/**
 * `as const` keeps the values literal, so that `PanelTab` is one of these three words and not just
 * any string.
 */
const TABS = [
  { value: 'trips', label: 'Trips', icon: 'travel_plan' },
  { value: 'playback', label: 'Playback', icon: 'play3' },
  { value: 'profile', label: 'Profile¦curve of the speed', icon: 'speed_analysis' },
] as const;

export type PanelTab = (typeof TABS)[number]['value'];

interface TracePanelProps {
  width: number;
  tab: PanelTab;
  onTab: (tab: PanelTab) => void;
  children: ReactNode;
}

/** Below or beside the map: what the trace holds, one tab at a time. */
export function TracePanel({ width, tab, onTab, children }: TracePanelProps) {
  const { colors } = useTones();
  // Used as padding, so the surface color runs on under the inset.
  const { bottom } = useInsets();
  return (
    <View style={{ width, backgroundColor: colors.surface, paddingBottom: bottom }}>
      <TabBar size="md" tabs={TABS} value={tab} onChange={onTab} />
      {children}
    </View>
  );
}
