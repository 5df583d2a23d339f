import { useEffect, type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { usePageWindow } from '@/core/dialogs/open_windows';
import { Overlay } from '@/core/dialogs/overlay';
import { useTheme } from '@/core/theme/theme';
import { SpeedLimit } from '@/fleet/shared/speed_limit';
import { IconButton, UI_GLYPHS, useTones } from '@/kit';
import { useInsets } from '@/kit/frame/insets';
import { device } from '@/platform/device';

import type { DriveSession } from '../session/drive_session';
import { DriveHeader } from './drive_header';
import { MapArea, type DriveViewProps } from './map_area';
import { InputBar, useSpeed, ZoneBar } from './readouts';
import { SpeedGauge } from './speed_gauge';

/** In its tab. */
export function UprightView({ onChangeVehicle, ...view }: DriveViewProps & { onChangeVehicle: () => void }) {
  const { session, drive } = view;
  const { colors } = useTones();
  const { top } = useInsets();
  const { width, height } = useWindowDimensions();
  const change = (
    <IconButton
      glyph={UI_GLYPHS.search}
      label="Change vehicle"
      onPress={onChangeVehicle}
      style={{ backgroundColor: colors.surface }}
    />
  );
  // The browser of a phone that lies on its side.
  if (width > height && height < LOW) {
    return (
      <SideBySide {...view} height={height - TABS}>
        {change}
      </SideBySide>
    );
  }
  // A low window must leave room for the map.
  const size = Math.min(260, width - 40, (height - 180) * 0.4);
  return (
    <View style={[styles.upright, { paddingTop: top, backgroundColor: colors.background }]}>
      <DriveHeader session={session} drive={drive}>
        {change}
      </DriveHeader>
      <Gauge session={session} size={size} />
      <ZoneBar session={session} />
      <InputBar session={session} />
      <MapArea {...view} style={styles.inset} />
    </View>
  );
}

const NIGHT = '#0a0a0f';

/** On its side: over the whole application, tabs included, until the phone is turned back. */
export function LyingView(view: DriveViewProps) {
  const { height } = useWindowDimensions();
  useNightBars();
  usePageWindow();
  return (
    <Overlay animation="none">
      <SideBySide {...view} height={height} />
    </Overlay>
  );
}

/** Below this height gauge and map have no room above each other. */
const LOW = 500;
/** What the tabs take of it, and what header, zone and inputs do. */
const TABS = 56;
const ROWS = 120;

interface SideBySideProps extends DriveViewProps {
  height: number;
  /** At the header's end. */
  children?: ReactNode;
}

function SideBySide({ height, children, ...view }: SideBySideProps) {
  const { session, drive } = view;
  const { colors } = useTones();
  const { top, bottom, left, right } = useInsets();
  return (
    <View style={[styles.lying, { backgroundColor: colors.background, paddingLeft: left, paddingRight: right }]}>
      <View style={[styles.side, { paddingTop: top, paddingBottom: bottom + 8 }]}>
        <DriveHeader session={session} drive={drive}>
          {children}
        </DriveHeader>
        <View style={styles.rest}>
          <Gauge session={session} size={Math.min(240, height - ROWS)} />
        </View>
        <ZoneBar session={session} />
        <InputBar session={session} />
      </View>
      <MapArea {...view} />
    </View>
  );
}

function useNightBars() {
  const { colors, dark } = useTheme().theme;
  useEffect(() => {
    device.setSystemBars(NIGHT, true).catch(() => {});
    return () => void device.setSystemBars(colors.tabBar, dark).catch(() => {});
  }, [colors.tabBar, dark]);
}

function Gauge({ session, size }: { session: DriveSession; size: number }) {
  const { speed, limit } = useSpeed(session);
  return (
    <View style={styles.gauge}>
      <SpeedGauge speed={speed} limit={limit} size={size} />
      {limit > 0 && (
        <View style={styles.limit}>
          <SpeedLimit limit={limit} size={52} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  upright: { flex: 1, gap: 8 },
  inset: { marginHorizontal: 12, marginBottom: 12, borderRadius: 16 },
  lying: { flex: 1, flexDirection: 'row' },
  side: { width: '45%', gap: 8 },
  rest: { flex: 1, justifyContent: 'center' },
  gauge: { alignSelf: 'center' },
  limit: { position: 'absolute', top: 0, right: -14 },
});
