import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { Empty, LoadedView, Screen } from '@/kit';

import { getFeedback, listClients } from '../api/activities';
import { listTypes } from '../api/activity_types';
import { ActivityForm } from './activity_form';

/** Makes a customer activity, or changes what one is about. */
export function OrganizerFeedbackEditScreen({ route }: ScreenProps<'OrganizerFeedbackEdit'>) {
  const t = useT();
  const id = route.params?.feedbackId ?? 0;
  const loaded = useLoad(id, () => readAll(id));
  // Without what it is about there is no form: saving an empty one would empty the activity.
  if (loaded.data) return <ActivityForm id={id} {...loaded.data} />;
  return (
    <Screen title={t(id ? 'Edit activity' : 'New activity')}>
      <LoadedView
        of={loaded}
        withReason
        empty={<Empty glyph="ticket" title={t('Activity not found')} subtitle={t('It may have been deleted.')} />}
      />
    </Screen>
  );
}

async function readAll(id: number) {
  const [clients, types, opened] = await Promise.all([listClients(), listTypes(), id ? getFeedback(id) : undefined]);
  return opened === null ? null : { clients, types, opened };
}
