/*
 * Checks the plain rules for grouping, searching, arrivals and capture names on fixed input, with
 * no server or screen involved. The rows pass through readAlarms first, so the rules see them in
 * the shape the app uses.
 */
import { readAlarms } from '../api/alarms';
import { isFileLoaded, mediaOf, thumbnailOf } from './captures';
import { findArrival, groupByVehicle, searchGroups } from './grouping';

/**
 * Order matters here: findArrival takes the first match, so 'newer' must stand before 'older'.
 * Vehicles 30 and 7 have one alarm each, which leaves their order to the index.
 */
const alarms = readAlarms([
  { vindex: 30, tag: 'Bus 30', aid: 301, dat: 'newest' },
  { vindex: 12, tag: 'Van 12', aid: 300 },
  { vindex: 12, tag: 'Van 12', aid: 301, dat: 'newer' },
  { vindex: 12, tag: 'Van 12', aid: 301, dat: 'older' },
  { vindex: 7, tag: 'Van 7', aid: 720 },
]);

test('vehicles stand by their number of alarms, then by index, and are found by part of their name', () => {
  const groups = groupByVehicle(alarms);
  const found = (search: string) => searchGroups(groups, search).map(({ vindex }) => vindex);
  expect(found('  ')).toEqual([12, 7, 30]);
  expect(found('vAN')).toEqual([12, 7]);
  // The space at the end counts as typed, and 'Van 7' has none there; a search of nothing but
  // spaces finds all.
  expect(found('van 7 ')).toEqual([]);
});

test('a pressed notification leads to the newest alarm of its kind', () => {
  const press = { fromNotif: true, vindex: 12, alarmType: 301 };
  expect(findArrival(press, alarms)).toMatchObject({ vehicle: { vindex: 12, tag: 'Van 12' }, alarm: { dat: 'newer' } });
  expect(findArrival({ ...press, alarmType: 999 }, alarms)).toMatchObject({
    vehicle: { vindex: 12 },
    alarm: undefined,
  });
  expect(findArrival({ ...press, vindex: 99 }, alarms)).toBeUndefined();
  expect(findArrival({ ...press, fromNotif: false }, alarms)).toBeUndefined();
});

// Columns are the name, its path below the folder, the thumbnail, the kind and whether it is
// loaded. The last two rows differ in case alone: the prefix test heeds it, the one for endings
// does not.
test.each([
  ['a.b.MP4', 'a.b.MP4', 'a.jpg', 'video', true],
  ['été 1?x#2.jpg', '%C3%A9t%C3%A9%201%3Fx%232.jpg', '%C3%A9t%C3%A9%201%3Fx%232.jpg', 'image', true],
  ['../../admin/x.ts', 'admin/x.ts', '.jpg', 'video', true],
  ['event_1.flv', 'event_1.flv', 'event_1.jpg', 'video', true],
  ['EVENT_1.flv', 'EVENT_1.flv', 'EVENT_1.jpg', 'video', false],
])('the capture %s', (name, file, thumbnail, type, loaded) => {
  const folder = '/static/users/captures/';
  expect(mediaOf(name)).toEqual({ url: expect.stringMatching(/^http/), type });
  expect(mediaOf(name).url.split(folder)[1]).toBe(file);
  expect(thumbnailOf(name).split(folder)[1]).toBe(`${thumbnail}?width=320`);
  expect(isFileLoaded(name)).toBe(loaded);
});
