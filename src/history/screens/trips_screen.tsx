/*
 * Lists one vehicle's trips over a chosen period, with totals above them and ways on to the trace
 * and the location report. The period is the state that drives the rest: a change in the bar
 * changes both the key given to useLoad and what getTrace is asked for. The rows that come back
 * feed the totals, the cards and the spans handed to the next screen.
 */
import { useState } from 'react';

import { useLoad } from '@/core/current';
import { glyphMap } from '@/core/glyph_map';
import { useT } from '@/core/i18n';
import { getTrace, type TripRow } from '@/fleet/api/history';
import { Empty, Failed, IconButton, List, Loading, StatBand, UI_GLYPHS } from '@/shell/kit';
import type { ScreenProps } from '@/shell/navigation';

import { OldNotice } from '../components/old_notice';
import { PeriodBar } from '../components/period_bar';
import { VehiclePage } from '../components/vehicle_page';
import { formatMinutes } from '../format';
import { openingPeriod } from '../trace/period';
import { totalsOf } from '../trace/totals';
import { TripCard } from '../trips/trip_card';
import { spanOf } from '../trips/trip_texts';

/** What one vehicle drove over a period, trip by trip. */
export function TripsScreen({ route, navigation }: ScreenProps<'Trips'>) {
  const { vindex, tag = '' } = route.params;
  const t = useT();
  // The function is passed uncalled, so React runs it for the first render only and later renders
  // keep what the user chose.
  const [period, setPeriod] = useState(openingPeriod);
  const { firstDay, from, lastDay, to } = period;
  // The key holds the same five values as the request. One left out could leave the trips of an
  // earlier choice on show.
  const { data, loading, failed, reload } = useLoad([vindex, firstDay, from, lastDay, to], () =>
    getTrace(vindex, firstDay, from, lastDay, to),
  );
  // For the list and its two ends only. Totals and the refresh spinner use data itself, where
  // undefined still differs from an empty answer.
  const trips = data ?? [];
  // Without trips both are undefined and the report button is left out; with a single trip both
  // are that trip.
  const [first, last] = [trips[0], trips.at(-1)];
  const renderTrip = (trip: TripRow, position: number) => {
    // The trip is both the start and the end of its own span. The period goes along with its days
    // unchanged but its times widened to 00:00 and 23:59.
    const span = spanOf(trip, trip, { ...period, from: '00:00', to: '23:59' });
    return (
      <TripCard
        trip={trip}
        position={position}
        withDay={firstDay !== lastDay}
        onPress={() => navigation.navigate('TracePlayback', { vindex, tag, ...span, tripIndex: position })}
      />
    );
  };
  return (
    <VehiclePage
      icon="travel_plan"
      color="#f5b80c"
      tag={tag}
      onBack={() => navigation.goBack()}
      actions={
        <>
          <IconButton glyph={UI_GLYPHS.refresh} label="Refresh" onPress={reload} disabled={loading} />
          {first && last && (
            <IconButton
              glyph={glyphMap.playbacks}
              label="Location report"
              color="#cc0000"
              style={{ backgroundColor: '#cc000020' }}
              onPress={() => navigation.navigate('Playback', { vindex, tag, ...spanOf(first, last, period) })}
            />
          )}
        </>
      }
    >
      <PeriodBar period={period} onChange={setPeriod} />
      <Totals trips={data} />
      {data && failed && <OldNotice />}
      <List
        data={trips}
        keyOf={(_, position) => position}
        renderItem={renderTrip}
        empty={
          loading ? (
            <Loading accent="#3b82f6" />
          ) : failed ? (
            <Failed text={t('Cannot contact server.')} onRetry={reload} />
          ) : (
            <Empty glyph={glyphMap.travel_plan} title={t('No trips for this day')} />
          )
        }
        onRefresh={reload}
        refreshing={loading && data !== undefined}
      />
    </VehiclePage>
  );
}

/**
 * Computes from an empty list while trips is undefined, then has known put a dash in place of
 * every figure. A list that was read and is empty shows 0 trips instead.
 */
function Totals({ trips }: { trips: readonly TripRow[] | undefined }) {
  const { distance, moving, stopped } = totalsOf(trips ?? []);
  // Nothing is known yet, which is not the same as nothing driven.
  const known = (value: string | number) => (trips ? value : '—');
  return (
    <StatBand
      items={[
        { label: 'Trips', value: known(trips?.length ?? 0) },
        { label: 'km', value: known(distance.toFixed(1)), color: '#3b82f6' },
        { label: 'Moving', value: known(formatMinutes(moving)), color: '#22c55e' },
        { label: 'Stop', value: known(formatMinutes(stopped)), color: '#f59e0b' },
      ]}
    />
  );
}
