/*
 * Checks how paths, places, distances and durations are read and written, mostly on input that is
 * damaged or at a limit.
 */
import { screen } from '@testing-library/react-native';

import { show } from '@/kit/testing';

import { formatDistance, formatMinutes } from '../shared/format';
import { LocText } from './loc_text';
import { decodePath, tripCoordinates } from './path';

const degrees = (path: string) => decodePath(path).map(({ latitude, longitude }) => [latitude, longitude]);

// A bad pair is dropped alone and the good ones around it stay. Latitudes beyond 90 and longitudes
// beyond 180 count as bad, while an empty longitude is read as 0.
test.each([
  ['', []],
  [
    '12.5:7.25!12.6:7.3',
    [
      [12.5, 7.25],
      [12.6, 7.3],
    ],
  ],
  ['12.5:7.25!abc:1!!9', [[12.5, 7.25]]],
  ['91:7!12.5:181!Infinity:7!12.5:7.25', [[12.5, 7.25]]],
  ['12.5:!', [[12.5, 0]]],
])('the path "%s" is read as pairs', (path, expected) => expect(degrees(path)).toEqual(expected));

test('an encoded path is read, also one that was cut off', () => {
  const points = [
    [38.5, -120.2],
    [40.7, -120.95],
    [43.252, -126.453],
  ];
  const path = '_p~iF~ps|U_ulLnnqC_mqNvxq`@';
  degrees(path).forEach((point, at) =>
    point.forEach((value, axis) => expect(value).toBeCloseTo(points[at]![axis]!, 5)),
  );
  // The loop above would also pass on an empty result, so the length is checked too. In the
  // shortened path the unfinished third point is dropped.
  expect(degrees(path)).toHaveLength(3);
  expect(degrees(path.slice(0, 16))).toHaveLength(2);
});

test('single fixes stand in for a path only when there is none', () => {
  const gps = [
    { lat: 4, lng: 9 },
    { lat: 0, lng: 9 },
    { lat: 91, lng: 9 },
  ];
  expect(tripCoordinates({ path: '', gps })).toEqual([{ latitude: 4, longitude: 9 }]);
  // A path that is there but unreadable gives nothing, and the fixes are not used.
  expect(tripCoordinates({ path: 'a:b!', gps })).toEqual([]);
});

// A distance with a space inside is not recognized and keeps its brackets. A missing location
// becomes dashes, even beside a zone.
test.each([
  ['[120m] Rue Centrale [=] Zone Nord', '120m Rue Centrale Zone Nord'],
  ['[1.5km]Avenue B', '1.5km Avenue B'],
  ['[12 m] Rue B', '[12 m] Rue B'],
  ['[=] Zone', '--- Zone'],
  ['', '---'],
])('the place "%s" reads "%s"', async (raw, expected) => {
  await show(<LocText raw={raw} color={{ textTertiary: '#666', primary: '#00f' }} />);
  expect(screen.root).toHaveTextContent(expected);
});

// The sum 0.3 + 0.6 falls just short of 0.9 and must still round to 900m. Minutes are rounded
// before they are split, so 59.6 gives "1h00" and not "60min".
test('distances and durations', () => {
  expect([0.3 + 0.6, 12.34, 0].map(formatDistance)).toEqual(['900m', '12.3km', '0m']);
  expect([50 + 85, 59.6, 45, 0, -3].map(formatMinutes)).toEqual(['2h15', '1h00', '45min', '0min', '0min']);
  expect([NaN, 1e308 + 1e308].map(formatMinutes)).toEqual(['0min', '0min']);
});
