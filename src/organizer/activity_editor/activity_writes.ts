import { MAY_EXIST } from '@/core/server/failure_texts';
import { Refused } from '@/core/server/replies';
import type { Unanswered, Undo } from '@/core/state/merging';
import { changeRecord, recordMaker } from '@/core/state/record_writes';
import { htmlToText } from '@/kit/values/html_text';

import {
  createFeedback,
  getFeedback,
  listFeedback,
  updateFeedback,
  type FeedbackFields,
  type OrganizerClient,
} from '../api/activities';
import { EVERYBODY } from '../api/employees';
import { EMPTY_FILTERS } from '../api/filters';

const fieldsIn = ({ clientid, type, action, vindex }: FeedbackFields): FeedbackFields => ({
  clientid,
  type,
  action,
  vindex,
});

/** `sent` remembers what got no answer, as long as the form is open. */
export const changeActivity = (
  id: number,
  was: FeedbackFields,
  edited: FeedbackFields,
  { sent, undo }: { sent: Unanswered; undo: Undo<FeedbackFields> },
) =>
  changeRecord({
    of: id,
    was: fieldsIn(was),
    edited,
    async read() {
      const now = await getFeedback(id);
      return now && fieldsIn(now);
    },
    send: (activity) => updateFeedback(id, activity),
    sent,
    // The vehicle is the customer's.
    together: [{ kinds: ['clientid'], fields: ['vindex'] }],
    undo,
  });

const NEWEST = { employeeId: EVERYBODY, onlyNew: false, query: '', filters: EMPTY_FILTERS, start: 0, limit: 50 };

/** Makes one activity, however often that is tried. The list has no ids of what it is about, but the customer's name. */
export function activityMaker(clients: readonly OrganizerClient[]) {
  const make = recordMaker(async () =>
    (await listFeedback(NEWEST)).rows.map(({ id, client, action }) => ({ id, client, action: htmlToText(action) })),
  );
  return (activity: FeedbackFields & { report: string }) => {
    const client = clients.find(({ id }) => id === activity.clientid)?.name ?? '';
    return make(
      { ...activity, client },
      () => createFeedback(activity),
      // It has come, but not with what was typed since.
      () => Promise.reject(new Refused(MAY_EXIST)),
    );
  };
}
