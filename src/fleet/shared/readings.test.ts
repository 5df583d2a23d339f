import { coordinatesText } from './readings';

test('a vehicle on the equator keeps its longitude', () => {
  expect(coordinatesText({ lt: 0, lg: 9.7 })).toBe('0.000000, 9.700000');
});
