/*
 * Checks playback, and the camera that follows it, under fake timers: time passes only when a test
 * advances it, and timers left running can be counted. The player is read through its stores,
 * while the map is a stub that records each camera move as latitude and duration.
 */
import type { PlaybackPoint } from '@/fleet/api/history';
import type { Bounds, MapHandle } from '@/platform/map/types';

import { TraceCamera } from './camera';
import { TracePlayer } from './player';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('goes from point to point at the chosen speed, ends on the last one and begins again from there', () => {
  const player = new TracePlayer(5, 1);
  player.togglePlay();
  // A step takes 200 ms at speed 1, so 400 ms make two.
  jest.advanceTimersByTime(400);
  expect(player.index.get()).toBe(2);
  player.setSpeed(8);
  // At speed 8 a step takes 200 / 8 = 25 ms, counted anew from the change of speed.
  jest.advanceTimersByTime(25);
  expect(player.index.get()).toBe(3);
  jest.advanceTimersByTime(500);
  // The tick after the last point stops the player and clears its timer.
  expect([player.index.get(), player.playing.get(), jest.getTimerCount()]).toEqual([4, false, 0]);

  player.togglePlay();
  expect([player.index.get(), player.playing.get()]).toEqual([0, true]);
  player.seek(2);
  expect(player.playing.get()).toBe(true);
  player.drag(2.6);
  expect([player.index.get(), player.playing.get(), jest.getTimerCount()]).toEqual([3, false, 0]);
});

test('without points nothing runs', () => {
  const player = new TracePlayer(0, 1);
  player.togglePlay();
  expect([player.playing.get(), jest.getTimerCount()]).toEqual([false, 0]);
});

test('the camera keeps a playing point in the middle, and a resting one only in sight', async () => {
  const points = [1, 2, 3, 9, 0].map((degree) => ({ lat: degree, lng: degree }) as PlaybackPoint);
  const moves: unknown[] = [];
  let bounds: Promise<Bounds> = Promise.resolve({
    northEast: { latitude: 3, longitude: 3 },
    southWest: { latitude: 1, longitude: 1 },
  });
  const map = {
    animateCamera: ({ center }: { center: { latitude: number } }, time: number) => moves.push([center.latitude, time]),
    getBounds: () => bounds,
  } as unknown as MapHandle;
  const player = new TracePlayer(points.length, 2);
  const camera = new TraceCamera();
  camera.take(map);
  camera.follow(player, points);
  const seek = async (index: number) => {
    player.seek(index);
    // Lets the promise of the bounds settle before the moves are taken out, so that each check
    // sees its own.
    await jest.advanceTimersByTimeAsync(0);
    return moves.splice(0);
  };

  // Latitude 3 lies on the edge of the bounds, which counts as in sight.
  expect(await seek(2)).toEqual([]);
  expect(await seek(3)).toEqual([[9, 300]]);
  // The last point has no fix.
  expect(await seek(4)).toEqual([]);
  bounds = Promise.reject(new Error('The map cannot tell.'));
  // This point lay within the earlier bounds, so the move comes from the failed reading.
  expect(await seek(1)).toEqual([[2, 300]]);
  player.togglePlay();
  await jest.advanceTimersByTimeAsync(100);
  // At speed 2 a step takes 100 ms, and the camera gets three quarters of it.
  expect(moves).toEqual([[3, 75]]);
});
