import { View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Text, useTones } from '@/kit';

import { dateTimeLabel, PV_DANGER, PV_OK } from '../kit';
import { Card } from '../shared/card';
import { CallButton } from './call_button';
import type { SosStatus, SosTimes } from './sos_status';

const NOT_SENT = 'SOS not sent — call the control centre';
const CALL = 'Your SOS is saved on the phone and will be sent as soon as the network returns.';

/** In words that hold for each stage: whoever waits for help must know whether it is coming. */
const SAYS: Readonly<Record<SosStatus['stage'], { color: string; title: TextKey; text?: TextKey }>> = {
  sending: { color: PV_DANGER, title: 'Sending your SOS…' },
  waiting: { color: PV_DANGER, title: 'SOS waiting for network — call the control centre', text: CALL },
  failing: {
    color: PV_DANGER,
    title: NOT_SENT,
    text: 'The server does not take it at the moment. The phone keeps trying.',
  },
  signed_out: { color: PV_DANGER, title: NOT_SENT, text: 'Your session has ended. Sign in again and it will be sent.' },
  refused: {
    color: PV_DANGER,
    title: NOT_SENT,
    text: 'The server refused it. Hold the button again to send it once more.',
  },
  sent: { color: PV_DANGER, title: 'SOS sent — waiting for the control centre' },
  handled: { color: PV_OK, title: 'SOS handled by the control centre' },
  closed: { color: PV_OK, title: 'SOS closed by the control centre' },
};

export function SosCard({ status, phone }: { status: SosStatus | undefined; phone: string }) {
  const t = useT();
  const { ink } = useTones();
  const says = status && SAYS[status.stage];
  return (
    // It is there before it says anything, since a screen reader tells only what changes in it.
    <View aria-live="assertive">
      {says && (
        <Card accent={says.color}>
          <Text variant="title" weight="heavy" color={ink(says.color)}>
            {t(says.title)}
          </Text>
          {says.text ? <Text>{t(says.text)}</Text> : null}
          {'raisedAt' in status ? <Times {...status} /> : <CallButton phone={phone} />}
        </Card>
      )}
    </View>
  );
}

/** Two of them only where the call had to wait. */
function Times({ raisedAt, sentAt = raisedAt }: SosTimes) {
  const t = useT();
  const [raised, sent] = [dateTimeLabel(raisedAt), dateTimeLabel(sentAt)];
  return (
    <>
      {raised !== sent && <Text tone="quiet">{`${t('SOS triggered')} ${raised}`}</Text>}
      <Text tone="quiet">{`${t('Sent at')} ${sent}`}</Text>
    </>
  );
}
