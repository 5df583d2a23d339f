/** What the editor does with a report. It all goes on when the editor is closed meanwhile. */
import type { PickedFile } from '@/platform/photo_picker/types';

import type { IncidentAttachment, IncidentDraft } from '../api/records';
import { currentFix, placeOf } from './fix';
import { dropAttachment, importAttachment, saveDraft, submitIncident } from './incidents';
import { whileRunning } from './running';
import { getGuardState } from './state';
import { during } from './works';

export const MOST_PHOTOS = 6;
const SHORTEST_TITLE = 3;

export const isComplete = ({ category, title }: IncidentDraft) =>
  category !== '' && title.trim().length >= SHORTEST_TITLE;

/** As the phone keeps it by now. */
const latest = (report: IncidentDraft) =>
  getGuardState().drafts.find(({ client_uuid }) => client_uuid === report.client_uuid) ?? report;

/** Kept at once, so that nothing written is ever lost. Completes once it is stored. */
export async function changeReport(report: IncidentDraft, next: (now: IncidentDraft) => Partial<IncidentDraft>) {
  const now = latest(report);
  if (now.state === 'DRAFT') await saveDraft({ ...now, ...next(now) });
}

/** All of them or, when one can't be read, none. They show before the phone has found out where it is. */
export const addPhotos = (report: IncidentDraft, files: readonly PickedFile[]) =>
  during(report.client_uuid, 'adding', async () => {
    const current = whileRunning();
    const finding = currentFix(3000, false);
    const added: IncidentAttachment[] = [];
    try {
      for (const { uri, type, name } of files.slice(0, MOST_PHOTOS - latest(report).attachments.length)) {
        added.push(await importAttachment(uri, type || 'image/jpeg', name || 'photo.jpg'));
      }
    } catch (failure) {
      added.forEach(dropAttachment);
      throw failure;
    }
    if (!current()) return added.forEach(dropAttachment);
    changeReport(report, ({ attachments }) => ({ attachments: [...attachments, ...added] }));

    const place = placeOf(await finding);
    if (!current()) return;
    const isNew = new Set(added.map(({ client_uuid }) => client_uuid));
    changeReport(report, ({ attachments }) => ({
      attachments: attachments.map((photo) => (isNew.has(photo.client_uuid) ? { ...photo, ...place } : photo)),
    }));
  });

export async function removePhoto(report: IncidentDraft, photo: IncidentAttachment) {
  // Stored first: a report must not name a file that is gone.
  await changeReport(report, ({ attachments }) => ({
    attachments: attachments.filter(({ client_uuid }) => client_uuid !== photo.client_uuid),
  }));
  dropAttachment(photo);
}

export const sendReport = (report: IncidentDraft) =>
  during(report.client_uuid, 'sending', () => {
    const { title, description, ...now } = latest(report);
    return submitIncident({ ...now, title: title.trim(), description: description.trim() });
  });
