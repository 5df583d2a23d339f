import type { TextKey } from '@/core/i18n';
import { table } from '@/core/text/table';

import type { GuardState } from '../engine/state';
import { PV_ACCENT, PV_DANGER, PV_OK, PV_WARN } from '../kit';

/** Texts for `t`. */
const KIND_LABEL = table<TextKey>({
  sos: 'SOS',
  positions: 'Positions',
  instruction_ack: 'Order read receipt',
  patrol_start: 'Patrol start',
  patrol_visit: 'Checkpoint scan',
  patrol_complete: 'Patrol end',
  incident_create: 'Incident',
  incident_attach: 'Photo',
});
export const kindLabel = (kind: string) => KIND_LABEL[kind] ?? '';

/** What waits and what was refused, and how that stands: a colour, a number where there is one, and a text for `t`. */
export function deliverySummary({ outbox, online }: Pick<GuardState, 'outbox' | 'online'>) {
  const pending = outbox.filter(({ state }) => state === 'PENDING');
  const refused = outbox.filter(({ state }) => state === 'DEAD');
  const state = { pending, refused, count: 0 };
  if (!online) return { ...state, color: PV_WARN, says: 'No network' };
  const color = refused.length ? PV_DANGER : PV_ACCENT;
  if (pending.length) return { ...state, color, count: pending.length, says: 'to send' };
  if (refused.length) return { ...state, color, count: refused.length, says: 'failed' };
  return { ...state, color: PV_OK, says: 'Everything is sent' };
}

const TOLERATED = 5 * 60_000;

/** By how many minutes the phone's clock is wrong, either way; 0 when it is close enough. */
export const minutesOff = (clockSkewMs: number) =>
  Math.abs(clockSkewMs) > TOLERATED ? Math.round(Math.abs(clockSkewMs) / 60_000) : 0;
