/*
 * Checks how zone texts become corners, which points polygons and circles hold, and how a prepared
 * list is searched. The square is tested both directly and through the prepared list, whose bounds
 * must not change the answer.
 */
import { prepareZones, zoneAt } from './prepared_zones';
import { parseVertices, pointInCircle, pointInPolygon } from './zone_geometry';

// A piece that doesn't give two numbers is dropped and the others stay; spaces around a number do
// no harm. A text without "*" has no corners.
test.each([
  ['1:2*3:4*5:6', '1,2 3,4 5,6'],
  ['1:2*x:4*5:6', '1,2 5,6'],
  ['1:2* 3 :4*5', '1,2 3,4'],
  ['1:2*3:4*', '1,2 3,4'],
  ['1:2', ''],
  ['4.05,9.7,300', ''],
  [undefined, ''],
])('%s has the corners %s', (vertex, corners) => {
  expect(
    parseVertices(vertex)
      .map(({ lat, lng }) => `${lat},${lng}`)
      .join(' '),
  ).toBe(corners);
});

const SQUARE = '0:0*0:1*1:1*1:0';

// The sides at the lowest latitude and longitude belong to the square, those at the highest don't,
// so of two squares side by side just one holds a point on their common side.
test.each([
  [0.5, 0.5, true],
  [0, 0.5, true],
  [0.5, 0, true],
  [1, 0.5, false],
  [0.5, 1, false],
  [0, 0, true],
  [1, 1, false],
  [0, 1, false],
  [1, 0, false],
  [0.5, 1.5, false],
])('a square holds %d, %d: %s', (lat, lng, isInside) => {
  expect(pointInPolygon(lat, lng, parseVertices(SQUARE))).toBe(isInside);
  // Repeating the first corner at the end adds a side without length, which is never crossed.
  expect(pointInPolygon(lat, lng, parseVertices(`${SQUARE}*0:0`))).toBe(isInside);
  expect(zoneAt(lat, lng, prepareZones([{ vertex: SQUARE }]))).toEqual(isInside ? { vertex: SQUARE } : undefined);
});

test('a circle reaches as far as its radius', () => {
  // 0.0004 degrees of latitude are about 44 metres, 0.0005 about 56.
  expect([0.0004, 0.0005].map((lat) => pointInCircle(lat, 0, 0, 0, 50))).toEqual([true, false]);
  expect(pointInCircle(0, 0, 0, 0, 0)).toBe(true);
  expect(pointInCircle(0, 0, 0, 0, NaN)).toBe(false);
});

test('the first zone that holds a position is found, whatever its form; one without a shape holds none', () => {
  const zones = prepareZones([
    { name: 'nowhere', vertex: '1:2*3:4' },
    { name: 'badly written', vertex: '0,0' },
    { name: 'circle', vertex: '0,179.9999,50' },
    { name: 'square', vertex: SQUARE },
    { name: 'same square', vertex: SQUARE },
  ]);
  const named = (lat: number, lng: number) => zoneAt(lat, lng, zones)?.name;
  // The first point lies across the 180th meridian, 0.0002 degrees or some 22 metres from the
  // centre. It is found because a circle has no bounds in longitude.
  expect([named(0, -179.9999), named(0.0004, 179.9999), named(0.0005, 179.9999)]).toEqual([
    'circle',
    'circle',
    undefined,
  ]);
  expect([named(0.5, 0.5), named(2, 2)]).toEqual(['square', undefined]);
});
