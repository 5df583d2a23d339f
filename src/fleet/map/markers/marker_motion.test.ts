/*
 * Pins down how long a glide takes at each speed, and which pose follows from the last.
 */
import { glideDuration, nextPose } from './marker_motion';

// At 6 km/h, for example, 2000 − (1 / 25) × 1000 = 1960.
test.each([
  [undefined, 2500],
  [-1, 2500],
  [5, 2500],
  [6, 1960],
  [30, 1000],
  [80, 500],
  [100, 350],
  [120, 200],
  [180, 200],
])('at %s km/h a glide takes %d ms', (speed, duration) => expect(glideDuration(speed)).toBe(duration));

test('a marker glides when its vehicle moves, turns when it only turns, and else keeps its pose', () => {
  const place = { latitude: 4, longitude: 9 };
  const vehicle = { vindex: 1, dir: 350, spe: 80 };
  const first = nextPose(undefined, place, vehicle);
  expect(first).toMatchObject({ ...place, heading: 350, glide: 0 });
  // Half the threshold of 0.000001 degrees is no move, and `toBe` demands the very same object.
  expect(nextPose(first, { latitude: 4.0000005, longitude: 9 }, { ...vehicle, spe: 0 })).toBe(first);
  expect(nextPose(first, place, { ...vehicle, dir: 10 })).toMatchObject({ ...place, heading: 10, turn: 300 });
  const moved = { latitude: 4.001, longitude: 9 };
  expect(nextPose(first, moved, vehicle)).toMatchObject({ ...moved, glide: 500, turn: 500 });
  // The slow glide takes 2500 ms, but its turn stops at 500.
  expect(nextPose(first, moved, { ...vehicle, spe: 0 })).toMatchObject({ glide: 2500, turn: 500 });
});
