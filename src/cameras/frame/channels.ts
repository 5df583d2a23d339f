import { useLoad } from '@/core/state/load';
import { getCameraDevInfo } from '@/fleet/api/cameras';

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

/** All that a mask can name; a larger count is a server's mistake, and would draw as many buttons. */
const MOST_CHANNELS = 32;

/** Bit n-1 of the mask stands for channel n; a mask of 0 for all of them. */
export const canalEquipe = (channel: number, mask = 0) => !mask || ((mask >>> (channel - 1)) & 1) === 1;

export function canauxEquipes(count: number, mask = 0): number[] {
  const all = Array.from({ length: Math.min(count, MOST_CHANNELS) }, (_, index) => index + 1);
  const fitted = all.filter((channel) => canalEquipe(channel, mask));
  return fitted.length ? fitted : [1];
}

/** What the opener knows of a vehicle's unit wins over the unit's description. */
export function useCameraChannels(vindex: number, channels?: number, imei?: string): CameraChannels {
  const { data: unit, loading } = useLoad(vindex, () => getCameraDevInfo(vindex));
  const total = channels || unit?.channelsCount || 0;
  return {
    cables: canauxEquipes(total, unit?.mask),
    total,
    isJtt: unit?.isJtt ?? null,
    imei: imei || unit?.imei || '',
    ready: !loading,
  };
}
