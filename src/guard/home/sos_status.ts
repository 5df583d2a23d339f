import type { GuardState } from '../engine/state';

export type SosStatus =
  /** On its way, waiting for the network, for the server or for a new sign-in, or refused. */
  | { stage: 'sending' | 'waiting' | 'failing' | 'signed_out' | 'refused' }
  /** Delivered, then taken in hand by the control centre, then closed there. */
  | ({ stage: 'sent' | 'handled' | 'closed' } & SosTimes);

export interface SosTimes {
  raisedAt: string;
  /** Not known of one that was raised on another phone. */
  sentAt?: string;
}

type Known = Pick<GuardState, 'sos' | 'profile' | 'profileAt' | 'clockSkewMs' | 'outbox' | 'online'>;

const CLOSED_IS_TOLD_FOR = 12 * 3600_000;

/** Where the guard's last call for help stands; undefined when there is none to speak of. */
export function sosStatus({ sos, profile, profileAt, clockSkewMs, outbox, online }: Known): SosStatus | undefined {
  if (sos?.state === 'QUEUED') {
    // Nothing is queued yet while the phone looks for its position.
    const item = outbox.find(({ id }) => id === sos.client_uuid);
    if (item?.state === 'DEAD') return { stage: 'refused' };
    if (!online || item?.lastCode === 'NETWORK') return { stage: 'waiting' };
    if (item?.lastCode === 'NOT_AUTHENTICATED') return { stage: 'signed_out' };
    return { stage: item?.attempts ? 'failing' : 'sending' };
  }

  const own = sos && { raisedAt: sos.device_ts, sentAt: sos.sent_at };
  // A profile that was read before this SOS can still name an earlier one, which somebody has taken in hand.
  const open = profile?.open_sos;
  const isOfNow = (raisedAt: string) =>
    !sos || open?.id === sos.alarm_id || Date.parse(raisedAt) >= Date.parse(sos.device_ts) + clockSkewMs;
  if (open && isOfNow(open.raised_at)) {
    // The server dates the alarm by the first call that has reached it, which may have waited for hours.
    const times = own && open.id === sos.alarm_id ? own : { raisedAt: open.raised_at };
    return { stage: open.state === 'NEW' ? 'sent' : 'handled', ...times };
  }

  if (!own) return undefined;
  if (sos.state === 'SENT') return { stage: 'sent', ...own };
  const isPast = (profileAt ?? 0) - Date.parse(sos.device_ts) > CLOSED_IS_TOLD_FOR;
  return isPast ? undefined : { stage: 'closed', ...own };
}
