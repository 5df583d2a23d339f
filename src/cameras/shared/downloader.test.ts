import { files } from '@/platform/files/index.fake';
import { gallery } from '@/platform/gallery/index.fake';
import { shareSheet } from '@/platform/share/index.fake';

import { downloadAndShare, downloadToGallery } from './downloader';

const CLIP = 'https://storage.example/clip';
const BYTES = new Uint8Array([1, 2, 3]);

beforeEach(() => {
  for (const facility of [files, gallery, shareSheet]) facility.reset();
  files.served.set(CLIP, BYTES);
});

test.each([
  [CLIP, 'Trajet été.mp4', 'Trajet été.mp4'],
  [CLIP, '../a\\b\n.mp4', '.._a_b_.mp4'],
  ['data:video/webm;codecs=vp8,opus;base64,AQID', 'box.webm', 'box.webm'],
])('%s, named %j, is saved as %s', async (address, name, filename) => {
  expect(await downloadToGallery(address, name)).toMatchObject({ filename, path: `DCIM/${filename}` });
  expect(gallery.saved.get(filename)).toEqual(BYTES);
});

test.each([
  ['the permission is refused', CLIP, false, 'Storage permission denied'],
  ['the server has no such file', `${CLIP}2`, true, '404'],
])('nothing is fetched, saved or shared when %s', async (_, address, permitted, failure) => {
  gallery.permitted = permitted;
  await expect(downloadAndShare(address, 'a.mp4')).rejects.toThrow(failure);
  expect([files.kept.size, gallery.saved.size, shareSheet.shared.length]).toEqual([0, 0, 0]);
});

test('a share that fails is tried once more with a new copy', async () => {
  shareSheet.failures = 1;
  await downloadAndShare(CLIP, '2026.03.01.MP4');
  expect(shareSheet.shared).toMatchObject([{ filename: '2026.03.01.MP4', mimeType: 'video/mp4' }]);
  shareSheet.failures = 2;
  await expect(downloadAndShare(CLIP, 'a.mp4')).rejects.toThrow();
});

test('the copies of what was saved do not pile up', async () => {
  for (let clip = 0; clip < 20; clip++) await downloadToGallery(CLIP, `${clip}.mp4`);
  expect([gallery.saved.size, files.kept.size]).toEqual([20, 5]);
});
