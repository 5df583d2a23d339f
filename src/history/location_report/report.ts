import { usePages } from '@/core/state/pages';
import type { Period } from '@/core/time/periods';
import { getPlaybackPoints } from '@/fleet/api/history';

/** A vehicle's recorded positions over a period, page after page to the last. */
export function useReport(vindex: number, { firstDay, from, lastDay, to }: Period) {
  const [first, last] = [`${firstDay} ${from}:00`, `${lastDay} ${to}:59`];
  return usePages(
    [vindex, first, last],
    async ({ start, limit }) => ({ rows: await getPlaybackPoints(vindex, first, last, start, limit) }),
    { size: 2000, whole: true, once: true },
  );
}
