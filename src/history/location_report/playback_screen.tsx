/*
 * Replays the recorded positions of a vehicle over a period that can be changed on the screen. The
 * report loads points in pages, and the map, the bars, the controls and the list share those
 * points and one player. The player's index says which point is current, so a step from any of
 * them reaches the others without passing through this screen's state.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useKeyName } from '@/core/state/current';
import { Icon } from '@/core/theme/icon';
import type { Period } from '@/core/time/periods';
import { FEATURE_COLORS } from '@/fleet/shared/colors';
import { useVehicleName } from '@/fleet/shared/vehicle_name';
import { VehicleTitle } from '@/fleet/shared/vehicle_title';
import { Empty, LoadedView, PeriodBar, Screen } from '@/kit';

import { shortDay } from '../shared/format';
import { usePeriod } from '../shared/period';
import { TracePlayer } from '../trace/player';
import { Controls } from './controls';
import { PointBars } from './point_bars';
import { PointList } from './point_list';
import { useReport } from './report';
import { ReportMap } from './report_map';

/** Milliseconds between two points at speed 1. */
const STEP = 1000;
/** Always the same one, so that nothing is drawn again for it. */
const NO_POINTS: readonly never[] = [];

/** Every position that a vehicle recorded over a period, one by one. */
export function PlaybackScreen(props: ScreenProps<'Playback'>) {
  const { vindex, date1, time1, date2, time2 } = props.route.params;
  // The route's values are made part of the key, so opening the screen with another vehicle or
  // period starts over with new state and a new player.
  return <LocationReport key={useKeyName([vindex, date1, time1, date2, time2])} {...props} />;
}

function LocationReport({ route, navigation }: ScreenProps<'Playback'>) {
  const { vindex = 0 } = route.params;
  const tag = useVehicleName(route.params) ?? '';
  const t = useT();
  const [period, setPeriod] = usePeriod(route.params);
  const report = useReport(vindex, period);
  // Until data is there, and after a failed load, the children get an empty list and not the
  // points of an earlier period.
  const points = report.data ?? NO_POINTS;
  const player = usePlayer(points.length);
  // The player goes back to the first point before the period changes, so the new points are not
  // entered at the old position.
  const show = (next: Period) => {
    player.drag(0);
    setPeriod(next);
  };
  return (
    <Screen
      title={<VehicleTitle tag={tag} />}
      sign={<Icon name="playbacks" size={18} color={FEATURE_COLORS.playback} />}
      onBack={() => navigation.goBack()}
      scroll={false}
    >
      <PeriodBar past bounded writeDay={shortDay} period={period} onChange={show} />
      <ReportMap points={points} player={player} />
      <PointBars points={points} player={player} />
      <Controls player={player} count={points.length} hasMore={report.hasMore} />
      <LoadedView
        of={report}
        failure={t('Cannot contact server.')}
        empty={<Empty glyph="playbacks" title={t('No data')} />}
      >
        {() => <PointList points={points} player={player} pages={report} />}
      </LoadedView>
    </Screen>
  );
}

function usePlayer(count: number) {
  // The initializer function makes one player for the life of the screen; a bare `new` here would
  // build another on each render.
  const [player] = useState(() => new TracePlayer(0, 1, { step: STEP, startsOver: false }));
  // The cleanup of the second effect stops the player when the screen loses focus and also when it
  // is unmounted.
  const isFocused = useIsFocused();
  // Runs again as each page comes in, which lets the player go on into the newly loaded points.
  useEffect(() => player.setCount(count), [player, count]);
  // The screen stays in the page while another one covers it.
  useEffect(() => (isFocused ? () => player.stop() : undefined), [player, isFocused]);
  return player;
}
