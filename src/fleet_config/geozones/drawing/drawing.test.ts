import { parseGeozoneShape, writeGeozoneShape } from '@/fleet/shared/geozone_shape';

import { centreMoved, cornerMoved, hintFor, nothing, pressedAt, shapeOf, withoutLast, type Drawing } from './drawing';

const at = (latitude: number, longitude: number) => ({ latitude, longitude });
const pressed = (mode: Drawing['mode'], ...places: { latitude: number; longitude: number }[]) =>
  places.reduce(pressedAt, nothing(mode));
const text = (drawing: Drawing) => {
  const shape = shapeOf(drawing);
  return shape && writeGeozoneShape(shape);
};

test('corners keep their order when one is dragged, and read back as they were drawn', () => {
  const drawn = pressed('polygon', at(-3.5, 11.25), at(4, 9), at(4.1234567, 9.5), at(5, 9));
  const dragged = cornerMoved(withoutLast(drawn), 1, at(4.5, -9.0000004));
  expect(text(dragged)).toBe('-3.500000:11.250000*4.500000:-9.000000*4.123457:9.500000');
  expect(parseGeozoneShape(text(dragged)!)).toEqual({ coords: [at(-3.5, 11.25), at(4.5, -9), at(4.123457, 9.5)] });
  expect(text(withoutLast(dragged))).toBeUndefined();
  expect(hintFor(withoutLast(dragged))).toMatch(/at least 3/);
});

/** Metres to the north, on the sphere that zones are measured on. */
const north = (metres: number) => at(4 + (metres / 6_371_000) * (180 / Math.PI), 9);

test.each([
  ['the first press', [], 100],
  ['a press too near', [north(5)], 20],
  ['a press on the edge', [north(5), north(1234.6)], 1235],
])('a circle after %s', (_, edges, radius) => {
  const drawn = pressed('circle', at(4, 9), ...edges);
  expect(text(drawn)).toBe(`4.000000,9.000000,${radius}`);
  expect(text(centreMoved(drawn, at(5, 9)))).toBe(`5.000000,9.000000,${radius}`);
});
