import { useT } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { useWrite } from '@/core/state/write';
import { useAskBeforeLeaving } from '@/kit';
import { MessageBar } from '@/kit/conversation/message_bar';
import { useOutgoing } from '@/kit/conversation/outgoing';

import { addObservation } from '../api/activities';
import type { useThread } from './use_thread';

interface ObservationComposerProps {
  feedbackId: number;
  thread: ReturnType<typeof useThread>;
}

/** It holds what is typed, so that a key draws none of the bubbles again. */
export function ObservationComposer({ feedbackId, thread }: ObservationComposerProps) {
  const t = useT();
  const { write, busy } = useWrite();
  const outgoing = useOutgoing(thread.loaded.data?.flow, (said) => said.text);
  const { text, field } = outgoing;
  useAskBeforeLeaving(text !== '');

  const send = () => {
    const arrived = outgoing.send();
    write(() => addObservation(feedbackId, text), {
      refused: 'Could not send',
      unreachable: MAY_EXIST,
      ended: thread.loaded.reloadQuietly,
      done() {
        arrived();
        thread.added(text);
      },
    });
  };
  return (
    <MessageBar {...field} placeholder={t('Add an observation…')} onSend={text ? send : undefined} sending={busy} />
  );
}
