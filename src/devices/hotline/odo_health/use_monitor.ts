/*
 * Holds the state behind the odometer screen: the open anomalies as loaded, the result of the last
 * analysis that may cover them, and the writes that change either. An analysis fills the covering
 * list, a rebuild removes its vehicle from both, and reading the open ones again drops the cover.
 * Writes may run side by side, so an analysis has to allow for rebuilds that are confirmed while
 * it is under way.
 */
import { useRef, useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { fill, useT } from '@/core/i18n';
import { failureInWords } from '@/core/server/failure_texts';
import { useLoad } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { fmtDateTime } from '@/kit';

import {
  analyzeOdo,
  fixAllOdo,
  fixOdoVehicle,
  getOdoStatus,
  listOdoAnomalies,
  type OdoAnomaly,
  type OdoStatus,
} from '../../api/hotline/odometer';

const MOST = 200;

/**
 * The vehicle's number stands in for a missing tag: 42 without one becomes #42.
 */
export const tagOf = ({ vehicleTag, vindex }: OdoAnomaly) => vehicleTag || `#${vindex}`;

/** The anomalies that show, open ones or those of the last analysis, and what is done about them. */
export function useMonitor() {
  const t = useT();
  const title = t('ODO Health Monitor');
  const open = useLoad('open', () => listOdoAnomalies('OPEN', MOST));
  // Undefined means that the open ones show. An empty array is a result of its own, an analysis
  // that found nothing, and shows as an empty list.
  const [found, setFound] = useState<readonly OdoAnomaly[]>();
  const [status, setStatus] = useState<OdoStatus | null>(null);
  /** Since the last analysis began, which may still report them. */
  const rebuilt = useRef(new Set<number>());
  const { write, running } = useWrite({ parallel: true });
  const failure = { title, refused: 'Failed' as const };
  /** Of what changes nothing. */
  const unread = { ...failure, unreachable: 'Cannot contact server.' as const };

  const readOpen = () => {
    // Dropped first, or the rows of the analysis would go on hiding the ones being read.
    setFound(undefined);
    open.reload();
  };

  const analyze = (filter: { days: number; customer: number }) =>
    write(
      async () => {
        // Has to come before the request: cleared after it, the set would lose the vehicles
        // rebuilt in the meantime.
        rebuilt.current.clear();
        const anomalies = await analyzeOdo(filter);
        // What was found shows, however it stands with the count of the healthy ones.
        const [counted] = await Promise.allSettled([getOdoStatus(filter.customer)]);
        return { anomalies, counted };
      },
      {
        ...unread,
        key: 'analyze',
        done({ anomalies, counted }) {
          // If vehicle 42 is rebuilt while the analysis runs, the answer may still contain it; the
          // set keeps it from coming back into the list.
          setFound(anomalies.filter(({ vindex }) => !rebuilt.current.has(vindex)));
          if (counted.status === 'fulfilled') setStatus(counted.value);
          else Alert.alert(title, t(failureInWords(counted.reason, failure)));
        },
      },
    );

  const rebuild = (anomaly: OdoAnomaly) => {
    const { vindex, anomalyStartDate } = anomaly;
    // The rebuild starts from this date, so without one there is nothing to send.
    if (!anomalyStartDate) return Alert.alert(title, t('No rebuild date on this anomaly.'));
    // Drops the other anomalies of the same vehicle as well, as the rebuild is of the vehicle.
    const others = (anomalies: readonly OdoAnomaly[]) => anomalies.filter((one) => one.vindex !== vindex);
    write(() => fixOdoVehicle(vindex, anomalyStartDate), {
      ...failure,
      ask: {
        title: t('Rebuild odometer'),
        text: `${tagOf(anomaly)} — ${fill(t('Rebuild from {0} ?'), fmtDateTime(anomalyStartDate))}`,
        accept: t('Rebuild'),
      },
      key: rebuilding(anomaly),
      about: tagOf(anomaly),
      tell: { title, text: t('Rebuild initiated.') },
      ended: open.reloadQuietly,
      done() {
        rebuilt.current.add(vindex);
        open.change(others);
        // Stays undefined when no analysis is showing; an empty array here would hide the open
        // ones.
        setFound((last) => last && others(last));
      },
    });
  };

  /** Counts first what would be rebuilt, of all accounts, and asks. */
  const rebuildAll = () =>
    write(() => fixAllOdo(true), {
      ...unread,
      key: 'fixall',
      done({ successCount }) {
        // Ends here when the count is 0, without asking for consent to do nothing.
        if (!successCount) return Alert.alert(title, t('No vehicle eligible for automatic fix.'));
        write(() => fixAllOdo(false), {
          ...failure,
          ask: {
            title: t('Fix all'),
            text: `${fill(t('{0} vehicles would be rebuilt.'), successCount)} ${t('Proceed?')}`,
            accept: t('Proceed'),
            danger: true,
          },
          key: 'fixall',
          tell: (report) => ({
            title,
            text: `${report.successCount} ${t('rebuilt')} · ${report.failCount} ${t('failed')}`,
          }),
          ended: readOpen,
        });
      },
    });

  // While an analysis shows, a failure of the open list is hidden, as it says nothing about the
  // rows on display. Reloading leads back to the open ones in both cases.
  return {
    title,
    of: found ? { ...open, data: found, failed: undefined, reload: readOpen } : { ...open, reload: readOpen },
    status,
    analyze,
    rebuild,
    rebuildAll,
    busy: running.length > 0,
    // Knows the keys analyze and fixall, and those made by rebuilding.
    isRunning: (key: string) => running.includes(key),
  };
}

export type Monitor = ReturnType<typeof useMonitor>;

/**
 * One key per vehicle, such as fix-42, lets a card tell its own rebuild from the others.
 */
export const rebuilding = ({ vindex }: OdoAnomaly) => `fix-${vindex}`;
