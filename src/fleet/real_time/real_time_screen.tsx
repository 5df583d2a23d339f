/*
 * Shows one vehicle live: a map with its speed on top, the readings, the engine control and links
 * to related screens. `RealTimeScreen` settles the name and the key, then `RealTime` subscribes
 * through `useLiveVehicle` and hands the result down to the map, the readings and the controls.
 * The header stays up in every state, so another vehicle can be chosen even when this one cannot
 * be read. The children get the same record on each render, which keeps the map, the figures and
 * the status colour in step.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate, type ScreenProps } from '@/core/navigation/navigation';
import { whyUnread } from '@/core/server/failure_texts';
import { useKeyName } from '@/core/state/current';
import { Empty, Failed, Loading, MapTypeSwitch, Screen, Text, useTones } from '@/kit';
import { useBottomInset } from '@/kit/frame/insets';
import type { MapType } from '@/platform/map/types';

import type { VehicleRecord } from '../api/vehicles';
import { Action } from '../detail/action_bar';
import { OLD_AFTER, type Tracked } from '../live/tracking';
import { FEATURE_COLORS } from '../shared/colors';
import { speedText } from '../shared/readings';
import { SpeedLimit } from '../shared/speed_limit';
import { StaleNotice } from '../shared/stale_notice';
import { UnknownVehicle, useVehicleName } from '../shared/vehicle_name';
import { VehicleTitle } from '../shared/vehicle_title';
import { ChaseMap } from './chase_map';
import { HeaderButtons } from './header_buttons';
import { Immobiliser } from './immobiliser';
import { useLiveVehicle, type LiveState } from './live_vehicle';
import { followedColor } from './news';
import { Figures, Inputs, SocketLog, Whereabouts } from './readings';

/** From this width on the readings stand beside the map. */
const WIDE = 600;

/** Follows one vehicle as it drives. */
export function RealTimeScreen({ route, navigation }: ScreenProps<'RealTime'>) {
  const { vindex } = route.params;
  const tag = useVehicleName(route.params);
  const vehicle = useKeyName(vindex);
  // The hooks above run before this return, as React needs the same hooks on every render.
  if (tag === undefined) return <UnknownVehicle />;
  // A changed key remounts everything below, so the live data, the log and the map type of one
  // vehicle never carry over to the next, even when the route only gets new params.
  return <RealTime key={vehicle} vindex={vindex} tag={tag} navigation={navigation} />;
}

/**
 * Unlike in the route params, `tag` is certain to be there.
 */
interface RealTimeProps extends Pick<ScreenProps<'RealTime'>, 'navigation'> {
  vindex: number;
  tag: string;
}

/**
 * A known vehicle takes precedence over `missing`: when reading fails later, the last record stays
 * on screen under a `StaleNotice` instead of giving way to an error. Only without a record does
 * the choice fall to `NoVehicle` or `Loading`.
 */
function RealTime({ vindex, tag, navigation }: RealTimeProps) {
  const { colors } = useTones();
  // `missing`, `failed` and `reload` serve the fallbacks and the notice; the rest stays together
  // as `live`, which the map takes whole.
  const { missing, failed, reload, ...live } = useLiveVehicle(vindex, tag, true);
  const { vehicle, heardAt, log } = live;
  // Goes to the controls, which touch the bottom edge; the readings scroll above them.
  const paddingBottom = useBottomInset();
  // Follows rotation and resizing: at 599 the panel lies below the map, at 600 beside it.
  const isWide = useWindowDimensions().width >= WIDE;
  // Switching replaces this screen, so going back leads to where it was opened from and not
  // through each vehicle followed. The camera button shows for `cam` 1 only; an empty `imei` gives
  // way to `can`, and a `chn` of 0 or undefined to 4 channels.
  return (
    <Screen
      wide
      scroll={false}
      title={<VehicleTitle tag={tag} variant="title" />}
      sign={<View style={[styles.dot, { backgroundColor: followedColor(vehicle) }]} />}
      onBack={() => navigation.goBack()}
      actions={
        <HeaderButtons
          vindex={vindex}
          tag={tag}
          vehicle={vehicle}
          onSwitch={(chosen) => navigation.replace('RealTime', { vindex: chosen.vindex, tag: chosen.tag })}
        />
      }
    >
      {vehicle ? (
        <View style={[styles.body, isWide && styles.wide]}>
          <LiveMap live={live} vehicle={vehicle} />
          <View style={isWide ? styles.side : styles.below}>
            <StaleNotice readAt={heardAt} oldAfter={OLD_AFTER} failed={failed} />
            <ScrollView style={[styles.panel, isWide && styles.tall]} contentContainerStyle={styles.readings}>
              <Figures vehicle={vehicle} />
              <Inputs vehicle={vehicle} />
              <Whereabouts vehicle={vehicle} />
              <SocketLog log={log} />
            </ScrollView>
            <View
              style={[
                styles.controls,
                { backgroundColor: colors.surface, borderTopColor: colors.border, paddingBottom },
              ]}
            >
              <Immobiliser vindex={vindex} tag={tag} vehicle={vehicle} heardAt={heardAt} />
              <View style={styles.actions}>
                <Action
                  icon="playbacks"
                  label="Playback"
                  color={FEATURE_COLORS.playback}
                  onPress={() => navigate('TracePlayback', { vindex, tag })}
                />
                <Action
                  icon="travel_plan"
                  label="Trips"
                  color={FEATURE_COLORS.trips}
                  onPress={() => navigate('Trips', { vindex, tag })}
                />
                {vehicle.cam === 1 && (
                  <Action
                    icon="camera3"
                    label="Camera"
                    color={FEATURE_COLORS.camera}
                    onPress={() =>
                      navigate('VehicleCamera', {
                        vindex,
                        tag,
                        imei: vehicle.imei || vehicle.can || '',
                        channels: vehicle.chn || 4,
                      })
                    }
                  />
                )}
                <Action
                  icon="car_search"
                  label="Pursuit"
                  color={FEATURE_COLORS.pursuit}
                  // Back to the one that this screen was opened from: going to and fro would pile up maps.
                  onPress={() => navigation.navigate('Pursuit', { vindex, tag }, { pop: true })}
                />
              </View>
            </View>
          </View>
        </View>
      ) : missing ? (
        <NoVehicle missing={missing} failed={failed} reload={reload} />
      ) : (
        <Loading />
      )}
    </Screen>
  );
}

/**
 * Stands in for the map and readings as long as no record has come.
 */
function NoVehicle({ missing, failed, reload }: Pick<Tracked, 'missing' | 'failed' | 'reload'>) {
  const t = useT();
  const { error } = useTones();
  // An unknown vehicle gets no retry button; the other case names the reason and offers `reload`.
  if (missing === 'unknown') return <Empty accent={error} title={t('No data')} />;
  return <Failed text={t(whyUnread(failed))} failed={failed} onRetry={reload} />;
}

function LiveMap({ live, vehicle }: { live: LiveState; vehicle: VehicleRecord }) {
  // Kept per mounted vehicle, so a switch starts again with the standard map.
  const [mapType, setMapType] = useState<MapType>('standard');
  // A missing limit counts as 0 and hides the sign. The comparison below matters: `maxsp && ...`
  // would yield a bare 0, which React Native cannot render outside a text.
  const { spe, maxsp = 0 } = vehicle;
  // What lies over the map comes after it, so it is drawn on top. The speed and the limit let
  // touches through to the map, while the type switch takes them.
  return (
    <View style={styles.map}>
      <ChaseMap live={live} mapType={mapType} pace={600} keepsZoom />
      <MapTypeSwitch terrain mapType={mapType} onChange={setMapType} style={styles.types} />
      <View style={styles.speed}>
        <Text
          maxFontSizeMultiplier={1.2}
          variant="display"
          weight="black"
          color={followedColor(vehicle)}
          style={styles.speedText}
        >
          {speedText(spe)}
        </Text>
        <Text maxFontSizeMultiplier={1.2} variant="caption" style={styles.unit}>
          km/h
        </Text>
      </View>
      {maxsp > 0 && (
        <View style={styles.limit}>
          <SpeedLimit limit={maxsp} size={40} />
        </View>
      )}
    </View>
  );
}

/**
 * When stacked, the map keeps at least 180 and the lower part gives way. With a height of 600 and
 * 500 wanted below, the map gets 180 and the rest 420. Within that only `panel` shrinks and
 * scrolls, so the controls keep their size. When wide, `tall` lets the panel fill the column and
 * holds the controls at the bottom.
 */
const styles = StyleSheet.create({
  dot: { width: 10, height: 10, borderRadius: 5, marginLeft: 4 },
  body: { flex: 1 },
  wide: { flexDirection: 'row' },
  below: { flexShrink: 1 },
  side: { width: 340 },
  map: { flexGrow: 1, flexShrink: 0, flexBasis: 180, overflow: 'hidden' },
  types: { position: 'absolute', top: 8, right: 8 },
  speed: {
    position: 'absolute',
    left: 8,
    bottom: 8,
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: 5,
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: 10,
    backgroundColor: '#000000cc',
    pointerEvents: 'none',
  },
  speedText: { fontVariant: ['tabular-nums'] },
  unit: { color: '#999' },
  limit: { position: 'absolute', right: 8, bottom: 8, pointerEvents: 'none' },
  panel: { flexGrow: 0, flexShrink: 1 },
  tall: { flexGrow: 1 },
  readings: { gap: 6, padding: 8 },
  controls: { paddingTop: 8, paddingHorizontal: 8, borderTopWidth: StyleSheet.hairlineWidth },
  actions: { flexDirection: 'row' },
});
