/*
 * Checks how an event's label becomes a category and a grade, and how its files become a playable
 * address. Besides fixed examples, it runs the demo server's camera alarm names through the same
 * rules in both languages, so a name that no category covers shows up here.
 */
import { config } from '@/config';
import type { CameraEvent } from '@/fleet/api/cameras';

import { alarmName, ALARMS, cameraGrade, isCameraAlarm } from '../../../demo_server/world/alarm_table';
import { isCritical } from '../api/severity';
import { clipOf, countEvents, getEventMeta } from './rules';

// The last column is the critical count for that one event. Several labels hold words of two
// categories, to pin the order: "Pedestrian at a short DISTANCE" takes distance, which stands
// before pedestrian. Case and accents must not matter.
test.each([
  ['Pedestrian at a short DISTANCE', 'distance', '#f59e0b', 1],
  ['Yawn, fatigue', 'eyes', '#8b5cf6', 0],
  ['Phone call', 'mobile3', '#ef4444', 1],
  ['Usage du telephone', 'mobile3', '#ef4444', 1],
  ['TÉLÉPHONE au volant', 'mobile3', '#ef4444', 1],
  ['Détection piéton', 'man', '#dc2626', 1],
  ['Pedestrian collision', 'car_crash', '#ef4444', 1],
  ['', 'warning', '#f59e0b', 0],
])('"%s" shows as %s', (event, icon, color, critical) => {
  expect(getEventMeta(event)).toEqual({ icon, color });
  expect(countEvents([{ event, files: [] } as unknown as CameraEvent]).critical).toBe(critical);
});

test.each(['en', 'fr'])("each of the demonstration's camera alarms has a category in %s", (language) => {
  const names = ALARMS.flatMap(([code]) => (isCameraAlarm(code) ? alarmName(code, language) : []));
  // Comparing names, not a count, makes a failure tell which have no category. The vibration row
  // has the same icon as the fallback, so a name landing there would be listed too.
  expect(names.filter((name) => getEventMeta(name).icon === 'warning')).toEqual([]);
});

test.each(['en', 'fr'])('what the storage server calls critical counts as that among the events in %s', (language) => {
  const codes = ALARMS.map(([code]) => code).filter(isCameraAlarm);
  const grave = codes.filter((code) => cameraGrade(code).severity === 'critical');
  // Both lists keep the order of `codes`, so they match only if words and grades agree on each
  // alarm.
  expect(codes.filter((code) => isCritical(alarmName(code, language)))).toEqual(grave);
});

// A full address stays as it is, a path gets the main server, and without a URL the file name is
// encoded under `/medias`, with ".." dropped.
test.each([
  ['https://media.example/a.mp4', 'b.mp4', 'https://media.example/a.mp4'],
  ['/clips/a.mp4', 'b.mp4', `${config.mainServer}/clips/a.mp4`],
  ['', '2025/a b#1?.mp4', `${config.mainServer}/medias/2025/a%20b%231%3F.mp4`],
  ['', '../Helper?frm=Camera', `${config.mainServer}/medias/Helper%3Ffrm%3DCamera`],
])('the first clip, at "%s" or named "%s", is played', (url, file, address) => {
  // The picture in front must be skipped and the later video ignored.
  const other = { url: '', file: 'other' };
  const files = [
    { ...other, type: 'image' },
    { type: 'video', url, file },
    { ...other, type: 'video' },
  ];
  expect(clipOf({ files })).toEqual({ name: file, address });
});
