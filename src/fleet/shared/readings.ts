import type { TextKey } from '@/core/i18n';
import type { GlyphName } from '@/core/theme/icon';

import type { VehiclePower, VehicleRecord } from '../api/vehicles';

/** A value as it is shown; `isBad` when it needs attention. */
export interface Reading {
  value: string;
  /** Shown after the value, as in "42 L (61%)". */
  extra?: string;
  isBad?: boolean;
}

export const LOW_VOLTAGE = 11.5;

export function fuelReading({ fuel, unit, level }: VehiclePower = {}): Reading | undefined {
  if (fuel === undefined) return undefined;
  return { value: `${fuel} ${unit || 'L'}`, extra: level === undefined ? undefined : `(${level}%)` };
}

export const voltageReading = ({ vbatt }: VehiclePower = {}): Reading | undefined =>
  vbatt === undefined ? undefined : { value: `${vbatt.toFixed(1)} V`, isBad: vbatt < LOW_VOLTAGE };

export const temperatureReading = ({ ain1 }: VehiclePower = {}): Reading | undefined =>
  ain1 === undefined || ain1 <= 0 ? undefined : { value: `${ain1}°C`, isBad: ain1 > 100 };

/** In km/h; a vehicle that has never reported has −1. */
export const speedText = (spe = 0) => Math.max(0, spe).toFixed(0);

export const distanceText = (km: number | undefined) => (km === undefined ? '---' : `${km.toFixed(1)} km`);

export const odometerText = (km = 0) => (km > 0 ? `${km.toFixed(0)} km` : '---');

/** As the tracker sent them, also where it has no fix. */
export const coordinatesText = ({ lt = 0, lg = 0 }: Pick<VehicleRecord, 'lt' | 'lg'>) =>
  `${lt.toFixed(6)}, ${lg.toFixed(6)}`;

interface Input {
  label: TextKey;
  /** Shown after the label. */
  count?: number;
  icon: GlyphName;
  isOn: boolean;
}

/** The inputs and outputs that every tracker has. */
export function inputsOf({ pw = {} }: VehicleRecord): Input[] {
  return [
    { label: 'ACC', icon: 'key', isOn: pw.acc === 1 },
    { label: 'Engine', icon: 'engine', isOn: pw.eng === 1 },
    { label: 'GPS', count: pw.satView || undefined, icon: 'satellite2', isOn: pw.sat === 1 },
    { label: 'GPRS', icon: 'signal', isOn: pw.gprs === 1 },
    // Some trackers only say that they have one, others how full it is.
    { label: 'Battery', icon: 'battery', isOn: (pw.batt ?? 0) > 0 },
    { label: 'Output 1', icon: 'lock', isOn: pw.ou1 === 1 },
  ];
}

/** What the camera screens are given. */
export const cameraParams = ({ vindex, tag, imei, can, chn = 0 }: VehicleRecord) => ({
  vindex,
  tag,
  imei: imei || can || '',
  channels: chn,
});
