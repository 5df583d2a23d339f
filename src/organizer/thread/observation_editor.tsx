import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { changeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { TextDialog } from '@/kit';
import { htmlToText } from '@/kit/values/html_text';

import { getObservation, updateObservation } from '../api/activities';
import type { Said, useThread } from './use_thread';

interface ObservationEditorProps {
  said: Said;
  thread: ReturnType<typeof useThread>;
  onClose: () => void;
}

/** Opens once the observation has been read whole, or could not be. */
export function ObservationEditor({ said: { id, text }, thread, onClose }: ObservationEditorProps) {
  const t = useT();
  const { toast } = useAppAlert();
  const { write, busy } = useWrite();
  const { data: whole } = useLoad(id, () => getObservation(id).catch(() => null), { once: true });
  if (whole === undefined) return null;

  const initial = htmlToText(whole?.content ?? '') || text;
  const save = (content: string) => {
    if (content === initial) return onClose();
    // Sent without its attachment, the observation would lose it.
    const send = () =>
      changeRecord({
        of: id,
        was: { content: initial, attachment: '' },
        edited: { content, attachment: '' },
        read: () => getObservation(id),
        send: (observation) => updateObservation({ id, ...observation }),
      });
    write(send, {
      refused: 'Could not update',
      ended: thread.loaded.reloadQuietly,
      done() {
        thread.changed(id, content);
        toast(t('Updated'), { type: 'success' });
      },
      back: onClose,
    });
  };
  return (
    <TextDialog
      title={t('Edit observation')}
      initial={initial}
      multiline
      busy={busy}
      onAccept={save}
      onClose={onClose}
    />
  );
}
