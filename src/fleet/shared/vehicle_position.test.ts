import { isAboveSheet } from './vehicle_position';

test('a vehicle is in view only above the information sheet', () => {
  const region = { latitude: 4, longitude: 9, latitudeDelta: 0.2, longitudeDelta: 0.1 };
  expect(isAboveSheet({ latitude: 4.09, longitude: 9.04 }, region)).toBe(true);
  expect(isAboveSheet({ latitude: 3.995, longitude: 9 }, region)).toBe(true);
  expect(isAboveSheet({ latitude: 3.98, longitude: 9 }, region)).toBe(false);
  expect(isAboveSheet({ latitude: 4, longitude: 9.06 }, region)).toBe(false);
});
