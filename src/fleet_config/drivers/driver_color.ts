import { TONES } from '@/core/theme/tones';

import type { Driver } from '../api/drivers';

const PALETTE = [
  TONES.red,
  TONES.orange,
  TONES.amber,
  TONES.green,
  '#10b981',
  '#06b6d4',
  TONES.blue,
  '#6366f1',
  TONES.violet,
  '#ec4899',
] as const;

/** The same for a name on every phone, and for everybody who bears it. */
export function driverColor({ id, drivername }: Pick<Driver, 'id' | 'drivername'>): string {
  const name = drivername || String(id);
  let hash = 0;
  for (let at = 0; at < name.length; at++) hash = (Math.imul(hash, 31) + name.charCodeAt(at)) | 0;
  return PALETTE[Math.abs(hash) % PALETTE.length]!;
}
