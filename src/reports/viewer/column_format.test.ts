/*
 * Pins down how raw report cells turn into text, how a column key and its first value settle label
 * and type, and how columns are measured and looked up by place. The phone's locale is a mutable
 * object that the tests share, so it is set back to US English before each one; otherwise the
 * French test could leak its decimal comma into the others.
 */
import { locale } from '@/platform/locale/index.fake';

import { formatCell, getColumnLabel, getColumnType } from './column_format';
import { columnsBetween, layOutColumns } from './grid_layout';

beforeEach(() => void (locale.phone = 'en-US'));

test.each([
  ['speed', '87.5', '88 km/h'],
  ['speed', 'n/a', 'n/a'],
  ['km', 99.5, '99.50 km'],
  ['km', 1234.6, '1,235 km'],
  ['km', '', '—'],
  ['liters', 0, '0.0 L'],
  ['pct', 66.6, '67%'],
  ['minutes', 0, '—'],
  ['minutes', 'long', '—'],
  ['minutes', 59.5, '59.5 mn'],
  ['minutes', 125, '2h 5mn'],
  ['minutes', 119.7, '2h 0mn'],
  ['date', ' 2024-03-05 10:00:00', '05/03/2024'],
  ['datetime', '2024-03-05T10:07:09', '05/03/2024 10:07'],
  ['datetime', '2024-03-05', '2024-03-05'],
  ['time', '08:30:15', '08:30'],
  ['duration', '08:30:15', '08:30:15'],
  ['bool', 1, '✓'],
  ['bool', 'yes', '—'],
  ['string', 1234.5, '1234.5'],
] as const)('a cell of type %s shows %j as %s', (type, value, shown) => {
  expect(formatCell(value, type)).toBe(shown);
});

test('amounts follow the phone, coordinates do not', () => {
  locale.phone = 'fr-FR';
  expect([formatCell(12.5, 'km'), formatCell(45.1, 'coord')]).toEqual(['12,50 km', '45.100000']);
});

// The table outranks the sample: `month` stays text although 3 is a whole number. `constructor`
// would hit an inherited member if labels were looked up in a plain object.
test.each([
  ['month', 3, 'Month', 'string'],
  ['vindex', 12, 'Vehicle ID', 'int'],
  ['fuel_LEVEL_max', 12.5, 'Fuel Level Max', 'string'],
  ['constructor', null, 'Constructor', 'string'],
  ['seen', '2024-03-05 10:07', 'Seen', 'datetime'],
  ['seen', '2024-03-05', 'Seen', 'date'],
  ['seen', '10:07', 'Seen', 'time'],
  ['seen', false, 'Seen', 'bool'],
])('the column %s that begins with %j is called %s and is of type %s', (key, sample, label, type) => {
  expect([getColumnLabel(key), getColumnType(key, sample)]).toEqual([label, type]);
});

// Ten letters need 10 * 9 + 20 = 110 px; three need 47 and are raised to 80, forty need 380 and
// are cut to 260. The 41st row would widen the first column if it were measured.
test('columns are as wide as their first 40 rows need, within limits, and are found by their place', () => {
  const rows = [...Array(40).fill(['abc', 'a'.repeat(10), 'a'.repeat(40)]), ['a'.repeat(40)]];
  const columns = layOutColumns({ columns: ['vin', 'tag', 'zone'], rows, total: 41 }, (text) => text);
  expect(columns.map(({ width }) => width)).toEqual([80, 110, 260]);
  // The columns start at 36, 116 and 226. Touching an edge doesn't count as lying between, so one
  // px more on each side brings in both neighbours.
  expect(columnsBetween(columns, 116, 226)).toEqual({ from: 1, to: 2 });
  expect(columnsBetween(columns, 115, 227)).toEqual({ from: 0, to: 3 });
});
