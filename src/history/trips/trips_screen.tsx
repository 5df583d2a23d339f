/*
 * Lists what a vehicle drove in the chosen period, with totals above, and opens the playback of
 * one trip or of them all. The period drives everything: the bar changes it, the new values set
 * off another load, and the totals, the list and the header button all draw on that one result.
 * Times handed to the playback pages come from the trips themselves, with the period filling gaps.
 */
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { Icon } from '@/core/theme/icon';
import { getTrace, type TripRow } from '@/fleet/api/history';
import { FEATURE_COLORS, STATE_COLORS } from '@/fleet/shared/colors';
import { useVehicleName } from '@/fleet/shared/vehicle_name';
import { VehicleTitle } from '@/fleet/shared/vehicle_title';
import { Empty, IconButton, LoadedList, PeriodBar, Screen, StatBand, TONES, UI_GLYPHS } from '@/kit';

import { HISTORY_COLORS } from '../kit';
import { formatMinutes, shortDay } from '../shared/format';
import { usePeriod } from '../shared/period';
import { totalsOf } from '../shared/totals';
import { TripCard } from './trip_card';
import { spanOf, spanWithStop } from './trip_texts';

/** What one vehicle drove over a period, trip by trip. */
export function TripsScreen({ route, navigation }: ScreenProps<'Trips'>) {
  const { vindex } = route.params;
  const tag = useVehicleName(route.params) ?? '';
  const t = useT();
  const [period, setPeriod] = usePeriod();
  const { firstDay, from, lastDay, to } = period;
  // The list repeats each value that the request takes; one left out could change without a new
  // load.
  const loaded = useLoad([vindex, firstDay, from, lastDay, to], () => getTrace(vindex, firstDay, from, lastDay, to));
  const { data, loading, reload } = loaded;
  // Without a result this is an empty list, so `first` and `last` are undefined and the report
  // button is absent. With a single trip both are the same row.
  const trips = data ?? [];
  const [first, last] = [trips[0], trips.at(-1)];
  const renderTrip = (trip: TripRow, position: number) => {
    // The row after this one is taken as the next trip in time, so the rows must stay in the order
    // they were driven. The last row has no next, and its stop runs to the end of the period.
    const span = spanWithStop(trip, trips[position + 1], period);
    // `tripIndex` is the position in this whole list, counted from 0: the card read out as "Trip
    // 2" passes 1.
    return (
      <TripCard
        trip={trip}
        position={position}
        withDay={firstDay !== lastDay}
        onPress={() => navigation.navigate('TracePlayback', { vindex, tag, ...span, tripIndex: position })}
      />
    );
  };
  // The report spans from the first start to the last stop through `spanOf`, without the
  // standstill that a single trip's span adds. `Totals` gets `data` and not `trips`, since the
  // empty list would hide that nothing is loaded.
  return (
    <Screen
      title={<VehicleTitle tag={tag} />}
      sign={<Icon name="travel_plan" size={18} color={FEATURE_COLORS.trips} />}
      onBack={() => navigation.goBack()}
      scroll={false}
      actions={
        <>
          <IconButton glyph={UI_GLYPHS.refresh} label="Refresh" onPress={reload} disabled={loading} />
          {first && last && (
            <IconButton
              glyph="playbacks"
              label="Location report"
              color={FEATURE_COLORS.playback}
              style={{ backgroundColor: `${FEATURE_COLORS.playback}20` }}
              onPress={() => navigation.navigate('Playback', { vindex, tag, ...spanOf(first, last, period) })}
            />
          )}
        </>
      }
    >
      <PeriodBar past bounded writeDay={shortDay} period={period} onChange={setPeriod} />
      <Totals trips={data} />
      <LoadedList
        of={loaded}
        keyOf={(_, position) => position}
        renderItem={renderTrip}
        failure={t('Cannot contact server.')}
        empty={<Empty glyph="travel_plan" title={t('No trips for this day')} />}
      />
    </Screen>
  );
}

function Totals({ trips }: { trips: readonly TripRow[] | undefined }) {
  // Sums over an empty list keep this from failing before the load; `known` then hides them behind
  // a dash.
  const { distance, moving, stopped } = totalsOf(trips ?? []);
  // Nothing is known yet, which is not the same as nothing driven.
  const known = (value: string | number) => (trips ? value : '—');
  return (
    <StatBand
      items={[
        { label: 'Trips', value: known(trips?.length ?? 0) },
        { label: 'km', value: known(distance.toFixed(1)), color: HISTORY_COLORS.distance },
        { label: 'Moving', value: known(formatMinutes(moving)), color: STATE_COLORS.moving },
        // Stops are counted after trips: without one the vehicle may have stood all day.
        { label: 'Stop', value: trips?.length ? formatMinutes(stopped) : '—', color: TONES.amber },
      ]}
    />
  );
}
