import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';

import { navigate } from '@/core/navigation/navigation';
import { useBack } from '@/core/navigation/use_back';
import { useAuth } from '@/core/session/session';
import { useStore } from '@/core/state/store';
import { useTheme } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';
import { useInsets } from '@/kit/frame/insets';
import { MapView } from '@/platform/map';
import { storage } from '@/platform/storage';

import type { ConnectionStatus } from '../api/history';
import { ConnectionChartModal } from '../shared/connection/connection_chart';
import { FleetNotice } from '../shared/stale_notice';
import { useVehicles } from '../shared/vehicle_provider';
import { watchConnectivity } from './connectivity_check';
import { VehicleLayers } from './markers/vehicle_layers';
import { EDGE, MapButton } from './panels/floating';
import { FollowPanel } from './panels/follow_panel';
import { GroupPanel } from './panels/group_panel';
import { SearchPanel } from './panels/search_panel';
import { StatusChips } from './panels/status_chips';
import { TopBar } from './panels/top_bar';
import { GeozoneCard, WaypointCard } from './places/place_cards';
import { GeozoneLayer, WaypointLayer } from './places/place_layers';
import { useMapPlaces } from './places/use_map_places';
import { VehicleInfoSheet } from './sheet';
import { SHEET_PART, standsBeside } from './sheet/room';
import { useMapFocus } from './use_map_focus';
import { MapControls } from './view/map_controls';
import { MapTypePanel } from './view/map_type_panel';
import { useMapView, type MapViewControl } from './view/use_map_view';
import { ZoomReadout } from './view/zoom_readout';

const PREF_AUTO_INFOWINDOW = 'torvane_pref_auto_infowindow';

/** Where the vehicles are, now. */
export function MapScreen() {
  const { theme } = useTheme();
  const view = useMapView();
  return (
    <View style={[styles.screen, { backgroundColor: theme.colors.background }]}>{view && <LiveMap view={view} />}</View>
  );
}

function LiveMap({ view }: { view: MapViewControl }) {
  const { theme, isDark } = useTheme();
  const { setSelectedGroupId } = useVehicles();
  const { camera, takeMap } = view;
  const focus = useMapFocus(camera);
  const places = useMapPlaces();
  const { filter, selected, followed } = useStore(focus.state);
  const [panel, setPanel] = useState<'groups' | 'types' | 'search'>();
  const [isChartOpen, setChartOpen] = useState(false);
  const status = useConnectivity(() => setChartOpen(true));
  const opensSheet = useAutoInfo();
  const isInView = useIsFocused();
  const insets = useInsets();
  const windowHeight = useWindowDimensions().height;
  const isLow = standsBeside(windowHeight);
  const belowChips = insets.top + (isLow ? 110 : 140);
  const [heights, setHeights] = useState({ top: 0, bottom: 0 });

  const toggle = (name: typeof panel) => setPanel(panel === name ? undefined : name);
  const closePanel = () => setPanel(undefined);
  useBack(isInView && Boolean(panel || places.point || places.zone || selected), () => {
    if (panel) closePanel();
    else if (places.point || places.zone) places.closeCards();
    else focus.clear();
  });
  const leaveFor = (open: () => void) => {
    focus.clear();
    open();
  };
  const card = places.point ? (
    <WaypointCard point={places.point} onClose={() => places.openPoint()} />
  ) : places.zone ? (
    <GeozoneCard zone={places.zone} onClose={() => places.openZone()} />
  ) : null;

  return (
    <>
      <MapView
        key={isDark ? 'dark' : 'light'}
        ref={takeMap}
        style={StyleSheet.absoluteFill}
        initialRegion={view.initialRegion}
        mapType={view.mapType}
        showsTraffic={view.showsTraffic}
        dark={isDark}
        showsUserLocation
        loadingColor={theme.colors.background}
        onRegionChangeComplete={view.rested}
        onPress={() => {
          if (panel === 'search') closePanel();
          focus.clear();
          places.closeCards();
        }}
      >
        {places.zones && <GeozoneLayer zones={places.geozones} camera={camera} onPress={places.openZone} />}
        {places.points && <WaypointLayer points={places.waypoints} onPress={places.openPoint} />}
        <VehicleLayers focus={focus} camera={camera} />
      </MapView>

      {panel !== 'search' && (
        <MapControls
          camera={camera}
          top={followed ? Math.max(belowChips, insets.top + heights.top + 2 * EDGE) : belowChips}
          bottom={(selected && !isLow ? windowHeight * SHEET_PART : heights.bottom) + EDGE}
          typesOpen={panel === 'types'}
          onTypes={() => toggle('types')}
        >
          {!selected && places.geozones.length > 0 && (
            <MapButton
              icon="mapstops"
              label="Geozones"
              active={places.zones}
              onPress={places.toggleZones}
              onLongPress={places.reloadZones}
            />
          )}
          {!selected && places.waypoints.length > 0 && (
            <MapButton
              icon="location4"
              label="Waypoints"
              active={places.points}
              accent={TONES.amber}
              onPress={places.togglePoints}
            />
          )}
        </MapControls>
      )}

      <View
        style={[styles.dock, isLow && styles.lowDock]}
        onLayout={({ nativeEvent }) => setHeights((last) => ({ ...last, bottom: nativeEvent.layout.height + EDGE }))}
      >
        <MapButton icon="search" label="Search" active={panel === 'search'} onPress={() => toggle('search')} />
        {card}
        <ZoomReadout camera={camera} />
      </View>

      {(panel === 'groups' || panel === 'types') && (
        <Pressable aria-hidden tabIndex={-1} style={StyleSheet.absoluteFill} onPress={closePanel} />
      )}
      {panel === 'types' && (
        <View style={[styles.types, { top: belowChips }]}>
          <MapTypePanel view={view} onClose={closePanel} />
        </View>
      )}

      <View style={[styles.top, { top: insets.top + EDGE }]}>
        {followed ? (
          <View
            style={styles.followed}
            onLayout={({ nativeEvent }) => setHeights((last) => ({ ...last, top: nativeEvent.layout.height }))}
          >
            <FollowPanel
              vehicle={followed}
              onCenter={() => void camera.follow(followed)}
              onClose={focus.stopFollowing}
            />
            <FleetNotice />
          </View>
        ) : (
          <View style={styles.bar}>
            <TopBar
              groupsOpen={panel === 'groups'}
              onGroups={() => toggle('groups')}
              onChart={() => setChartOpen(true)}
            />
            <FleetNotice />
          </View>
        )}
        {panel === 'search' ? (
          <SearchPanel
            near={() => camera.region}
            onVehicle={(vehicle) => focus.showFound(vehicle, opensSheet)}
            onPlace={(place) => camera.show(place, 0.01)}
            onClose={closePanel}
          />
        ) : panel === 'groups' ? (
          <GroupPanel
            onChoose={(group) => {
              setSelectedGroupId(group);
              closePanel();
              focus.clear();
            }}
          />
        ) : (
          !followed && <StatusChips filter={filter} onFilter={focus.setFilter} />
        )}
      </View>

      {selected && (
        <VehicleInfoSheet
          vehicle={selected}
          onClose={focus.clear}
          onCenter={(vehicle) => camera.showVehicle(vehicle, 0.005, 0.00125)}
          onFollow={focus.follow}
          onTrace={({ vindex, tag }) => leaveFor(() => navigate('TracePlayback', { vindex, tag }))}
          onDetail={({ vindex }) => leaveFor(() => navigate('VehicleDetail', { vindex }))}
          onCamera={({ vindex, tag, imei, can, chn }) =>
            leaveFor(() => navigate('VehicleCamera', { vindex, tag, imei: imei || can || '', channels: chn ?? 0 }))
          }
          onShowAlert={(latitude, longitude) => focus.showAlert(latitude, longitude)}
        />
      )}
      <ConnectionChartModal
        visible={isChartOpen && isInView}
        onClose={() => setChartOpen(false)}
        initialStatus={status}
      />
    </>
  );
}

/** Checks the fleet's connection while the screen is open; nothing of one account's shows in another. */
function useConnectivity(onFall: () => void) {
  const accountId = useAuth().user?.accid;
  const [held, setHeld] = useState<{ accountId: number; status: ConnectionStatus }>();
  const fall = useEffectEvent(onFall);
  useEffect(() => {
    if (!accountId) return;
    return watchConnectivity({ onStatus: (status) => setHeld({ accountId, status }), onFall: () => fall() });
  }, [accountId]);
  return held?.accountId === accountId ? held?.status : undefined;
}

/** Whether a vehicle that the search found opens its sheet: the user's choice, read when the screen opens. */
function useAutoInfo() {
  const [isOn, setOn] = useState(true);
  useEffect(() => {
    storage.get(PREF_AUTO_INFOWINDOW).then(
      (stored) => setOn(stored !== 'false'),
      () => undefined,
    );
  }, []);
  return isOn;
}

const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden' },
  top: { position: 'absolute', left: EDGE, right: EDGE, gap: 6, pointerEvents: 'box-none' },
  followed: { alignItems: 'flex-start', gap: 6, pointerEvents: 'box-none' },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
    pointerEvents: 'box-none',
  },
  dock: {
    position: 'absolute',
    left: EDGE,
    right: EDGE,
    bottom: EDGE,
    alignItems: 'flex-end',
    gap: 8,
    pointerEvents: 'box-none',
  },
  lowDock: { flexDirection: 'row-reverse' },
  types: { position: 'absolute', right: EDGE + 44 + 8, bottom: EDGE, pointerEvents: 'box-none' },
});
