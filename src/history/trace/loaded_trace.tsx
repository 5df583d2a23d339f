/*
 * Puts a loaded trace on screen: the map, the key figures, a tabbed panel and the sheets that open
 * over them. One camera and one player are made on the first render; the player's index moves the
 * camera, and map, tabs and dialog all work on that same player. Hidden trips, the profile's view
 * and the open sheet live here and end with the component, while tab, map type and speed belong to
 * the caller. Another trace needs a new mount, or the player would keep the old number of points.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import type { TripAlarm } from '@/fleet/api/history';
import { placeOf } from '@/fleet/shared/place';
import { OldNotice } from '@/kit';
import type { MapType } from '@/platform/map/types';

import { totalsOf, visibleAlarms } from '../shared/totals';
import { TraceCamera } from './camera';
import { TraceFrame, type FrameProps } from './frame';
import { AlertsButton, AlertsSheet } from './panel/alerts';
import { KpiBar } from './panel/kpi_bar';
import { TracePanel, type PanelTab } from './panel/panel';
import { PlaybackTab } from './panel/playback_tab';
import { TripsTab } from './panel/trips_tab';
import { TracePlayer, type PlayerSpeed } from './player';
import { ProfileDialog, ProfileTab } from './profile/profile_tab';
import type { ProfileView } from './profile/window';
import { SummarySheet } from './summary/summary_sheet';
import { hiddenAtFirst, type Trace } from './trace';
import { TraceMap } from './trace_map';

/**
 * Held by the caller, so these can outlast a single trace. onChoose passes only the fields that
 * change, and the caller merges them.
 */
export interface TraceChoices {
  tab: PanelTab;
  mapType: MapType;
  speed: PlayerSpeed;
}

interface LoadedTraceProps {
  trace: Trace;
  vindex: number;
  tripIndex: number | undefined;
  /** Why it could not be read again since. */
  failed: Error | undefined;
  choices: TraceChoices;
  onChoose: (change: Partial<TraceChoices>) => void;
  frame: FrameProps;
}

/** A window lower than this, as a phone's that lies on its side, has no room for a map above the panel. */
const LOW = 480;

/** One load of a trace: what the user does with it ends when another is read. */
export function LoadedTrace({ trace, vindex, tripIndex, failed, choices, onChoose, frame }: LoadedTraceProps) {
  const { trips, points } = trace;
  // Built through an initializer so that one camera lasts over all renders. A new one each time
  // would forget the map it was given and that it has already begun.
  const [camera] = useState(() => new TraceCamera());
  const player = usePlayer(trace, choices.speed, camera);
  // Trips are known by their position in trips, here as well as in visibleAlarms and showTrip.
  const [hiddenTrips, setHiddenTrips] = useState(() => hiddenAtFirst(trips.length, tripIndex));
  // Kept here and not in the profile tab, which is unmounted when another tab is chosen. The tab
  // and the dialog also share it, so the zoom carries over from one to the other.
  const [view, setView] = useState<ProfileView>({ zoom: 1, viewStart: 0 });
  const [showsAlarms, setShowsAlarms] = useState(true);
  // One value for all three, so no two of them can be open together.
  const [open, setOpen] = useState<'alerts' | 'summary' | 'profile'>();
  const { width, height } = useWindowDimensions();
  const isLow = height < LOW;
  // Beside the map the panel takes half the window but at most 360: a width of 640 gives 320, and
  // 800 gives 360.
  const panelWidth = isLow ? Math.min(width / 2, 360) : width;
  const totals = totalsOf(trips);
  // Leaves out hidden trips, unlike totals. The map and the sheet therefore list the alarms of
  // visible trips, while the number on the button covers all of them.
  const alarms = visibleAlarms(trips, hiddenTrips);
  const close = () => setOpen(undefined);

  // The camera frames the path if it has more than one point and otherwise goes to the start, if
  // placeOf makes a place of it. Coordinates that are missing are passed as 0.
  const showTrip = (position: number) => {
    const { startLat, startLng } = trips[position] ?? {};
    camera.showTrip(trace.paths[position] ?? [], placeOf({ lat: startLat ?? 0, lng: startLng ?? 0 }));
  };
  // The sheet has to go for the map to be seen, and the markers are switched back on so that the
  // alarm is not shown without its own.
  const showAlarm = (alarm: TripAlarm) => {
    close();
    setShowsAlarms(true);
    camera.showAlarm(alarm);
  };
  const profile = {
    points,
    trips,
    hiddenTrips,
    ...view,
    // Both setters build on the view before them, so a zoom and a shift reported together do not
    // undo each other.
    onZoomChange: (zoom: number) => setView((before) => ({ ...before, zoom })),
    onViewStartChange: (viewStart: number) => setView((before) => ({ ...before, viewStart })),
    // Leads to the playback tab because the map is told to show what was played only there. close
    // matters when the seek came from the dialog.
    onSeek(index: number) {
      player.seek(index);
      onChoose({ tab: 'playback' });
      close();
    },
  };

  // Retrying hands the unchanged period to onPeriod, so the caller must take even an equal period
  // as a request to read again.
  return (
    <TraceFrame
      {...frame}
      action={
        <AlertsButton
          count={totals.alarms}
          onMap={showsAlarms}
          onPress={() => setOpen('alerts')}
          onLongPress={() => setShowsAlarms(!showsAlarms)}
        />
      }
    >
      {failed && <OldNotice failed={failed} onRetry={() => frame.onPeriod(frame.period)} />}
      <KpiBar totals={totals} trips={trips.length} onSummary={() => setOpen('summary')} />
      <View style={[styles.body, isLow && styles.beside]}>
        <TraceMap
          {...{ camera, trace, vindex, player, hiddenTrips }}
          alarms={showsAlarms ? alarms : []}
          showsPlayed={choices.tab === 'playback'}
          mapType={choices.mapType}
          onMapType={(mapType) => onChoose({ mapType })}
        />
        <TracePanel width={panelWidth} tab={choices.tab} onTab={(tab) => onChoose({ tab })}>
          {choices.tab === 'trips' && (
            <TripsTab
              trips={trips}
              width={panelWidth}
              hiddenTrips={hiddenTrips}
              onHide={setHiddenTrips}
              onShow={showTrip}
            />
          )}
          {choices.tab === 'playback' && (
            <PlaybackTab
              points={points}
              player={player}
              speed={choices.speed}
              onSpeed={(speed) => onChoose({ speed })}
            />
          )}
          {choices.tab === 'profile' && (
            <ProfileTab player={player} profile={profile} room={panelWidth} onExpand={() => setOpen('profile')} />
          )}
        </TracePanel>
      </View>
      {open === 'alerts' && <AlertsSheet alarms={alarms} onShow={showAlarm} onClose={close} />}
      {open === 'summary' && <SummarySheet tag={frame.tag} trips={trips} totals={totals} onClose={close} />}
      {open === 'profile' && <ProfileDialog player={player} profile={profile} onClose={close} />}
    </TraceFrame>
  );
}

/**
 * The speed given at construction is only the first one; later changes go through setSpeed, so the
 * player keeps its position.
 */
function usePlayer({ points }: Trace, speed: PlayerSpeed, camera: TraceCamera) {
  const [player] = useState(() => new TracePlayer(points.length, speed));
  // Playback stops in the cleanup of the last effect, which runs when focus is lost or the screen
  // unmounts while focused. Coming back does not start it again.
  const isFocused = useIsFocused();
  // follow returns what subscribe gave it, and React calls that as the cleanup, so the camera
  // stops listening on unmount.
  useEffect(() => camera.follow(player, points), [player, points, camera]);
  useEffect(() => player.setSpeed(speed), [player, speed]);
  // The screen stays in the page while another one covers it.
  useEffect(() => (isFocused ? () => player.stop() : undefined), [player, isFocused]);
  return player;
}

const styles = StyleSheet.create({ body: { flex: 1 }, beside: { flexDirection: 'row' } });
