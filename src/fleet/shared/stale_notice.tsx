import { useState } from 'react';

import { useT } from '@/core/i18n';
import { useNetworkStatus } from '@/core/server/network_status';
import { hasSessionEnded } from '@/core/server/replies';
import { formatTime } from '@/core/time/days';
import { useEachSecond } from '@/core/time/each_second';
import { msSince } from '@/core/time/since';
import { OldNotice } from '@/kit';

import type { VehicleRecord } from '../api/vehicles';
import { useVehicles } from './vehicle_provider';

/** The fleet is read every 30 s: two reads have failed by then. */
export const OLD_AFTER = 75_000;
/** How long the first reading may take before what the phone kept is called old. */
const FIRST_READ = 6_000;

interface StaleNoticeProps {
  /** When the vehicles were last read, in ms; 0 for those that the phone kept. */
  readAt: number;
  /** In ms. */
  oldAfter?: number;
  /** Those that show, whose newest position dates them where `readAt` can't. */
  kept?: readonly VehicleRecord[];
  /** Why they could not be read. */
  failed?: unknown;
  floating?: boolean;
}

/** Says from when the vehicles are, once that is long ago, or that the phone is offline. */
export function StaleNotice({ readAt, oldAfter = OLD_AFTER, kept = [], failed, floating }: StaleNoticeProps) {
  const t = useT();
  const isOnline = useNetworkStatus();
  const [shownAt] = useState(() => Date.now());
  const isOld = useEachSecond(() => msSince(readAt || shownAt) > (readAt ? oldAfter : FIRST_READ));
  if (isOnline && !isOld) return null;
  if (isOnline && hasSessionEnded(failed)) return <OldNotice floating={floating} failed={failed} />;
  const since = isOld && (readAt ? formatTime(new Date(readAt)) : newestFix(kept));
  // An answer that is still on its way is late, and no more.
  const why = isOnline ? (failed ? t('Cannot contact server.') : '') : t('Offline');
  const when = since ? `${t('Last update')} ${since}` : '';
  // On a map there is room for one of the two.
  const text = !when || !why ? when || why : !floating ? `${why} (${when})` : isOnline ? when : why;
  if (!text) return null;
  return <OldNotice floating={floating} text={text} />;
}

/** The same on the live map, which is not drawn again for it. */
export function FleetNotice() {
  const { vehicles, lastFetchAt, failed } = useVehicles('vehicles', 'lastFetchAt', 'failed');
  return <StaleNotice floating readAt={lastFetchAt} kept={vehicles} failed={failed} />;
}

function newestFix(vehicles: readonly VehicleRecord[]) {
  const newest = vehicles.reduce((last, { dt = '' }) => (dt > last ? dt : last), '');
  return newest.slice(5, 16);
}
