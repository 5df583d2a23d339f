/*
 * Checks what a unit is asked to play, and how recordings are placed, counted, drawn and picked by
 * touch. The helpers make start times a minute apart and as many entries as names are given, so
 * that files and entries can be made to disagree.
 */
import { figuresOf, fileListFrom, fileNameAt, placeOf, type Recordings } from './recordings';
import { findClosestFile, segmentsOf, timeToMinutes } from './timeline';

/**
 * Begins at 08:00:00; minute 64 gives hour 8 + 1 and minute 4, so "09:04:00".
 */
const minutes = (count: number) =>
  Array.from({ length: count }, (_, minute) =>
    [8 + Math.floor(minute / 60), minute % 60, 0].map((part) => String(part).padStart(2, '0')).join(':'),
  );
const held = (names: string[]): Recordings => ({
  channel: 2,
  day: '2024-05-01',
  fileType: 'ts',
  files: minutes(10),
  entries: names.map((f, index) => ({ t: minutes(10)[index]!, f })),
});

// In the second row "c,d" has two parts instead of three, so the end stays "b" from the first
// entry, and channel 2 comes from the recordings.
test.each([
  ['a window over the entries', ['a,b,1', 'c,d,3', 'e,f,4'], '08:01:00', 'c,f,3', '1 2'],
  ['a window that names no channel, and no usable end', ['a,b', 'c,d'], '08:00:00', 'a,b,2', '0 1'],
  ['at most five of the unit’s names', ['a', '', 'c', 'd', 'e', 'f', 'g'], '08:00:00', 'a,c,d,e,f', '0 2 3 4 5'],
  ['built names past the entries', ['a'], '08:08:00', '2024_05_01_08_08_00_02.ts,2024_05_01_08_09_00_02.ts', '8 9'],
])('the unit is asked for %s', (what, names, time, text, played) => {
  // The expected `isWindow` is read from the row's title, so its opening words matter.
  const times = played.split(' ').map((minute) => `08:0${minute}:00`);
  expect(fileListFrom(held(names), time)).toEqual({ text, times, isWindow: what.startsWith('a window') });
});

test('built names are five at most, and none follow the last recording', () => {
  expect(fileListFrom(held([]), '08:02:00')?.text).toMatch(/^2024_05_01_08_02_00_02\.ts,.*08_06_00_02\.ts$/);
  expect(fileListFrom(held([]), '08:09:01')).toBeUndefined();
});

test('a recording’s name is that of the entry with its start time, wherever that stands', () => {
  const recordings = { ...held([]), entries: [{ t: '08:01:00', f: 'second' }] };
  expect(fileNameAt(recordings, '08:01:00')).toBe('second');
  expect(fileNameAt(recordings, '08:00:00')).toBe('2024_05_01_08_00_00_02.ts');
});

// Four recordings start before 08:03:20, which gives place 3; none start before 07:00:00, which
// gives -1.
test('a recording that the list lacks stands behind the one before it', () => {
  expect(['08:03:00', '08:03:20', '07:00:00'].map((time) => placeOf(held([]), time))).toEqual([3, 3, -1]);
});

// The range ends with the last start, 09:04, not with that recording's end.
test('a recording counts as a minute', () => {
  expect(figuresOf(minutes(65)).map(({ value }) => value)).toEqual([65, '08:00 - 09:04', '1h05']);
});

test.each([
  [
    ['10:05:00', '10:00', '10:02:00', 'soon'],
    ['600-603', '605-606'],
  ],
  [['08:30:20', '08:32:20'], ['510-513']],
  [[], []],
])('the recordings %j are drawn as %j', (times, drawn) => {
  const segments = segmentsOf(times.map(timeToMinutes));
  expect(segments.map(({ start, end }) => `${Math.floor(start)}-${Math.floor(end)}`)).toEqual(drawn);
});

// 400 is 200 away from both 600 and 200, and the one listed first wins.
test.each([
  ['left of the bar', -50, 1],
  ['right of it', 9000, 2],
  ['halfway between two', 400, 0],
])('a touch %s picks by the list’s own order', (_, x, index) => {
  expect(findClosestFile([600, 200, 1438, 1440.5], x, 1440)).toBe(index);
});
