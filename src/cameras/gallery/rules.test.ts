import type { DashcamEvent, DashcamStorageItem } from '../api/storage';
import { inkOn, mapToEntries, shortTitleOf, sizeText, whenOf } from './entries';
import { asOf, computePreset, customRange, eventOptions, readDateFilter, visibleEntries } from './filters/rules';

const item = (name: string, mtime = '', event?: DashcamEvent): DashcamStorageItem => ({
  type: 'file',
  path: `1/86/${name}`,
  name,
  size: 0,
  mtime,
  is_video: false,
  is_image: false,
  event,
});

test('files stand newest first, those without a date last, and folders not at all', async () => {
  const entries = await mapToEntries([
    item('a_ch1.mp4'),
    item('b.JPG', '2026-03-01 09:00:00'),
    { ...item('2026-03'), type: 'directory' },
    item('c.bin', 'lately'),
    item('d.TS', 'Mon, 09 Mar 2026 08:00:00 GMT'),
    { ...item('e.jpg', '2026-03-05T10:00:00.123456'), is_video: true },
  ]);
  expect(entries.map((entry) => `${shortTitleOf(entry)} ${entry.type}`)).toEqual([
    'd video',
    'e video',
    'b image',
    'c other',
    'a_ch1 video',
  ]);
  expect(entries.slice(3).map(whenOf)).toEqual(['lately', '']);
});

test.each([
  ['2026-03-04_08-30-05_101-1.mp4', '04/03/2026 08:30'],
  ['2026_03_04_08_30_05_01.ts', '04/03/2026 08:30'],
  ['86_20260304_083005_ch1.mp4', '04/03/2026 08:30'],
  // A unit that has lost its clock, no date, and a number that only looks like one.
  ['2000-01-01_00-01-05_101-1.mp4', '20/03/2026 17:00'],
  ['2026-13-04_08-30-05_101-1.mp4', '20/03/2026 17:00'],
  ['202603040830051.mp4', '20/03/2026 17:00'],
])('the recording %s, fetched on 20 March, is of %s', async (name, when) => {
  const [entry] = await mapToEntries([item(name, '2026-03-20 17:00:00')]);
  expect(whenOf(entry!)).toBe(when);
});

test('sizes count in 1024, and a badge has the ink that can be read on it', () => {
  expect([0, 1023, 1536, 2 ** 20, 2 ** 30].map(sizeText)).toEqual(['', '1023 B', '1.5 KB', '1.0 MB', '1.00 GB']);
  expect(['#ffffff', '#3b82f6', '#22c55e'].map(inkOn)).toEqual(['#111827', '#ffffff', '#111827']);
});

const day = (month: number, date: number) => new Date(2028, month - 1, date);

test.each([
  ['last7', day(3, 10), day(3, 4), day(3, 11)],
  ['lastmonth', day(3, 31), day(2, 1), day(3, 1)],
  ['thismonth', day(3, 1), day(3, 1), day(3, 2)],
])('%s on %s runs from %s to just before %s', (key, now, first, after) => {
  expect(computePreset(key, now)).toMatchObject({ from: first.getTime(), to: after.getTime() - 1 });
});

const RANGE = { from: 5, to: 9, label: 'Then' };

test.each([
  [{ ...RANGE, key: 'today' }, day(3, 10).getTime()],
  [{ ...RANGE, key: 'custom' }, 5],
  [RANGE, 5],
  [{ ...RANGE, key: 'constructor' }, undefined],
  [{ key: 'custom', from: null, to: 'soon' }, undefined],
  [null, undefined],
])('the stored date filter %j begins at %s', (stored, from) => {
  expect(asOf(readDateFilter(stored) ?? null, day(3, 10))?.from).toBe(from);
});

const FILES = [
  item('late', '2028-03-03 00:00:00', { severity: 'odd', category: 'adas', category_label: 'Road', color: '#112233' }),
  item('last', '2028-03-02 23:59:59.999', { severity: 'info', category: 'dms' }),
  item('first', '2028-03-01 00:00:00', { severity: 'critical', category: 'dms', category_label: 'Driver' }),
  item('plain'),
];
const TWO_DAYS = customRange(new Date(2028, 2, 1, 15), day(3, 2));

test.each([
  [{}, 'late last first plain'],
  [{ date: TWO_DAYS }, 'last first'],
  [{ category: ['dms'], severity: ['info', 'odd'] }, 'last plain'],
  [{ category: ['gone'] }, 'plain'],
])('the filters %j leave "%s"', async (filters, names) => {
  const visible = visibleEntries(await mapToEntries(FILES), { date: null, category: [], severity: [], ...filters });
  expect(visible.map(({ filename }) => filename).join(' ')).toBe(names);
});

test('severities are offered by their gravity, categories by their count and as their first file calls them', async () => {
  const entries = await mapToEntries(FILES);
  expect(eventOptions(entries, 'severity').map(({ key }) => key)).toEqual(['critical', 'info', 'odd']);
  expect(eventOptions(entries, 'category')).toEqual([
    { key: 'dms', label: 'dms', color: '#9ca3af', count: 2 },
    { key: 'adas', label: 'Road', color: '#112233', count: 1 },
  ]);
});
