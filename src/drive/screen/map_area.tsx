/*
 * Stacks the map, the bar with its switches, the camera pictures, the journal strip and the report
 * buttons into one area. The session supplies the live data and takes what is detected or reported
 * through its rules, while the helpers decide which picture is active and hear of its failures.
 * The layers above the map let touches fall through wherever they hold no control of their own, so
 * the map can still be moved.
 */
import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import type { MapType } from '@/platform/map/types';

import { DriveCamera } from '../camera/drive_camera';
import { DetectorOverlay } from '../detector/detector_overlay';
import { DriveReportButtons } from '../hazards/report_buttons';
import type { Drive, DriveSession } from '../session/drive_session';
import { DriveMap } from './drive_map';
import { JournalPage, JournalStrip } from './journal_views';
import { MapBar } from './map_bar';
import { useSpeed } from './readouts';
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
  // The journal page is mounted only while this is true, so it begins afresh each time the strip
  // is tapped.
  const [isJournalOpen, setJournalOpen] = useState(false);
  return (
    <View style={[styles.area, style]}>
      <DriveMap session={session} mapType={mapType} isPhone={drive.kind === 'phone'} />
      <View style={[StyleSheet.absoluteFill, styles.layers]}>
        <MapBar mapType={mapType} onMapType={onMapType} helpers={helpers} />
        <View style={styles.pictures}>
          <RoadCamera session={session} drive={drive} helpers={helpers} />
          <View style={styles.detector}>
            <DetectorOverlay
              active={helpers.isOn.detector}
              onFailed={(reason) => helpers.fail('detector', reason)}
              onDetections={session.rules.detections}
              onSpeedSign={session.rules.speedSign}
              onTrafficLight={session.rules.trafficLight}
            />
          </View>
        </View>
        <JournalStrip session={session} onOpen={() => setJournalOpen(true)} />
      </View>
      <DriveReportButtons compact onReport={session.rules.report} />
      {isJournalOpen && <JournalPage session={session} onClose={() => setJournalOpen(false)} />}
    </View>
  );
}

/**
 * A component of its own because useSpeed subscribes to the live record: each new speed then
 * renders this part again, whereas the same hook in MapArea would run the whole area again.
 */
function RoadCamera({ session, drive, helpers }: Pick<DriveViewProps, 'session' | 'drive' | 'helpers'>) {
  const { speed } = useSpeed(session);
  return (
    <DriveCamera
      active={helpers.isOn.camera}
      onClose={() => void helpers.toggle('camera')}
      onFailed={(reason) => helpers.fail('camera', reason)}
      isRecording={helpers.isRecording}
      onRecording={helpers.setRecording}
      journal={session.journal}
      tag={drive.tag}
      speed={speed}
    />
  );
}

/**
 * With 'box-none' a view takes no touches itself but its children do; with 'none' the detector's
 * children are left out too, so touches on its picture reach what lies beneath.
 */
const styles = StyleSheet.create({
  area: { flex: 1, overflow: 'hidden' },
  layers: { gap: 6, padding: 8, pointerEvents: 'box-none' },
  pictures: { flex: 1, flexDirection: 'row', alignItems: 'flex-start', gap: 6, pointerEvents: 'box-none' },
  detector: { flex: 1, alignSelf: 'stretch', pointerEvents: 'none' },
});
