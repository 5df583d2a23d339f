import { useState } from 'react';

import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { navigate, type ScreenProps } from '@/core/navigation/navigation';
import { removeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { Empty, IconButton, LoadedView, Screen, UI_GLYPHS, useTones } from '@/kit';

import { deleteFeedback, getFeedback } from '../api/activities';
import { classOf } from '../shared/classifications';
import { ObservationComposer } from './observation_composer';
import { Observations } from './observations';
import { useThread } from './use_thread';

/** The thread of one customer activity. */
export function OrganizerFlowScreen({ route }: ScreenProps<'OrganizerFlow'>) {
  const t = useT();
  // An address may lack it.
  const feedbackId = route.params?.feedbackId ?? 0;
  const thread = useThread(feedbackId);
  const activity = thread.loaded.data;
  // What was being written goes with the activity: nobody is asked whether to leave it.
  const [isDeleted, setDeleted] = useState(false);
  return (
    <Screen
      title={activity?.client || route.params?.title || t('Activity')}
      align="start"
      scroll={false}
      actions={activity?.editable && <ActivityButtons feedbackId={feedbackId} onDeleted={() => setDeleted(true)} />}
      footer={activity !== null && !isDeleted && <ObservationComposer feedbackId={feedbackId} thread={thread} />}
    >
      <LoadedView
        of={thread.loaded}
        withReason
        empty={<Empty glyph="ticket" title={t('Activity not found')} subtitle={t('It may have been deleted.')} />}
      >
        {({ flow, category }) => <Observations flow={flow} color={classOf(category).color} thread={thread} />}
      </LoadedView>
    </Screen>
  );
}

function ActivityButtons({ feedbackId, onDeleted }: { feedbackId: number; onDeleted: () => void }) {
  const t = useT();
  const { error, quiet } = useTones();
  const { toast } = useAppAlert();
  const { write, busy } = useWrite();
  const remove = () => {
    const isLeft = async () => (await getFeedback(feedbackId)) !== null;
    write(() => removeRecord(() => deleteFeedback(feedbackId), isLeft), {
      ask: {
        title: t('Delete this activity?'),
        text: t('The feedback and all its observations will be removed.'),
        accept: t('Delete'),
        danger: true,
      },
      refused: 'Could not delete',
      done() {
        onDeleted();
        toast(t('Deleted'), { type: 'success' });
      },
      back: true,
    });
  };
  return (
    <>
      <IconButton
        glyph={UI_GLYPHS.edit}
        label="Edit activity"
        color={quiet}
        onPress={() => navigate('OrganizerFeedbackEdit', { feedbackId })}
      />
      <IconButton glyph={UI_GLYPHS.del} label="Delete" color={error} disabled={busy} onPress={remove} />
    </>
  );
}
