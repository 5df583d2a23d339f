import type { PlaybackPoint, TripRow } from '@/fleet/api/history';

import { neighbour, openingPeriod, periodBetween } from '../shared/period';
import { totalsOf, visibleAlarms } from '../shared/totals';
import { coordinatesToShow, hiddenAtFirst, readTrace } from './trace';

const noTrip = { dist: 0, alarms: [], gps: [], path: '', driverName: '' } as unknown as TripRow;
const trip = (fields: Partial<TripRow>): TripRow => ({ ...noTrip, ...fields });
const point = (lat: number, lng: number) => ({ lat, lng }) as PlaybackPoint;

describe('the period', () => {
  // In the morning: an evening that was looked at before lies later in the day than now.
  beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 2, 10, 8, 30) }));
  afterEach(() => jest.useRealTimers());

  test('is today, the days that it was opened with, or the day that was chosen', () => {
    expect(openingPeriod()).toEqual({ firstDay: '2026-03-10', lastDay: '2026-03-10', from: '00:00', to: '23:59' });
    const opened = openingPeriod({ date1: '2026-03-07', time1: '18:00', date2: '2026-03-09', time2: '23:59' });
    expect(opened).toEqual({ firstDay: '2026-03-07', lastDay: '2026-03-09', from: '18:00', to: '23:59' });
    expect(neighbour(opened, -1)).toMatchObject({ firstDay: '2026-03-06', lastDay: '2026-03-06', from: '18:00' });
  });

  test('goes on as far as today, whatever the time of day', () => {
    const yesterday = openingPeriod({ date1: '2026-03-09', time1: '18:00' });
    const today = neighbour(yesterday, 1);
    expect(today).toMatchObject({ firstDay: '2026-03-10', from: '18:00' });
    expect(today && neighbour(today, 1)).toBeUndefined();
  });

  test('reaches into the next day when it ends earlier than it begins', () => {
    const night = periodBetween(new Date(2026, 2, 8, 22), new Date(2026, 2, 8, 5, 30));
    expect(night).toEqual({ firstDay: '2026-03-08', lastDay: '2026-03-09', from: '22:00', to: '05:30' });
    expect(neighbour(night, -1)).toMatchObject({ firstDay: '2026-03-07', lastDay: '2026-03-08' });
  });
});

test.each([
  [3, 2, [0, 1]],
  [1, 0, []],
  [2, 5, []],
  [3, undefined, []],
])('of %d trips, opened on position %s, the hidden ones are %j', (count, position, hidden) =>
  expect([...hiddenAtFirst(count, position)]).toEqual(hidden),
);

test('the map shows the trips, and the points only when no trip says where it went', () => {
  const points = [point(0, 9), point(4, 9), point(4.1, 9.1)];
  const track = [
    { latitude: 4, longitude: 9 },
    { latitude: 4.1, longitude: 9.1 },
  ];
  const trace = readTrace([trip({})], points);
  expect(coordinatesToShow(trace)).toEqual(track);
  expect([...trace.reached]).toEqual([0, 1, 2]);
  expect(coordinatesToShow(readTrace([trip({ path: '5:8!0:8!95:8' })], points))).toEqual([
    { latitude: 5, longitude: 8 },
  ]);
});

test('the totals take in every trip, the alarms on the map only those that show', () => {
  const alarm = (typ: number) => ({ typ, lat: 4, lng: 9, dat: '', loc: '', spe: 0 });
  const trips = [
    trip({ fuelUsed: 3, fuelODO: 1200, driverName: 'Awa', alarms: [alarm(301), alarm(200), alarm(999)] }),
    trip({ fuelUsed: 4, fuelODO: 1180, driverName: ' ? ', alarms: [alarm(712)] }),
    trip({ fuelUsed: 5, fuelODO: 1180, driverName: 'Awa' }),
  ];
  expect(totalsOf(trips)).toMatchObject({ fuel: 12, drivers: ['Awa'], alarms: 4 });
  expect(visibleAlarms(trips, new Set([0])).map(({ typ }) => typ)).toEqual([712]);
  // The meter helps out where a trip's own litres are missing; one reading tells no consumption.
  const unknown = { ...trips[1]!, dist: 8, fuelUsed: 0 };
  expect(totalsOf([trips[0]!, unknown]).fuel).toBe(20);
  expect(totalsOf([unknown]).fuel).toBe(0);
});
