import { useState } from 'react';

import { useLoad } from '@/core/state/load';
import { finder } from '@/core/text/finder';
import { compareNames } from '@/kit/values/order';

import { listFuelEvents, type FuelEvent } from '../api/monitoring';
import { useScopeKey } from '../shared/scope_key';
import { loadSelectableVehicles } from '../shared/vehicle_choice';

/** What the server gives at once; it has no further pages. */
export const MOST = 300;
/** So many vehicles are asked for one by one. */
const FEW = 5;

/**
 * The newest events of one type, or of all. A large fleet has as many within two days: of the few vehicles that are
 * `wanted` by name the older ones come too.
 */
export function useFuelLog(type: string, wanted: string) {
  const newest = useLoad(useScopeKey(type), async () => {
    const events = await listFuelEvents({ limit: MOST, event_type: type });
    // A deletion makes the list shorter, but not whole.
    return { events, hasMore: events.length >= MOST };
  });
  const { events = [], hasMore = false } = newest.data ?? {};
  const isBeyond = hasMore && wanted !== '';

  // Once read, the names serve the next search too.
  const [needsNames, setNeedsNames] = useState(false);
  if (isBeyond && !needsNames) setNeedsNames(true);
  const fleet = useLoad(useScopeKey(needsNames ? 'vehicles' : null), loadSelectableVehicles, { once: true });
  const isNamed = finder(wanted);
  const named = isBeyond && fleet.data ? fleet.data.filter(({ name }) => isNamed(name)) : [];
  const asked = named.length <= FEW ? named.map(({ value }) => value) : [];

  const theirs = useLoad(useScopeKey(asked.length ? [type, ...asked] : null), async () => {
    const lists = asked.map((vindex) => listFuelEvents({ limit: MOST, vindex, event_type: type }));
    return (await Promise.all(lists)).flat().sort((one, other) => compareNames(other.event_time, one.event_time));
  });
  const listed = new Set(events.map(({ id }) => id));

  return {
    data: newest.data?.events,
    hasMore,
    /** Of the vehicles that are wanted. */
    older: theirs.data?.filter(({ id }) => !listed.has(id)) ?? [],
    /** What isn't found doesn't exist. */
    isWhole: !hasMore || asked.length > 0,
    loading: newest.loading || theirs.loading || (isBeyond && fleet.loading),
    reading: newest.reading || theirs.reading,
    failed: newest.failed ?? theirs.failed ?? (isBeyond ? fleet.failed : undefined),
    reload() {
      newest.reload();
      theirs.reload();
      if (fleet.failed) fleet.reload();
    },
    reloadQuietly() {
      newest.reloadQuietly();
      theirs.reloadQuietly();
    },
    change(edit: (events: FuelEvent[]) => FuelEvent[]) {
      newest.change((held) => ({ ...held, events: edit(held.events) }));
      theirs.change(edit);
    },
  };
}
