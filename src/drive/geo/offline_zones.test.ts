/*
 * Runs the offline copies of zones and waypoints against a demo server and a faked phone storage.
 * Each test signs in first, because a copy is stored with its account and read back for that
 * account alone.
 */
import { useDemoServer } from '@/core/testing';
import { getGeozones } from '@/fleet/api/geozones';
import { storage } from '@/platform/storage/index.fake';

import {
  downloadAllOfflineData,
  getOfflineDataSize,
  getOfflineWaypoints,
  getOfflineZones,
  isZonesStale,
  refreshOfflineZones,
} from './offline_zones';

const server = useDemoServer();
const DAY = 86_400_000;

// Without this the faked clock of the first test would stay for those after it.
afterEach(() => jest.restoreAllMocks());

test('zones and waypoints are there without a network, until a day has passed', async () => {
  await server.signIn();
  const steps: string[] = [];
  const counts = await downloadAllOfflineData((step, done) => steps.push(`${step} ${done}`));
  expect(steps).toEqual(['zones false', 'zones true', 'waypoints false', 'waypoints true']);
  const listed = await getGeozones();
  server.offline = true;
  expect(await getOfflineZones()).toEqual(listed);
  expect(counts).toEqual({ zones: listed.length, waypoints: (await getOfflineWaypoints()).length });
  expect(counts.waypoints).toBeGreaterThan(0);
  expect(await getOfflineDataSize()).toEqual({ ...counts, stale: false });

  const { fetchedAt } = JSON.parse(storage.entries.get('drive_offline_zones')!);
  // A copy exactly a day old is still fresh; one millisecond more makes it stale.
  const now = jest.spyOn(Date, 'now').mockReturnValue(fetchedAt + DAY);
  expect(await isZonesStale()).toBe(false);
  now.mockReturnValue(fetchedAt + DAY + 1);
  expect(await isZonesStale()).toBe(true);
});

test('a copy that could not be replaced stays; an empty list replaces it', async () => {
  await server.signIn();
  const kept = await refreshOfflineZones();
  // The empty list arrives but can't be written, so the refresh gives what storage still holds.
  // The next write succeeds, and an empty list counts as an answer, unlike a failed fetch.
  jest.spyOn(storage, 'set').mockRejectedValueOnce(new Error('full'));
  server.reply('GeoZonesEdit', []);
  expect(await refreshOfflineZones()).toEqual(kept);
  expect(await refreshOfflineZones()).toEqual([]);
  expect(await getOfflineZones()).toEqual([]);
});

test("another account's copy counts as missing, also when its answer comes late", async () => {
  await server.signIn();
  await downloadAllOfflineData();
  // The refresh notes the account before it fetches. The sign-in changes it while the answer is
  // held, so the answer is dropped, and the stored copy belongs to the first account: nothing is
  // left to give.
  const release = server.hold('GeoZonesEdit');
  const late = refreshOfflineZones();
  await server.signIn('client1');
  release();
  expect(await late).toEqual([]);
  // A missing copy has a fetch time of 0, and is therefore stale.
  expect(await getOfflineDataSize()).toEqual({ zones: 0, waypoints: 0, stale: true });
  await storage.set('drive_offline_zones', 'no JSON');
  expect(await getOfflineZones()).toEqual([]);
});
