import { isAboveSheet, positionOf } from './vehicle_position';

test.each([
  [4.05, 9.7, true],
  [-78, -180, true],
  [0, 9.7, false],
  [undefined, 9.7, false],
  [91, 9.7, false],
  [-90, 9.7, false],
  [4.05, 180.5, false],
  [NaN, 9.7, false],
  [4.05, -Infinity, false],
])('%s, %s is a position: %s', (lt, lg, is) => {
  expect(positionOf({ lt, lg })).toEqual(is ? { latitude: lt, longitude: lg } : undefined);
});

test('a vehicle is in view only above the information sheet', () => {
  const region = { latitude: 4, longitude: 9, latitudeDelta: 0.2, longitudeDelta: 0.1 };
  expect(isAboveSheet({ latitude: 4.09, longitude: 9.04 }, region)).toBe(true);
  expect(isAboveSheet({ latitude: 3.995, longitude: 9 }, region)).toBe(true);
  expect(isAboveSheet({ latitude: 3.98, longitude: 9 }, region)).toBe(false);
  expect(isAboveSheet({ latitude: 4, longitude: 9.06 }, region)).toBe(false);
});
