import { useIsFocused } from '@react-navigation/native';
import { Pressable, StatusBar, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { navigate, type ScreenProps } from '@/core/navigation/navigation';
import { useKeyName } from '@/core/state/current';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { centred, Figure, IconButton, Text, TEXT_SIZES, TONES, UI_GLYPHS } from '@/kit';
import { useInsets } from '@/kit/frame/insets';

import type { VehicleRecord } from '../api/vehicles';
import { FEATURE_COLORS } from '../shared/colors';
import { parseLoc } from '../shared/formatted_loc';
import { speedText } from '../shared/readings';
import { useVehicleName } from '../shared/vehicle_name';
import { VehicleTagComponent } from '../shared/vehicle_tag';
import { ChaseMap } from './chase_map';
import { useLiveVehicle } from './live_vehicle';
import { followedColor } from './news';

/** Dark in both themes. */
const PANEL = '#111111';
const FIGURE = { size: 'large', asWritten: true, surface: PANEL, style: { paddingVertical: 0 } } as const;

/** The whole screen is a map that stays on one vehicle: for whoever drives after it. */
export function PursuitScreen({ route, navigation }: ScreenProps<'Pursuit'>) {
  const { vindex } = route.params;
  const tag = useVehicleName(route.params) ?? '';
  return <Pursuit key={useKeyName(vindex)} vindex={vindex} tag={tag} navigation={navigation} />;
}

interface PursuitProps extends Pick<ScreenProps<'Pursuit'>, 'navigation'> {
  vindex: number;
  tag: string;
}

function Pursuit({ vindex, tag, navigation }: PursuitProps) {
  const insets = useInsets();
  const live = useLiveVehicle(vindex, tag, false);
  const { vehicle, trail } = live;
  // A phone that lies on its side has no height to give away.
  const isLow = useWindowDimensions().height < 480;
  return (
    <View style={[styles.screen, isLow && styles.lying]}>
      {useIsFocused() && <StatusBar hidden />}
      <View style={styles.screen}>
        <ChaseMap live={live} pace={800} trailColor={TONES.blue} />
        <View style={[styles.top, { top: insets.top + 8 }]}>
          <IconButton
            glyph={UI_GLYPHS.back}
            label="Back"
            color={TONES.white}
            style={styles.back}
            onPress={() => navigation.goBack()}
          />
          <View style={styles.badge}>
            <View style={[styles.dot, { backgroundColor: followedColor(vehicle) }]} />
            <VehicleTagComponent tag={tag} style={styles.tag} color={TONES.white} />
          </View>
        </View>
      </View>
      {vehicle && (
        <View style={[styles.panel, { paddingBottom: 10 + insets.bottom }, isLow && styles.side]}>
          <Figures vehicle={vehicle} points={trail.shown} />
          <Text numberOfLines={1} variant="small" style={styles.address}>
            {whereabouts(vehicle)}
          </Text>
          <View style={styles.row}>
            <Action
              icon="lab-flask"
              label="Dashboard"
              color={FEATURE_COLORS.realTime}
              // Back to the one that this screen was opened from: going to and fro would pile up maps.
              onPress={() => navigation.navigate('RealTime', { vindex, tag }, { pop: true })}
            />
            <Action
              icon="thumbs-up2"
              label="Playback"
              color={FEATURE_COLORS.playback}
              onPress={() => navigate('TracePlayback', { vindex, tag })}
            />
            {vehicle.cam === 1 && (
              <Action
                icon="camera3"
                label="Camera"
                color={FEATURE_COLORS.camera}
                onPress={() => navigate('VehicleCamera', { vindex, tag })}
              />
            )}
          </View>
        </View>
      )}
    </View>
  );
}

function whereabouts({ loc, adr, zone }: VehicleRecord) {
  const place = parseLoc(loc || adr);
  const address = [place.distance, place.location].filter(Boolean).join(' ');
  return [address, zone || place.zone].filter(Boolean).join(' • ');
}

function Figures({ vehicle, points }: { vehicle: VehicleRecord; points: number }) {
  const { spe, dir = 0, pw } = vehicle;
  return (
    <View style={styles.row}>
      <Figure {...FIGURE} value={speedText(spe)} label="km/h" color={followedColor(vehicle)} />
      <Figure {...FIGURE} value={`${dir}°`} label="Direction" />
      <Figure {...FIGURE} value={(pw?.dist ?? 0).toFixed(1)} label="km" color={TONES.blue} />
      <Figure {...FIGURE} value={points} label="pts" color={TONES.amber} />
    </View>
  );
}

interface ActionProps {
  icon: GlyphName;
  label: TextKey;
  color: string;
  onPress: () => void;
}

function Action({ icon, label, color, onPress }: ActionProps) {
  const t = useT();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t(label)}
      onPress={onPress}
      style={({ pressed }) => [styles.action, pressed && styles.pressed]}
    >
      <Icon name={icon} size={20} color={color} />
      <Text
        numberOfLines={2}
        maxFontSizeMultiplier={1.2}
        variant="caption"
        weight="semibold"
        tone="white"
        style={styles.label}
      >
        {t(label)}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000' },
  lying: { flexDirection: 'row' },
  top: {
    position: 'absolute',
    left: 10,
    right: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    pointerEvents: 'box-none',
  },
  back: { backgroundColor: '#00000099' },
  badge: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 36,
    paddingHorizontal: 14,
    borderRadius: 18,
    backgroundColor: '#00000099',
  },
  dot: { width: 8, height: 8, borderRadius: 4 },
  tag: { fontSize: TEXT_SIZES.large, fontWeight: 'bold' },
  // The map ends behind the round corners, so that its middle, where the vehicle is, stays in sight.
  panel: {
    marginTop: -20,
    gap: 10,
    paddingTop: 14,
    paddingHorizontal: 12,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    backgroundColor: PANEL,
  },
  side: { width: 290, marginTop: 0, justifyContent: 'center', borderTopLeftRadius: 0, borderTopRightRadius: 0 },
  row: { ...centred, flexDirection: 'row', gap: 8 },
  address: { color: '#ffffffcc', textAlign: 'center' },
  action: {
    flex: 1,
    minHeight: 56,
    gap: 3,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: '#ffffff15',
  },
  pressed: { opacity: 0.6 },
  label: { textAlign: 'center' },
});
