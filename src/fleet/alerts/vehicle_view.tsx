import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { atLeast, IconButton, List, TEXT_SIZES, UI_GLYPHS, useTones } from '@/kit';

import type { AlarmRow, AlertsInfoRow } from '../api/alarms';
import { FormattedLoc } from '../shared/formatted_loc';
import { VehicleTagComponent } from '../shared/vehicle_tag';
import { AlarmCard } from './alarm_card';
import type { Media } from './captures';
import { alarmLook } from './looks';
import { CountBadge } from './parts';

interface VehicleViewProps {
  tag: string;
  alarms: readonly AlarmRow[];
  /** There may be older ones. */
  hasMore: boolean;
  /** In place of an empty list. */
  none: ReactElement;
  summary: readonly AlertsInfoRow[];
  onBack: () => void;
  onOpen: (alarm: AlarmRow) => void;
  onViewMedia: (media: Media) => void;
  onRefresh: () => void;
  refreshing: boolean;
}

/** The alarms of one vehicle, in place of the list of vehicles. */
export function VehicleView({
  tag,
  alarms,
  hasMore,
  none,
  summary,
  onBack,
  onOpen,
  onViewMedia,
  onRefresh,
  refreshing,
}: VehicleViewProps) {
  const { colors } = useTones();
  return (
    <>
      <View style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
        <IconButton glyph={UI_GLYPHS.back} label="Back" onPress={onBack} />
        <View style={styles.name}>
          <VehicleTagComponent tag={tag} style={[styles.tag, { color: colors.text }]} />
        </View>
        <CountBadge count={atLeast(alarms.length, hasMore)} />
      </View>
      <List
        data={alarms}
        keyOf={(alarm, position) => `${alarm.dat} ${alarm.aid} ${position}`}
        renderItem={(alarm) => (
          <AlarmCard
            alarm={alarm}
            look={alarmLook(alarm.aid, summary)}
            place={<FormattedLoc text={alarm.loc || '---'} color={colors} />}
            time={alarm.dat.slice(0, 16)}
            onOpen={onOpen}
            onViewMedia={onViewMedia}
          />
        )}
        empty={none}
        onRefresh={onRefresh}
        refreshing={refreshing}
      />
    </>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 52,
    paddingLeft: 4,
    paddingRight: 16,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  name: { flex: 1, minWidth: 0, alignItems: 'flex-start' },
  tag: { fontSize: TEXT_SIZES.title, fontWeight: '700' },
});
