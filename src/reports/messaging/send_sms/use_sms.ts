/*
 * Holds the SMS being written and sends it once the user has accepted the cost. The difficulty is
 * a sending without a clear answer: deliver then notes how much of the allowance was used before,
 * and sending stays barred until the allowance has been read again. Comparing the two figures
 * tells whether the SMS was probably charged.
 */
import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT, type TextKey } from '@/core/i18n';
import { gotNoAnswer, Refused } from '@/core/server/replies';
import { useChoices } from '@/core/state/choices';
import { useLoad } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { vehicleOptions } from '@/fleet/shared/vehicle_options';
import { partsOf } from '@/messaging/shared/sms_parts';

import { getSmsQuota, sendDirectSms, type DirectSms } from '../../api/sms';
import { labelsOf } from '../frame/choices';
import { isExhausted, NO_CREDIT } from './allowance';

/**
 * A refusal is told by the code the server gives. The text for no answer doesn't speak of a
 * failure, as a second try could be billed twice.
 */
const FAILURES = {
  refused: 'Failed',
  reasons: { _NO_CREDIT_: NO_CREDIT, _NO_ACCOUNT_: 'This account has no SMS allowance configured.' },
  unreachable:
    'The server did not answer, and the SMS may have been sent. Check the allowance before sending it again.',
} as const;

/** The SMS that is being written, the allowance that pays for it, and its sending. */
export function useSms() {
  const t = useT();
  const title = t('Send SMS');
  const quota = useLoad(0, getSmsQuota);
  const vehicles = useChoices(vehicleOptions);
  const { write, busy } = useWrite();
  const [draft, setDraft] = useState({ vehicle: 0, number: '', text: '', signature: '' });
  /** The SMS used before a sending of which nobody knows whether it was carried out. */
  const [usedBefore, setUsedBefore] = useState<number>();

  const { vehicle, number, text, signature } = draft;
  const parts = partsOf(text);
  const [recipient = ''] = vehicle ? labelsOf([vehicle], vehicles.options) : [t('No vehicle')];
  // After a failed read quota.data can still hold an older figure, which settles no doubt.
  const isKnown = !quota.reading && !quota.failed;
  const inDoubt = usedBefore !== undefined;

  const deliver = (sms: DirectSms) => {
    // A new attempt starts without the doubt of the last one.
    setUsedBefore(undefined);
    return sendDirectSms(sms).catch((failure: unknown) => {
      // A refusal that names no reason may come from a gateway before the server.
      if (gotNoAnswer(failure) || (failure instanceof Refused && !failure.message)) setUsedBefore(quota.data?.cur);
      // Thrown on, so that write still sees the failure and tells it.
      throw failure;
    });
  };
  const send = () => {
    const to = vehicle ? '' : number.trim();
    const msg = text.trim();
    if (!msg) return Alert.alert(title, t('The message is empty.'));
    if (!vehicle && !to) return Alert.alert(title, t('Give a number, or pick a vehicle to reach its current driver.'));
    const whom = to || `${recipient} — ${t('the driver currently assigned')}`;
    const cost = parts > 1 ? `${parts} ${t('SMS will be billed.')}` : t('One SMS will be billed.');
    // The vehicle goes as vindex, with -1 for none, and to is then empty. The allowance is read
    // again when the sending has ended, which is what settles a doubt.
    write(() => deliver({ to, vindex: vehicle || -1, msg, sender: signature.trim() }), {
      ...FAILURES,
      ask: { title, text: `${whom}\n\n${cost}`, accept: t('Send'), danger: true },
      title,
      ended: quota.reloadQuietly,
      // What was typed meanwhile is the next message.
      done: () => setDraft((last) => (last.text === text ? { ...last, text: '' } : last)),
      tell: { title, text: t('Message sent.') },
    });
  };

  return {
    quota,
    vehicles,
    draft,
    // Lays the changes over the latest draft, so two calls before the next render don't undo each
    // other.
    change: (changes: Partial<typeof draft>) => setDraft((last) => ({ ...last, ...changes })),
    parts,
    recipient,
    send,
    sending: busy,
    canSend: quota.data !== undefined && !isExhausted(quota.data) && (isKnown || !inDoubt),
    /** What the allowance says of a sending that is in doubt. */
    warning: inDoubt ? warningOf(usedBefore, isKnown ? quota.data?.cur : undefined) : undefined,
  };
}

/**
 * With 137 used before, 139 now means probably sent, while 137 gives no warning.
 */
function warningOf(usedBefore: number, used: number | undefined): TextKey | undefined {
  if (used === undefined) return 'The last SMS may have been sent. The allowance must be read again first.';
  return used > usedBefore ? 'The allowance has been charged since: the last SMS was probably sent.' : undefined;
}
