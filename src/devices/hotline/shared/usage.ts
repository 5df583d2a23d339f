/** What a tracker's figures mean for whoever looks after it. */
import { TONES } from '@/core/theme/tones';

import type { GprsDevice } from '../../api/hotline/gprs';

/** Below it a vehicle's battery is about to fail. */
const LOW_BATTERY = 11;

/** The used part of the data that the SIM card may use, in whole percent; 0 for one without a limit. */
export const usedPercent = ({ gprs_vol, gprs_limit }: Pick<GprsDevice, 'gprs_vol' | 'gprs_limit'>) =>
  gprs_limit > 0 ? Math.round((gprs_vol / gprs_limit) * 100) : 0;

export function usageColor(percent: number) {
  if (percent >= 100) return TONES.red;
  if (percent >= 80) return TONES.orange;
  return percent >= 50 ? TONES.yellow : TONES.green;
}

export const hasUsedAll = ({ gprs_vol, gprs_limit }: GprsDevice) => gprs_limit > 0 && gprs_vol >= gprs_limit;

/** 0 stands for a battery that is not told. */
export const isBatteryLow = ({ battv }: GprsDevice) => battv > 0 && battv < LOW_BATTERY;
