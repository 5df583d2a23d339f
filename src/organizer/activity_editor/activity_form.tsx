/*
 * Holds the form that makes an activity or edits one, the presence of `opened` deciding between
 * the two. The typed values live in a draft. On saving they become fields, which go either to
 * `changeActivity` along with the values as they were opened, or to the maker with the report
 * added. Both ways run through the same `write`, whose busy flag holds the screen and the save bar
 * meanwhile.
 */
import { useState } from 'react';

import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { useDraft } from '@/core/state/forms';
import { agreeToUndo, useWrite, type Agree } from '@/core/state/write';
import { SaveBar, Screen, useAskBeforeLeaving } from '@/kit';

import type { EditedFeedback, FeedbackFields, OrganizerClient } from '../api/activities';
import type { OrganizerActivityType } from '../api/activity_types';
import { draftOf, fieldsOf, isTechnical, lacksOf } from './activity_draft';
import { ActivityFields } from './activity_fields';
import { activityMaker, changeActivity } from './activity_writes';

interface ActivityFormProps {
  /** 0 for a new one. */
  id: number;
  opened?: EditedFeedback;
  clients: readonly OrganizerClient[];
  types: readonly OrganizerActivityType[];
}

export function ActivityForm({ id, opened, clients, types }: ActivityFormProps) {
  const t = useT();
  const { toast } = useAppAlert();
  const form = useDraft(id, draftOf(opened));
  const { write, busy } = useWrite();
  // Kept in state so that repeated attempts go through the same maker; one built on each render
  // would share nothing with the attempt before.
  const [make] = useState(() => activityMaker(clients));
  const [sent] = useState(() => new Map<string, unknown[]>());
  useAskBeforeLeaving(form.changed, undefined, busy);
  const technical = isTechnical(form.values.type, types, opened);

  const save = () => {
    const fields = fieldsOf(form.values, technical, opened);
    const report = form.values.report.trim();
    // A customer who is not among `clients` gives undefined, not an error.
    const clientOf = ({ clientid }: Partial<FeedbackFields>) => clients.find(({ id: one }) => one === clientid)?.name;
    const client = clientOf(fields);
    // Only an edit makes use of `agree`: a new activity has nobody else's change to undo.
    const store = (agree: Agree): Promise<unknown> =>
      opened
        ? changeActivity(id, opened, fields, { sent, undo: agreeToUndo(agree, t, client, clientOf) })
        : make({ ...fields, report });
    // Without an answer a new activity may still have been stored, hence `MAY_EXIST` for that case
    // alone.
    write(store, {
      about: client,
      refused: 'Could not save',
      unreachable: opened ? undefined : MAY_EXIST,
      done() {
        form.saved();
        toast(t(opened ? 'Updated' : 'Activity created'), { type: 'success' });
      },
      back: true,
    });
  };
  return (
    <Screen
      held={busy}
      title={t(opened ? 'Edit activity' : 'New activity')}
      footer={
        <SaveBar
          title={t(opened ? 'Save changes' : 'Create activity')}
          glyph={opened ? 'pencil' : 'mplus'}
          lacking={lacksOf(form.values, technical, !opened)}
          saving={busy}
          onPress={save}
        />
      }
    >
      <ActivityFields form={form} isNew={!opened} technical={technical} clients={clients} types={types} />
    </Screen>
  );
}
