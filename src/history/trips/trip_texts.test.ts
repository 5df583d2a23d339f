import type { TripRow } from '@/fleet/api/history';

import { placeText } from '../shared/place';
import { momentText, spanOf } from './trip_texts';

test.each([
  ['2026-03-01 08:12:45', false, '08:12'],
  ['2026-03-01 08:12:45', true, '01/03 08:12'],
  ['', true, '--:--'],
])('%j, with the day: %j, reads %j', (moment, withDay, shown) => expect(momentText(moment, withDay)).toBe(shown));

test('a trip with gaps opens on what the page shows in their place', () => {
  const trip = { startDate: '2026-03-01', stopDate: '' } as TripRow;
  const missing = { firstDay: '2026-02-28', from: '00:00', lastDay: '2026-03-02', to: '23:59' };
  expect(spanOf(trip, trip, missing)).toEqual({
    date1: '2026-03-01',
    time1: '00:00',
    date2: '2026-03-02',
    time2: '23:59',
  });
});

test.each([
  ['Rue 4 || Akwa > Douala |', 'Rue 4 • Akwa • Douala'],
  [' | ', '---'],
  [undefined, '---'],
])('the place %j reads %j', (raw, shown) => expect(placeText(raw)).toBe(shown));
