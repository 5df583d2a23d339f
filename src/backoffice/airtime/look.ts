import type { TextKey } from '@/core/i18n';
import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { parseLoc } from '@/fleet/shared/formatted_loc';

import { REFILL_STATUS, type AirtimeRefill } from '../api/airtime/refills';

export const REFILL_GLYPH: GlyphName = 'businessfinanceloanpaymentsalary';
export const SCRIPT_GLYPH: GlyphName = 'list';
export const SCRIPT_COLOR = '#7c3aed';

interface StateLook {
  label: TextKey;
  color: string;
}

const WAITING: StateLook = { label: 'To execute', color: TONES.amber };
const FAILED: StateLook = { label: 'Failed', color: TONES.red };
const DONE: StateLook = { label: 'Done', color: TONES.green };

export function statusLook({ status }: AirtimeRefill) {
  if (status === REFILL_STATUS.PENDING) return WAITING;
  return status === REFILL_STATUS.FAILED ? FAILED : DONE;
}

export const linkLook = ({ connected }: AirtimeRefill): StateLook =>
  connected ? { label: 'Online', color: TONES.green } : { label: 'Offline', color: TONES.gray };

export const vehicleName = ({ tag, vindex }: AirtimeRefill) => tag || `#${vindex}`;

/** Where the tracker is, without the marks that the server sets between the parts of a place. */
export function placeText({ loc }: AirtimeRefill) {
  const { distance, location, zone } = parseLoc(loc);
  return loc && [distance, location, zone].filter(Boolean).join(' · ');
}
