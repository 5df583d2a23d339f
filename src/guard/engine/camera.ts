/** The camera takes the application's place, and a phone with little memory may end the application meanwhile. */
import { isRecord, number, record } from '@/core/server/read';
import { storedByKey } from '@/core/state/stored_record';
import { lostPhotos, takePhoto } from '@/platform/photo_picker';

import { readDraft, type IncidentDraft } from '../api/records';
import { addPhotos } from './report';
import { getGuardState } from './state';

export const PHOTO_SIZE = { quality: 0.8, longest: 1600 };

interface OpenCamera {
  report: IncidentDraft;
  /** In milliseconds. */
  since: number;
}

const openCameras = storedByKey<OpenCamera | null>({
  read(stored) {
    const { report, since } = record(stored);
    return isRecord(report) ? { report: readDraft(report), since: number(since) } : null;
  },
  missing: null,
});
const openCamera = () => openCameras(`pv_camera_${getGuardState().accountKey}`);

export function photograph(report: IncidentDraft) {
  const open = openCamera();
  const since = Date.now();
  void open.change(() => ({ report, since }));
  return takePhoto(PHOTO_SIZE).finally(() => open.change(() => null));
}

/** After a start: the photo that nobody was told of goes into its report. */
export async function addLostPhoto() {
  const open = openCamera();
  const left = await open.load();
  if (!left) return;
  const photos = await lostPhotos(left.since, PHOTO_SIZE);
  if (photos.length) await addPhotos(left.report, photos);
  await open.change((now) => (now?.since === left.since ? null : now));
}
