import { driverColor } from './driver_color';

test.each([
  ['a name whose number has left 32 bits', 'Jean-Baptiste Ngo Mballa', '#f59e0b'],
  ['the smallest number that there is', 'polygenelubricants', '#8b5cf6'],
  ['nobody by name: the id', '', '#ec4899'],
])('%s', (_, drivername, color) => {
  expect(driverColor({ id: 1204, drivername })).toBe(color);
});
