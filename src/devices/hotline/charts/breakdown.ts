/** The figures that a sample of trackers gives. */
import { TONES } from '@/core/theme/tones';
import { readDate } from '@/core/time/days';

import type { GprsDevice } from '../../api/hotline/gprs';
import { hasUsedAll, isBatteryLow } from '../shared/usage';

const HOUR = 3_600_000;
/** Of the longest lists. */
const MOST = 8;

/**
 * Trackers without a connection, by the hours since their last one: `from` is in, `to` is not. `period` is what the
 * analyser then shows. Labels are texts for `t`.
 */
export const OFFLINE_BUCKETS = [
  { label: 'Offline < 6H', color: TONES.yellow, period: 0, from: 0, to: 6 },
  { label: 'Offline 6-24H', color: TONES.orange, period: 6, from: 6, to: 24 },
  { label: 'Offline 1-3 days', color: TONES.red, period: 24, from: 24, to: 72 },
  { label: 'Offline > 3 days', color: '#991b1b', period: 72, from: 72, to: Infinity },
] as const;

export function breakdown(devices: readonly GprsDevice[], now: number) {
  const offline = devices.filter(({ linked }) => !linked).map((device) => hoursSilent(device, now));
  const online = devices.length - offline.length;
  const types = new Map<string, number>();
  for (const { dev_type } of devices) types.set(dev_type || '—', (types.get(dev_type || '—') ?? 0) + 1);
  return {
    size: devices.length,
    online,
    rate: devices.length ? Math.round((online / devices.length) * 100) : 0,
    /** One count for each of the buckets. */
    offline: OFFLINE_BUCKETS.map(({ from, to }) => offline.filter((hours) => hours >= from && hours < to).length),
    usedAll: devices.filter(hasUsedAll).length,
    lowBattery: devices.filter(isBatteryLow).length,
    mostUsed: highest(devices.map(({ tag, gprs_vol }) => ({ label: tag, value: gprs_vol }))).filter(
      ({ value }) => value > 0,
    ),
    types: highest([...types].map(([label, value]) => ({ label, value }))),
  };
}

/** A date that is missing or none says nothing of a connection: such a tracker counts among the longest silent. */
function hoursSilent({ last_connect }: GprsDevice, now: number) {
  const date = readDate(last_connect);
  return date ? Math.max(0, now - date.getTime()) / HOUR : Number.MAX_VALUE;
}

const highest = (rows: { label: string; value: number }[]) => rows.sort((a, b) => b.value - a.value).slice(0, MOST);
