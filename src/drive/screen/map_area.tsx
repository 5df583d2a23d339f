import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import type { MapType } from '@/platform/map/types';

import { DriveReportButtons } from '../hazards/report_buttons';
import type { Drive, DriveSession } from '../session/drive_session';
import { DriveMap } from './drive_map';
import { JournalPage, JournalStrip } from './journal_views';
import { MapBar } from './map_bar';
import type { Helpers } from './use_helpers';

export interface DriveViewProps {
  session: DriveSession;
  drive: Drive;
  helpers: Helpers;
  mapType: MapType;
  onMapType: (type: MapType) => void;
}

/** The map with the way driven, and over it all that watches the road. */
export function MapArea({
  session,
  drive,
  helpers,
  mapType,
  onMapType,
  style,
}: DriveViewProps & { style?: StyleProp<ViewStyle> }) {
  const [isJournalOpen, setJournalOpen] = useState(false);
  return (
    <View style={[styles.area, style]}>
      <DriveMap session={session} mapType={mapType} isPhone={drive.kind === 'phone'} />
      <View style={styles.top}>
        <MapBar mapType={mapType} onMapType={onMapType} helpers={helpers} />
      </View>
      <View style={styles.bottom}>
        <JournalStrip session={session} onOpen={() => setJournalOpen(true)} />
      </View>
      <DriveReportButtons compact onReport={session.rules.report} />
      {isJournalOpen && <JournalPage session={session} onClose={() => setJournalOpen(false)} />}
    </View>
  );
}

const EDGE = 8;

const styles = StyleSheet.create({
  area: { flex: 1, overflow: 'hidden' },
  top: { position: 'absolute', top: EDGE, left: EDGE, right: EDGE, pointerEvents: 'box-none' },
  bottom: { position: 'absolute', bottom: EDGE, left: EDGE, right: EDGE, pointerEvents: 'box-none' },
});
