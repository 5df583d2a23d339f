/** What the form of an activity holds, and what becomes of it. */
import type { TextKey } from '@/core/i18n';
import { htmlToText } from '@/kit/values/html_text';

import type { EditedFeedback, FeedbackFields } from '../api/activities';
import type { OrganizerActivityType } from '../api/activity_types';
import { TECHNICAL } from '../shared/classifications';

export interface ActivityDraft {
  /** 0 until one is chosen, as for the type. */
  clientid: number;
  type: number;
  /** -1 for none. */
  vindex: number;
  /** Plain text, unlike the server's. */
  action: string;
  /** What a new activity's thread begins with. */
  report: string;
}

export const draftOf = (opened?: EditedFeedback): ActivityDraft => ({
  clientid: opened?.clientid ?? 0,
  type: opened?.type ?? 0,
  vindex: opened?.vindex ?? -1,
  action: htmlToText(opened?.action ?? ''),
  report: '',
});

/** Whether it names a vehicle. Of a type that is no longer listed the activity itself says it. */
export function isTechnical(type: number, types: readonly OrganizerActivityType[], opened?: EditedFeedback) {
  const listed = types.find(({ id }) => id === type);
  return (listed ?? (type === opened?.type ? opened : undefined))?.category === TECHNICAL;
}

/**
 * The labels of the fields that are still to be filled. An activity keeps a customer or a reason that is no longer there.
 */
export function lacksOf(draft: ActivityDraft, technical: boolean, isNew: boolean): TextKey[] {
  const lacks: (TextKey | false)[] = [
    isNew && draft.clientid <= 0 && 'Customer',
    isNew && draft.type <= 0 && 'Reason',
    technical && draft.vindex <= 0 && 'Vehicle',
    !draft.action.trim() && 'Action',
    isNew && !draft.report.trim() && 'Report',
  ];
  return lacks.filter((label) => label !== false);
}

/** An action that nobody touched stays as it was written, with its formatting. */
export function fieldsOf(draft: ActivityDraft, technical: boolean, opened?: EditedFeedback): FeedbackFields {
  const { clientid, type, vindex, action } = draft;
  const isUntouched = opened !== undefined && action === draftOf(opened).action;
  return {
    clientid,
    type,
    vindex: technical ? vindex : -1,
    action: isUntouched ? opened.action : action.trim(),
  };
}
