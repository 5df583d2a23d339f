import { ALL_ALARM_TYPES } from '@/core/notifications/alarm_types';
import { notificationService } from '@/core/notifications/notification_service';
import type { Known } from '@/core/state/effects';
import { useDemoServer } from '@/core/testing';

import { fetchAlarmList, readAlarmList, writeAlarmList } from '../alerts/alarm_list';
import { AlarmChoice, alarmChoiceOf } from './alarm_choice';

const server = useDemoServer();
const every = ALL_ALARM_TYPES.map(({ code }) => code);
const alarm = {
  date: '',
  location: '',
  speed: 0,
  driver: '',
  zone: '',
  lat: 0,
  lng: 0,
  maxsp: 0,
  message: '',
  raw: [],
};
const notifies = (alarmType: string) => notificationService.shouldNotify({ ...alarm, alarmType, tag: 'LT 12' });
const stored = () => server.asked(({ params }) => params.task === 'store').map(({ params }) => params.alarmlist);
const display = (codes: string) =>
  server.reply(({ params }) => params.task === 'load', { rows: [[...'012345678901', codes]] });

beforeEach(async () => {
  await server.signIn();
  notificationService.setAlarmList('');
});

async function opened() {
  const choice = new AlarmChoice(100);
  await choice.open();
  return choice;
}

test.each([
  ['every type', every, ''],
  ['every type and one that is unknown here', [...every, 9999], ''],
  ['all but one, and one that is unknown here', [...every.slice(1), 9999], [...every.slice(1), 9999].join(',')],
  ['some', [1004, 301, 300], '300,301,1004'],
  ['none', [], '0'],
])('the list for %s', (_, codes, list) => {
  expect(writeAlarmList(new Set(codes))).toBe(list);
  const expected = list === '' ? every : codes;
  expect([...readAlarmList(list)].sort((a, b) => a - b)).toEqual([...expected].sort((a, b) => a - b));
});

test('all types off stays off, here and on the server', async () => {
  const choice = await opened();
  choice.disable([...every], {} as Known);
  await choice.save();
  expect(notifies('301')).toBe(false);
  expect((await opened()).state.get().enabled).toEqual(new Set());
});

test('a refused reading switches nothing on, and nothing can be saved over it', async () => {
  display('301');
  await opened();
  server.reply(({ params }) => params.task === 'load', { success: false });
  expect((await opened()).state.get()).toMatchObject({ enabled: new Set([301]), failed: 'read' });
  expect(notifies('300')).toBe(false);

  const stranger = new AlarmChoice(555);
  await stranger.open();
  expect(stranger.state.get()).toMatchObject({ enabled: undefined, failed: 'read' });
  server.reply(({ params }) => params.task === 'load', { success: false, msg: 'NOT_AUTHENTICATED' });
  await stranger.open();
  expect(stranger.state.get()).toMatchObject({ enabled: undefined, failed: 'ended' });
  expect(stored()).toEqual([]);
});

test('a change made while the list is on its way is made to that list, also by whoever leaves at once', async () => {
  display('301');
  await opened();
  display('305');
  const release = server.hold(({ params }) => params.task === 'load');
  const choice = new AlarmChoice(100);
  const reading = choice.open();
  await new Promise((done) => setTimeout(done, 0));
  choice.turn(300, true);
  choice.close();
  release();
  await reading;
  await choice.save();
  expect(stored()).toEqual(['300,305']);
});

test('what a colleague has switched meanwhile stays so', async () => {
  display('301,304');
  const choice = await opened();
  display('301');
  choice.turn(300, true);
  await choice.save();
  expect([stored(), choice.state.get().enabled]).toEqual([['300,301'], new Set([300, 301])]);
});

test('a refused save can be sent again', async () => {
  display('301');
  const choice = await opened();
  server.reply(({ params }) => params.task === 'store', { success: false });
  choice.turn(300, true);
  await choice.save();
  expect(choice.state.get()).toMatchObject({ saving: false, failed: 'save' });
  await choice.save();
  expect(stored()).toEqual(['300,301', '300,301']);
});

test('a save whose answer was lost is looked up before it is told as one that failed', async () => {
  const choice = await opened();
  server.demo.faults.calls['DisplaySettings/store'] = 'losing';
  choice.turn(300, false);
  await choice.save();
  expect(choice.state.get()).toMatchObject({ saving: false, failed: undefined });
  expect(readAlarmList(await fetchAlarmList())).toEqual(new Set(every.filter((code) => code !== 300)));
});

test('whoever comes back while it is still saved finds what he has switched, and adds to it', async () => {
  const left = alarmChoiceOf(100);
  await left.open();
  const release = server.hold(({ params }) => params.task === 'store');
  left.turn(300, false);
  left.close();
  await new Promise((done) => setTimeout(done, 50));

  const choice = alarmChoiceOf(100);
  const reading = choice.open();
  expect(choice.state.get().enabled?.has(300)).toBe(false);
  choice.turn(305, false);
  release();
  await Promise.all([reading, choice.save()]);
  expect(alarmChoiceOf(100)).not.toBe(choice);
  expect(readAlarmList(await fetchAlarmList())).toEqual(new Set(every.filter((code) => code !== 300 && code !== 305)));
});
