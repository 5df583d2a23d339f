import { notifications } from '@/platform/notifications/index.fake';

import type { MaintenanceTask } from '../api/tasks';
import { cancelAllTaskReminders, remindersOf, syncTaskReminders } from './task_reminders';

const NOW = new Date(2026, 2, 10, 9, 30);

const task = (id: number, date_issue: string, more: Partial<MaintenanceTask> = {}) =>
  ({ id, schedule_name: 'Oil', details: '', dest_type: 1, date_issue, close: 0, ...more }) as MaintenanceTask;

const planned = () => [...notifications.planned.keys()].sort();

beforeEach(async () => {
  jest.useFakeTimers({ now: NOW });
  notifications.reset();
  await cancelAllTaskReminders();
});
afterEach(() => jest.useRealTimers());

test('an open task with a date is announced at 8 on its day, while that is still to come', () => {
  const tasks = [
    task(1, '2026-03-29 00:00:00', { schedule_name: '', details: 'Garage' }),
    task(2, '2026-03-11'),
    task(3, '2026-03-10'),
    task(4, '0000-00-00'),
    task(5, '2026-03-12', { close: 1 }),
    task(6, '2026-03-12', { dest_type: 0 }),
  ];
  expect(remindersOf(tasks, NOW)).toMatchObject([
    { id: 'task_reminder_2', title: 'Oil', body: "Échéance aujourd'hui", at: new Date(2026, 2, 11, 8) },
    { id: 'task_reminder_1', title: 'Tâche planifiée', body: 'Garage', at: new Date(2026, 2, 29, 8) },
  ]);
  expect(remindersOf(tasks, new Date(2026, 2, 10, 7))).toHaveLength(3);
});

test('a phone takes no more than 400: those of the next days', () => {
  const tasks = Array.from({ length: 500 }, (_, id) => task(id, id < 200 ? '2027-01-01' : '2026-04-01'));
  const reminders = remindersOf(tasks, NOW);
  expect(reminders).toHaveLength(400);
  expect(reminders.slice(0, 300).every(({ at }) => at.getMonth() === 3)).toBe(true);
});

test('reminders follow the newest list, and others of the application stay', async () => {
  await notifications.schedule({ id: 'other', title: '', body: '', data: {}, channelId: '' }, NOW);
  await syncTaskReminders([task(1, '2026-03-12'), task(2, '2026-03-12')]);
  expect(planned()).toEqual(['other', 'task_reminder_1', 'task_reminder_2']);
  void syncTaskReminders([task(2, '2026-03-12'), task(3, '2026-03-13')]);
  void syncTaskReminders([task(4, '2026-03-12')]);
  await syncTaskReminders([task(2, '2026-03-14')]);
  expect(planned()).toEqual(['other', 'task_reminder_2']);
  expect(notifications.planned.get('task_reminder_2')?.at).toEqual(new Date(2026, 2, 14, 8));
});

test('a list counts, whenever it comes while an earlier one is carried out', async () => {
  for (let moment = 0; moment < 30; moment++) {
    void syncTaskReminders([task(1, '2026-03-12')]);
    for (let turn = 0; turn < moment; turn++) await Promise.resolve();
    await syncTaskReminders([task(2, '2026-03-12')]);
    expect(planned()).toEqual(['task_reminder_2']);
  }
});

test('a list that changes nothing costs the phone nothing, and a failed one is tried again', async () => {
  const schedule = jest.spyOn(notifications, 'schedule');
  const tasks = [task(1, '2026-03-12')];
  notifications.failing = true;
  const reported = jest.spyOn(console, 'error').mockImplementation();
  await syncTaskReminders(tasks);
  expect(reported).toHaveBeenCalledTimes(1);
  reported.mockRestore();
  notifications.failing = false;
  await syncTaskReminders(tasks);
  await syncTaskReminders([...tasks, task(2, '2026-03-01')]);
  expect(schedule).toHaveBeenCalledTimes(1);
  expect(planned()).toEqual(['task_reminder_1']);
});

test('the end of a session stops a run under way and leaves no reminder', async () => {
  const schedule = jest.spyOn(notifications, 'schedule');
  void syncTaskReminders(Array.from({ length: 50 }, (_, id) => task(id, '2026-03-12')));
  while (!planned().length) await Promise.resolve();
  await cancelAllTaskReminders();
  expect(planned()).toEqual([]);
  expect(schedule.mock.calls.length).toBeLessThan(5);
});
