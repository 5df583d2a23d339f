import { useLoad } from '@/core/state/load';
import { getCameraDevInfo } from '@/fleet/api/cameras';

import { canauxEquipes } from '../shared/channels';

export interface CameraChannels {
  /** The channels that have a camera, ascending; never empty. */
  cables: number[];
  /** How many channels the unit has, fitted or not; 0 while nobody knows. */
  total: number;
  /** Null until the unit has been described. */
  isJtt: boolean | null;
  imei: string;
  /** The description has been answered, be it with nothing. */
  ready: boolean;
}

/** What the opener knows of a vehicle's unit wins over the unit's description. */
export function useCameraChannels(vindex: number, channels?: number, imei?: string): CameraChannels {
  const { data: unit, loading } = useLoad(vindex, () => getCameraDevInfo(vindex), { once: true });
  const total = channels || unit?.channelsCount || 0;
  return {
    cables: canauxEquipes(total, unit?.mask),
    total,
    isJtt: unit?.isJtt ?? null,
    imei: imei || unit?.imei || '',
    ready: !loading,
  };
}
