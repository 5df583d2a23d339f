/*
 * Checks how the storage calls read a server's uneven answers, which paths they refuse to delete,
 * and which addresses they build. Most tests set one reply for any request and compare the result;
 * the address tests need no reply at all.
 */
import { Refused } from '@/core/server/replies';
import { useDemoServer } from '@/core/testing';

import { resolveMedia, VANTORO_HOST } from './media';
import { DASHCAM, deleteFile, getFileUrls, getStats, listFiles, STORAGE } from './storage';

const server = useDemoServer();
const anything = () => true;

test('a listing names its folder segment by segment, and carries nothing of the account', async () => {
  await server.signIn();
  await listFiles('12//86 5#/', true);
  const { path, params } = server.requests.at(-1)!;
  // Empty segments fall away and the others are encoded one by one. Since toEqual compares all
  // params, an account id from the sign-in would fail here.
  expect([path, params]).toEqual(['/dashcam/api/files/list/12/86%205%23', { recursive: 'true' }]);
});

// A usable list counts as success even beside "success: false", and its null entry is dropped. A
// 404 with NOT_FOUND reads as an empty folder, whatever items came along.
test.each([
  [200, { success: false, items: [{ path: 'a' }, null] }, { success: true, count: 1 }],
  [200, { success: true, items: 'none', count: '7' }, { success: true, items: [], count: 7 }],
  [500, { error: 'Disk failure' }, { success: false, items: [], msg: 'Disk failure' }],
  [200, '<html>Welcome to the hotel</html>', { success: false, msg: undefined }],
  [404, { error: 'NOT_FOUND', items: [{}] }, { success: true, items: [] }],
])('a listing answered %d with %j', async (status, body, result) => {
  server.reply(anything, body, status);
  expect(await listFiles('12')).toMatchObject(result);
});

// The location goes before the event, so latitude 2 beats 1, but its null speed gives way to 9. A
// speed of 0 is a value and stays. Unreadable fields are left out, and an event that is mere text
// gives none.
test.each([
  [{ location: { latitude: 5.3, longitude: '-4.0', speed: 0 } }, { lat: 5.3, lng: -4, speed: 0 }],
  [
    { event: { lat: 1, speed: 9, color: ' #f80' }, location: { latitude: 2, speed: null } },
    { lat: 2, speed: 9, color: '#ff8800' },
  ],
  [{ event: { event: {}, color: 'reddish', lat: 'north' } }, {}],
  [{ event: 'Braking' }, undefined],
])('the entry %j has the event %j', async (item, event) => {
  server.reply(anything, { items: [item] });
  expect((await listFiles('12')).items[0]?.event).toEqual(event);
});

test('without a network every reading gives a result', async () => {
  server.offline = true;
  const lost = { success: false, msg: 'NETWORK_ERROR' };
  // Promise.all would reject if either call threw, so this also shows that both resolve.
  expect(await Promise.all([listFiles('1'), getStats(1)])).toMatchObject([lost, { success: false }]);
});

// Nothing but slashes, or a "." or ".." anywhere in the path, is refused before a request is made.
test.each(['', '//', '12/8654/..', '12/./8654', '../12/a.mp4'])('"%s" is never sent to be deleted', async (path) => {
  await expect(deleteFile(path)).rejects.toThrow(Refused);
  expect(server.requests).toEqual([]);
});

test('the totals are read under either of their names', async () => {
  server.reply(anything, { files: 3, total_size: null, size: 2048, size_human: '2 KB' });
  // The null under total_size doesn't count as a size, so the 2048 under the other name is taken.
  expect(await getStats(12)).toEqual({ success: true, total_files: 3, total_size: 2048, total_size_human: '2 KB' });
  expect(await getStats(0)).toEqual({ success: false });
});

test('a picture and a clip have their addresses, whatever their names hold', () => {
  expect(getFileUrls('12/8654/2025-01/a.JPG')).toMatchObject({
    hls_url: '',
    thumb_url: `${STORAGE}/12/8654/2025-01/a.JPG?w=400`,
    db_url: `${VANTORO_HOST}/media/db/n/8654/a.JPG`,
  });
  // The lone surrogate has no UTF-8 form, and encodeURIComponent would throw on it; it becomes the
  // replacement character, %EF%BF%BD. Without a unit in the path, db_url stays empty.
  expect(getFileUrls('\udc80😀?.mp4')).toMatchObject({
    hls_url: `${STORAGE}/hls/%EF%BF%BD%F0%9F%98%80%3F.mp4/master.m3u8`,
    thumb_url: `${DASHCAM}/api/thumb/%EF%BF%BD%F0%9F%98%80%3F.mp4`,
    db_url: '',
  });
});

// A ".ts" clip takes the fallback first, in either case of letters, and the main server's copy
// only when there is none. Without a unit that copy has no address.
test.each([
  ['86', 'a.mp4', 'other', `${VANTORO_HOST}/media/db/n/86/a.mp4`],
  ['86', 'a.TS', 'other', 'other'],
  ['86', 'a.ts', '', `${VANTORO_HOST}/media/db/n/86/a.ts`],
  ['', 'a.mp4', 'other', 'other'],
])('of the unit "%s", %s with the fallback "%s" begins at %s', (imei, name, fallback, primary) => {
  expect(resolveMedia(imei, name, fallback).primary).toBe(primary);
});
