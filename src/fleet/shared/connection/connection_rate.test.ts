import { averageRate, currentRate, slotHour } from './connection_rate';

test('rates of an empty fleet are none, and the average takes all hours', () => {
  expect(currentRate({ online: 0, fleet: 0, chart: [] })).toBe(0);
  expect(averageRate({ online: 0, fleet: 0, chart: [] })).toBe(0);
  expect(averageRate({ online: 1, fleet: 2, chart: [...Array<number>(24).fill(50), 100, 100] })).toBeCloseTo(53.8, 1);
});

it.each([
  [9, ['10h', '14h', '18h', '22h', '02h', '06h', '09h']],
  [0, ['01h', '05h', '09h', '13h', '17h', '21h', '00h']],
])('at %d o’clock the last slot is the current hour', (hour, labels) => {
  expect([0, 4, 8, 12, 16, 20, 23].map((slot) => slotHour(slot, hour))).toEqual(labels);
});
