/*
 * Pins how the trip pages turn server moments and places into text, and trips into the date and
 * time fields that other pages take. Rows hold just the two dates that the span functions read and
 * are cast to TripRow, so a function that starts to read another field finds undefined here.
 */
import type { TripRow } from '@/fleet/api/history';

import { placeText } from '../shared/place';
import { momentText, spanOf, spanWithStop } from './trip_texts';

test.each([
  ['2026-03-01 08:12:45', false, '08:12'],
  ['2026-03-01 08:12:45', true, '01/03 08:12'],
  ['', true, '--:--'],
])('%j, with the day: %j, reads %j', (moment, withDay, shown) => expect(momentText(moment, withDay)).toBe(shown));

test('a trip with gaps opens on what the page shows in their place', () => {
  const trip = { startDate: '2026-03-01', stopDate: '' } as TripRow;
  // Each gap is filled by itself: the start keeps its known day and borrows only the time.
  const missing = { firstDay: '2026-02-28', from: '00:00', lastDay: '2026-03-02', to: '23:59' };
  expect(spanOf(trip, trip, missing)).toEqual({
    date1: '2026-03-01',
    time1: '00:00',
    date2: '2026-03-02',
    time2: '23:59',
  });
});

// A stop ends 60 seconds before the next trip: 10:22:30 gives 10:21, and 00:00:10 falls back to
// 23:59 of the day before. For 10:00:50 that is 09:59, before the trip's own end, so 10:00 stays.
test.each([
  ['2026-03-01 10:22:30', '2026-03-01', '10:21'],
  ['2026-03-02 00:00:10', '2026-03-01', '23:59'],
  // Less than a minute later, or unknown.
  ['2026-03-01 10:00:50', '2026-03-01', '10:00'],
  ['', '2026-03-01', '10:00'],
  [undefined, '2026-03-02', '12:30'],
])('the stop before a trip at %s lasts until %s %s', (startDate, date2, time2) => {
  const trip = { startDate: '2026-03-01 09:12:00', stopDate: '2026-03-01 10:00:10' } as TripRow;
  const next = startDate === undefined ? undefined : ({ startDate } as TripRow);
  const page = { firstDay: '2026-03-01', from: '00:00', lastDay: '2026-03-02', to: '12:30' };
  expect(spanWithStop(trip, next, page)).toEqual({ date1: '2026-03-01', time1: '09:12', date2, time2 });
});

test('a trip that goes on after the page’s period opens whole', () => {
  const trip = { startDate: '2026-03-01 11:50:00', stopDate: '2026-03-01 12:20:10' } as TripRow;
  const page = { firstDay: '2026-03-01', from: '00:00', lastDay: '2026-03-01', to: '12:00' };
  expect(spanWithStop(trip, undefined, page)).toMatchObject({ date2: '2026-03-01', time2: '12:20' });
});

test.each([
  ['Rue 4 || Akwa > Douala |', 'Rue 4 • Akwa • Douala'],
  [' | ', '---'],
  [undefined, '---'],
])('the place %j reads %j', (raw, shown) => expect(placeText(raw)).toBe(shown));
