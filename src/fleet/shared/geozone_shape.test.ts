import { centreOf, parseGeozoneShape } from './geozone_shape';

const at = (latitude: number, longitude: number) => ({ latitude, longitude });

test.each([
  ['4.05,9.7,500', { center: at(4.05, 9.7), radius: 500 }],
  ['4.05,9.7,0', { coords: [] }],
  ['91,9.7,500', { coords: [] }],
  ['4:9*91:9*5:10', { coords: [at(4, 9), at(5, 10)] }],
  ['4.05,9.7', { coords: [] }],
  ['4:9*5:9*5:10', { coords: [at(4, 9), at(5, 9), at(5, 10)] }],
  ['4:9*5:north**5:*5:10*', { coords: [at(4, 9), at(5, 10)] }],
])('%s', (vertex, shape) => expect(parseGeozoneShape(vertex)).toEqual(shape));

test('an outline of two corners has no place for a name', () => {
  expect(centreOf(parseGeozoneShape('4:9*5:9'))).toBeUndefined();
  expect(centreOf(parseGeozoneShape('4:9*4:12*7:9'))).toEqual(at(5, 10));
});
