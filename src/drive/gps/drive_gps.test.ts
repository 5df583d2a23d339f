/*
 * Drives the position service with a faked permission and a faked receiver. A start passes through
 * two waits, first for the permission and then for a fix, and the tests step in at each: they
 * join, stop, refuse or fail it, and check its answer and the number of watches. The last test
 * grades accuracies.
 */
import { device } from '@/platform/device/index.fake';
import { position } from '@/platform/position/index.fake';

import { DriveGPSService, gpsQuality } from './drive_gps';

const HERE = { latitude: 4.05, longitude: 9.7 };

/** Lets the answer about the permission come. */
const answered = () => new Promise(setImmediate);

beforeEach(() => device.reset());

it('tells positions in the units of a drive, and the last one to whoever comes later', async () => {
  const gps = new DriveGPSService();
  const started = gps.start();
  const joined = gps.start();
  // The watch begins only after the permission is given, so a position moved before this would
  // reach nobody.
  await answered();
  expect(position.watching()).toBe(1);
  jest.spyOn(console, 'error').mockImplementation();
  // It subscribes first, so the next listener hears the positions only if this one's error is
  // caught.
  gps.subscribe(() => {
    throw new Error('a broken listener');
  });
  const heard = jest.fn();
  gps.subscribe(heard);
  // 10 metres per second are 36 km/h, and an accuracy of 0 is taken as unknown, 999. In the next
  // fix the speed of -1 is raised to 0.
  position.move({ ...HERE, speed: 10, accuracy: 0, timestamp: 5 });
  position.move({ ...HERE, speed: -1, heading: 90, altitude: 12, accuracy: 4, timestamp: 6 });
  await expect(Promise.all([started, joined])).resolves.toEqual([true, true]);
  expect(heard.mock.calls).toEqual([
    [{ ...HERE, speed: 36, heading: 0, altitude: 0, accuracy: 999, timestamp: 5 }],
    [{ ...HERE, speed: 0, heading: 90, altitude: 12, accuracy: 4, timestamp: 6 }],
  ]);
  gps.stop();
  expect(position.watching()).toBe(0);
  const late = jest.fn();
  gps.subscribe(late);
  expect(late).toHaveBeenCalledWith(gps.last);
});

it('leaves no watch behind when it is stopped while the permission is asked', async () => {
  const gps = new DriveGPSService();
  const started = gps.start();
  // The stop answers the pending start with false at once; the permission that comes afterwards
  // finds it cancelled and opens no watch.
  gps.stop();
  await expect(started).resolves.toBe(false);
  await answered();
  expect([position.watching(), gps.isRunning]).toEqual([0, false]);
  const again = gps.start();
  await answered();
  position.move(HERE);
  await expect(again).resolves.toBe(true);
  gps.stop();
});

it('says that it could not start, asks again after a refusal, and goes on looking after an error', async () => {
  const gps = new DriveGPSService();
  device.locationAllowed = false;
  await expect(gps.start()).resolves.toBe(false);
  expect(gps.isRunning).toBe(false);
  // The refused start has been cleared, so this one asks anew instead of joining it.
  device.locationAllowed = true;
  const started = gps.start();
  await answered();
  // The error settles the start as false but leaves the watch open, so the later position is still
  // taken.
  position.fail('no satellites');
  await expect(started).resolves.toBe(false);
  position.move(HERE);
  expect(gps.last).toMatchObject(HERE);
  gps.stop();
});

// Each limit belongs to the better grade: 5 metres give 4 bars, 5.1 give 3. Beyond 60 there are
// none, which covers the unknown accuracy of 999.
it.each([
  [5, 4],
  [5.1, 3],
  [15, 3],
  [30, 2],
  [60, 1],
  [60.1, 0],
  [999, 0],
])('grades an accuracy of %d m with %d bars', (accuracy, level) => expect(gpsQuality(accuracy).level).toBe(level));
