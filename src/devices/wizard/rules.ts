/** What follows from a change of the record, and which camera channels it names. */
import type { Row } from '@/core/server/read';

import { isInstalled, numberValue, type DeviceConfig } from '../api/trackers/device_config';
import { SERVICE_MODES } from './options';

/** Shares another vehicle's tracker: it has no fuel and no buzzer of its own. */
export const isClone = ({ is_clone }: Row) => numberValue(is_clone, 0) === 1;

/** The server computes consumption only where there is something to measure it on. */
const consMode = (fuel_meter: unknown) => (numberValue(fuel_meter, -1) >= 0 ? 1 : 0);

export const withFuelMode = (config: DeviceConfig): DeviceConfig => ({
  ...config,
  cons_mode: consMode(config.fuel_meter),
});

/** Half of one and half of another would leave a tracker that nobody hears, or that reports at the wrong times. */
export const TOGETHER = [
  { kinds: ['gprs_ip'], fields: ['gprs_port', 'gprs_udp'] },
  { kinds: ['gprs_apn'], fields: ['gprs_user', 'gprs_passw'] },
  { kinds: ['vt_mode'], fields: ['intervals', 'static_intervals'] },
  { kinds: ['tank_model'], fields: ['tank_volume'] },
  { kinds: ['dvr_sensors'], fields: ['dvr_channels_mask'] },
] as const;

/** What shows without a key to it. */
export const sayChoice = ({ gprs_ip, gprs_apn }: Row) => [gprs_ip, gprs_apn].filter(Boolean).join(' · ');

/** A change with all that it brings about. */
export function withEffects(patch: Row): Row {
  const mode = SERVICE_MODES.find(({ value }) => 'vt_mode' in patch && value === numberValue(patch.vt_mode, 0));
  return {
    ...patch,
    ...('fuel_meter' in patch && { cons_mode: consMode(patch.fuel_meter) }),
    ...(mode && { intervals: mode.intervals, static_intervals: mode.static_intervals }),
  };
}

/** What the record has room to name. */
const MOST_CHANNELS = 32;

/** How many cameras there can be: as many as were typed, else those that the tracker's model has. */
export function channelCount({ dvr_sensors, dvr_sensors_default }: Row): number {
  const counts = [numberValue(dvr_sensors, 0), numberValue(dvr_sensors_default, 0)];
  return Math.floor(counts.find((count) => count >= 1) ?? 8);
}

/** A mask of 0 stands for all of them. */
export function hasChannel({ dvr_channels_mask }: Row, channel: number): boolean {
  const mask = numberValue(dvr_channels_mask, 0);
  return mask === 0 || isInstalled(mask, channel);
}

/** The mask once a channel is connected or taken off; without its last one it stands for all again. */
export function switchChannel(config: Row, channel: number): number {
  const full = 2 ** Math.min(channelCount(config), MOST_CHANNELS) - 1;
  const mask = numberValue(config.dvr_channels_mask, 0) || full;
  // Bits are computed with a sign, which the highest channel would set.
  const next = (mask ^ (1 << (channel - 1))) >>> 0;
  return next === full ? 0 : next;
}
