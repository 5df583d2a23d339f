import { useState } from 'react';

import { Alert, useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { removeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { EndList } from '@/kit/conversation/end_list';

import { deleteObservation, getObservation } from '../api/activities';
import { ObservationBubble } from './observation_bubble';
import { ObservationEditor } from './observation_editor';
import type { Said, useThread } from './use_thread';

interface ObservationsProps {
  flow: readonly Said[];
  color: string;
  thread: ReturnType<typeof useThread>;
}

/** What was said about an activity, oldest first; the user's own can be changed. */
export function Observations({ flow, color, thread }: ObservationsProps) {
  const t = useT();
  const { toast } = useAppAlert();
  const { write, running } = useWrite({ parallel: true });
  const [edited, edit] = useState<Said>();

  const remove = ({ id }: Said) => {
    const isLeft = async () => (await getObservation(id)) !== null;
    write(() => removeRecord(() => deleteObservation(id), isLeft), {
      ask: { title: t('Delete observation?'), text: t('This cannot be undone.'), accept: t('Delete'), danger: true },
      key: String(id),
      refused: 'Could not delete',
      ended: thread.loaded.reloadQuietly,
      done() {
        thread.removed(id);
        toast(t('Deleted'), { type: 'success' });
      },
    });
  };
  // A touch beside the dialog chooses neither.
  const select = (said: Said) =>
    Alert.alert(t('Observation'), t('Edit or delete this observation?'), [
      { text: t('Delete'), style: 'cancel', onPress: () => remove(said) },
      { text: t('Edit'), onPress: () => edit(said) },
    ]);

  return (
    <>
      <EndList
        items={flow}
        renderItem={(said) => (
          <ObservationBubble
            said={said}
            isFirst={said.key === flow[0]?.key}
            color={color}
            busy={said.id === edited?.id || running.includes(String(said.id))}
            onSelect={select}
          />
        )}
      />
      {edited && <ObservationEditor key={edited.id} said={edited} thread={thread} onClose={() => edit(undefined)} />}
    </>
  );
}
