/*
 * Measures made-up faces on which only the two eyes' landmarks are placed, and compares the mean
 * openness of both eyes.
 */
import { earOf, LEFT_EYE, RIGHT_EYE } from './eyes';

/** Both eyes 6 wide, their lids so far apart. */
function face(left: number, right: number, width = 6) {
  const points = Array.from({ length: 478 }, () => ({ x: 50, y: 50 }));
  for (const [eye, open] of [[LEFT_EYE, left] as const, [RIGHT_EYE, right] as const]) {
    const spots = [
      [0, 0],
      [width / 3, open / 2],
      [(width * 2) / 3, open / 2],
      [width, 0],
      [(width * 2) / 3, -open / 2],
      [width / 3, -open / 2],
    ];
    eye.forEach((index, order) => (points[index] = { x: spots[order]?.[0] ?? 0, y: spots[order]?.[1] ?? 0 }));
  }
  return points;
}

// Lids 3 apart on an eye 6 wide give (3 + 3) / (2 * 6) = 0.5; with the other eye shut the mean is
// 0.25.
test.each([
  ['wide open', face(3, 3), 0.5],
  ['one closed', face(3, 0), 0.25],
  ['closed', face(0, 0), 0],
  ['seen from the side, without any width', face(3, 3, 0), 0.3],
])('eyes %s', (_, points, expected) => expect(earOf(points)).toBeCloseTo(expected));
