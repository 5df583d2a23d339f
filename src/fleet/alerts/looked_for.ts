import { useLoad } from '@/core/state/load';
import { finder } from '@/core/text/finder';

import { ALARMS_AT_ONCE, fetchAlerts, type AlarmRow } from '../api/alarms';
import { useVehicles } from '../shared/vehicle_provider';
import type { AlertsQuery } from './alerts_store';

/** A search that finds more vehicles than these is still being typed. */
const FEW = 5;

interface LookedFor {
  /** The part of a name, once the typing has paused. */
  search: string;
  /** The vehicle that is open. */
  vindex: number | undefined;
}

/**
 * The alarms, by vehicle, of those that the user looks for: the server is asked for them where the list ends before its
 * oldest ones. Nothing is asked while `cut`, what that list answers, is undefined.
 */
export function useLookedFor(cut: AlertsQuery | undefined, { search, vindex }: LookedFor) {
  const { allVehiclesRef } = useVehicles('allVehiclesRef');
  const keyOf = (what: string | number | undefined) => (cut && what ? [cut.from, cut.to, cut.codes, what] : null);
  const read = async (vehicles: readonly number[]) => {
    const { from, to, codes } = cut!;
    const ask = async (vs: number) => [vs, await fetchAlerts(from, to, { aid: codes, vs })] as const;
    const lists = await Promise.all(vehicles.map(ask));
    return new Map(lists.filter(([, alarms]) => alarms.length < ALARMS_AT_ONCE));
  };

  const found = useLoad(keyOf(search), () => {
    const isFound = finder(search);
    const called = allVehiclesRef.current.filter(({ tag }) => isFound(tag));
    return read(called.length > FEW ? [] : called.map((vehicle) => vehicle.vindex));
  });
  const isThere = vindex !== undefined && found.data?.has(vindex);
  const opened = useLoad(keyOf(isThere ? undefined : vindex), () => read([vindex!]));
  return {
    byVehicle: new Map<number, readonly AlarmRow[]>([...(found.data ?? []), ...(opened.data ?? [])]),
    looking: found.loading || opened.loading,
  };
}
