import { useState } from 'react';

import { useLoad } from '@/core/state/current';
import { getPlaybackPoints, type PlaybackPoint } from '@/fleet/api/history';

import type { TracePeriod } from '../shared/period';

const PAGE = 2000;

interface Held {
  points: readonly PlaybackPoint[];
  /** The last page was full. */
  hasMore: boolean;
}

/** A vehicle's recorded positions over a period, a page at a time. */
export function useReport(vindex: number, { firstDay, from, lastDay, to }: TracePeriod) {
  const read = async (held: readonly PlaybackPoint[]): Promise<Held> => {
    const [start, end] = [`${firstDay} ${from}:00`, `${lastDay} ${to}:59`];
    const page = await getPlaybackPoints(vindex, start, end, held.length, PAGE);
    return { points: [...held, ...page], hasMore: page.length >= PAGE };
  };
  const { data, loading, failed, reload, change } = useLoad([vindex, firstDay, from, lastDay, to], () => read([]));
  /** What the page on its way continues. */
  const [continued, setContinued] = useState<Held>();

  return {
    points: data?.points ?? NO_POINTS,
    hasMore: data?.hasMore ?? false,
    loading,
    loadingMore: continued !== undefined && continued === data,
    failed,
    reload,
    async loadMore() {
      if (!data?.hasMore || continued === data) return;
      setContinued(data);
      const next = await read(data.points).catch(() => undefined);
      setContinued((last) => (last === data ? undefined : last));
      // The user may look at another period by now, or at this one read anew.
      if (next) change((held) => (held === data ? next : held));
    },
  };
}

/** Always the same one, so that nothing is drawn again for it. */
const NO_POINTS: readonly PlaybackPoint[] = [];
