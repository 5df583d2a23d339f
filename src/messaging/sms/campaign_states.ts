import type { TextKey } from '@/core/i18n';
import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import type { CampaignAction, SmsCampaign } from '../api/sms';

interface CampaignState {
  color: string;
  /** In the order of their buttons. */
  actions: readonly CampaignAction[];
}

const PAUSED = '#f5b80c';
const CANCELLED = '#c0392b';
const UNKNOWN: CampaignState = { color: '#6b7280', actions: [] };

const STATES = new Map<string, CampaignState>([
  ['draft', { color: UNKNOWN.color, actions: ['start'] }],
  ['scheduled', { color: '#3498db', actions: ['cancel'] }],
  ['running', { color: TONES.darkGreen, actions: ['pause', 'cancel'] }],
  ['paused', { color: PAUSED, actions: ['resume', 'cancel'] }],
  ['completed', { color: TONES.darkGreen, actions: [] }],
  ['cancelled', { color: CANCELLED, actions: [] }],
]);

export const stateOf = ({ status }: SmsCampaign) => STATES.get(status) ?? UNKNOWN;

interface ActionLook {
  label: TextKey;
  color: string;
  glyph?: GlyphName;
  /** Of the question before what can't be taken back. */
  question?: TextKey;
}

/** Labels are texts for `t`. */
export const ACTIONS: Readonly<Record<CampaignAction, ActionLook>> = {
  start: { label: 'Start', color: TONES.darkGreen, glyph: 'paperplane', question: 'Start Campaign' },
  pause: { label: 'Pause', color: PAUSED },
  resume: { label: 'Resume', color: TONES.darkGreen, question: 'Resume Campaign' },
  cancel: { label: 'Cancel¦the campaign', color: CANCELLED, question: 'Cancel Campaign' },
};

/** How many messages have gone out, and their share of all in percent. The server counts a delivered one as sent no more. */
export function progressOf({ sent, delivered, recipients }: SmsCampaign) {
  const done = sent + delivered;
  return { done, percent: recipients > 0 ? Math.min(100, (100 * done) / recipients) : 0 };
}
