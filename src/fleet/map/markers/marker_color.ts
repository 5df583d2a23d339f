/*
 * Picks a marker's colour, by status first and else by connection and speed, and a label colour to
 * match.
 */
import { TONES } from '@/core/theme/tones';

import type { VehicleRecord } from '../../api/vehicles';
import { STATE_COLORS } from '../../shared/colors';
import { CLASS_COLORS } from '../../shared/vehicle_status';

export function markerColor({ spcss, spe = 0, cnx }: VehicleRecord): string {
  const known = CLASS_COLORS[spcss ?? ''];
  if (known) return known;
  // A missing `cnx` counts as offline, whereas a missing speed counts as 0.
  if (cnx !== 1 || spe === -1) return STATE_COLORS.offline;
  return spe > 2 ? STATE_COLORS.moving : STATE_COLORS.stopped;
}

/** Of the name on a marker of this colour. */
export const labelColor = (color: string) =>
  color === STATE_COLORS.moving || color === STATE_COLORS.offline ? '#000000' : TONES.white;
