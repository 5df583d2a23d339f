/*
 * Feeds the reader made-up signals and collects its events: steady rattles for the road and
 * stillness, short jolts and long braking for the bumps.
 */
import { createMotionReader, type MotionEvents } from './motion_reader';

const TILT = 0.6;

/** Readings of a phone in a tilted holder, fifty a second; `jolt` gives the vertical acceleration in G. */
function shake(seconds: number, jolt: (time: number) => number, braking = (_time: number) => 0) {
  const bumps: Parameters<MotionEvents['onBump']>[0][] = [];
  const roads: string[] = [];
  const states: boolean[] = [];
  const read = createMotionReader({
    onBump: (bump) => bumps.push(bump),
    onRoadType: ({ type }) => roads.push(type),
    onMotionState: ({ isStatic }) => states.push(isStatic),
  });
  for (let tick = 0; tick <= seconds * 50; tick++) {
    const vertical = 1 + jolt(tick / 50);
    const forwards = braking(tick / 50);
    const [sin, cos] = [Math.sin(TILT), Math.cos(TILT)];
    // Braking lies at right angles to the vertical, so it adds nothing along it. The clock starts
    // far from 0, which the reader takes for a window not yet begun.
    read(0, vertical * sin + forwards * cos, vertical * cos - forwards * sin, 1_000_000 + tick * 20);
  }
  return { bumps, roads, states };
}

/** As regular as a spring, so that the variance is half the square of the amplitude. */
const rattle = (amplitude: number) => (time: number) => (amplitude / 9.81) * Math.sin(time * 37);

// The variances are about 0.0002, 0.32, 3.92 and 11.52, against limits of 0.005, 2 and 8. Eleven
// seconds close two windows, but an unchanged state is told once.
it.each([
  ['a parked car', rattle(0.02), [], [true]],
  ['asphalt', rattle(0.8), ['smooth', 'smooth'], [false]],
  ['a worn road', rattle(2.8), ['rough', 'rough'], [false]],
  ['a track', rattle(4.8), ['offroad', 'offroad'], [false]],
])('tells %s', (_, jolt, roads, states) => {
  expect(shake(11, jolt)).toEqual({ bumps: [], roads, states });
});

it('tells a bump from a pothole by its peak, once each, and takes braking for neither', () => {
  const at = (time: number, from: number, size: number, lasting = 0.12) =>
    time >= from && time < from + lasting ? size : 0;
  // The jolt at 3.3 s is an echo: the first bump is reported then, and the reader stays deaf for a
  // second.
  const { bumps } = shake(9, (time) => at(time, 3, 0.8) - at(time, 3.3, 0.7) - at(time, 7, 1.6));
  expect(bumps.map(({ severe }) => severe)).toEqual([false, true]);
  expect(bumps[1]?.magnitude).toBeCloseTo(1.6, 0);
  expect(
    shake(
      6,
      () => 0,
      (time) => at(time, 2, 0.8, 3),
    ).bumps,
  ).toEqual([]);
});
