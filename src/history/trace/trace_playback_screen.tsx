import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import type { Period } from '@/core/time/periods';
import { useVehicleName } from '@/fleet/shared/vehicle_name';
import { Empty, Failed, Loading } from '@/kit';

import { usePeriod } from '../shared/period';
import { TraceFrame, type FrameProps } from './frame';
import { LoadedTrace, type TraceChoices } from './loaded_trace';
import { loadTrace } from './trace';

/** What one vehicle did over a period: its trips on a map, and a player that goes through its recorded positions. */
export function TracePlaybackScreen({ route, navigation }: ScreenProps<'TracePlayback'>) {
  const { vindex = null, tripIndex } = route.params ?? {};
  const tag = useVehicleName(route.params) ?? '';
  const t = useT();
  const [period, setPeriod, isFirst] = usePeriod(route.params);
  // They outlast the loads, as the user chose them.
  const [choices, setChoices] = useState<TraceChoices>({ tab: 'trips', mapType: 'standard', speed: 1 });
  const { firstDay, lastDay, from, to } = period;
  const { data, loading, failed, reload } = useLoad(
    vindex === null ? null : [vindex, firstDay, lastDay, from, to],
    () => loadTrace(vindex ?? 0, period),
    // Whoever follows a way on the map would lose their place.
    { once: true },
  );

  const frame: FrameProps = {
    tag,
    period,
    onPeriod(next: Period) {
      setPeriod(next);
      // The same period again is read anew.
      reload();
    },
    onBack: () => navigation.goBack(),
    onReport: () =>
      navigation.navigate('Playback', {
        vindex: vindex ?? undefined,
        tag,
        date1: firstDay,
        date2: lastDay,
        time1: from,
        time2: to,
      }),
  };
  if (loading || !data) {
    return (
      <TraceFrame {...frame}>
        {loading ? (
          <Loading text={t('Loading trace...')} />
        ) : failed ? (
          <Failed text={t('Cannot contact server.')} failed={failed} onRetry={reload} />
        ) : (
          <Empty title={t('No trip this day')} />
        )}
      </TraceFrame>
    );
  }
  return (
    <LoadedTrace
      trace={data}
      vindex={vindex ?? 0}
      // The position counts in the period that the screen was opened with.
      tripIndex={isFirst ? tripIndex : undefined}
      failed={failed}
      choices={choices}
      onChoose={(change) => setChoices((before) => ({ ...before, ...change }))}
      frame={frame}
    />
  );
}
