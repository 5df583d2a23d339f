import type { TextKey } from '@/core/i18n';
import { TONES } from '@/kit';

import type { AdminStatus } from '../socket/types';

interface StateLook {
  label: TextKey;
  color: string;
}

const OPENING: StateLook = { label: 'Connecting…', color: TONES.amber };
const CLOSED: StateLook = { label: 'Disconnected', color: TONES.red };

export const STATES: Readonly<Record<AdminStatus, StateLook>> = {
  idle: CLOSED,
  disconnected: CLOSED,
  connecting: OPENING,
  authenticating: OPENING,
  connected: { label: 'Connected', color: TONES.green },
};

export const linkColor = (isLinked: boolean) => (isLinked ? TONES.green : TONES.gray);

/** Of a processor or a buffer that fills: percent. */
export const loadColor = (percent: number) => (percent > 85 ? TONES.red : percent > 60 ? TONES.amber : TONES.green);
