/*
 * Tests the calendar of tasks twice over: first its rules as plain functions, then the whole
 * screen against the demonstration server. The clock is faked and stands just before midnight, so
 * what is overdue, soon or today is fixed and a test can step into the next day. Screen tests sign
 * in and set the reply before they show the screen, then let time pass until the tasks are there.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { formatDate } from '@/core/time/days';
import { useDemoServer } from '@/core/testing';
import { VehicleProvider } from '@/fleet/shared/vehicle_provider';
import { button, fakeNavigation, press, show, wait } from '@/kit/testing';
import { notifications } from '@/platform/notifications/index.fake';

import type { MaintenanceTask } from '../api/tasks';
import { cancelAllTaskReminders } from '../reminders/task_reminders';
import { CalendarScreen } from './calendar_screen';
import { calendarEntries, dueByDay, listEntries, weeksOf } from './rules';

const mockNavigate = jest.fn();
jest.mock('@/core/navigation/navigation', () => ({
  ...jest.requireActual<object>('@/core/navigation/navigation'),
  // Wrapped in a function because jest lifts the mock above the constant: mockNavigate is looked
  // up only when something navigates.
  navigate: (...to: unknown[]) => mockNavigate(...to),
}));

const server = useDemoServer();
/**
 * Months count from 0, so this is 10 March 2026, one minute before midnight.
 */
const NOW = new Date(2026, 2, 10, 23, 59);
beforeEach(async () => {
  jest.useFakeTimers({ now: NOW });
  notifications.reset();
  await cancelAllTaskReminders();
});
afterEach(() => jest.useRealTimers());

const task = (id: number, date_issue: string, more: Partial<MaintenanceTask> = {}) =>
  ({ id, schedule_name: `Task ${id}`, dest_type: 1, date_issue, close: 0, rate: 0, ...more }) as MaintenanceTask;

/**
 * Tasks 1 and 2 share an overdue day, once with a time of day; 3 is still to come, 4 is completed,
 * 5 falls due by the odometer, and 6 has a date that is no day.
 */
const TASKS = [
  task(1, '2026-03-09'),
  task(2, '2026-03-09 00:00:00'),
  task(3, '2026-03-13'),
  task(4, '2026-03-13', { close: 1 }),
  task(5, '', { dest_type: 0, odometer_issue: 15000 }),
  task(6, '0000-00-00'),
];

const Calendar = () => (
  <VehicleProvider>
    <CalendarScreen />
  </VehicleProvider>
);

const daysOf = (month: Date) => weeksOf(month).flat().map(formatDate);

// Six weeks each time. 1 March 2026 is a Sunday, so its week begins on 23 February; 1 June is a
// Monday and begins its own. The set of 42 shows that no day appears twice.
test.each([
  [new Date(2026, 2, 31), '2026-02-23', '2026-04-05'],
  [new Date(2026, 5, 15), '2026-06-01', '2026-07-12'],
])('the weeks of a month run from Monday to Sunday', (month, first, last) => {
  const days = daysOf(month);
  expect([days[0], days.at(-1), new Set(days).size]).toEqual([first, last, 42]);
});

test('open tasks stand on the day on which they fall due, counters below it and completed ones in their list', () => {
  const due = dueByDay(TASKS, NOW);
  expect([...due].map(([day, { tasks }]) => [day, tasks.length])).toEqual([
    ['2026-03-09', 2],
    ['2026-03-13', 1],
  ]);
  const ids = (entries: ReturnType<typeof calendarEntries>) => entries.map((entry) => entry.key);
  // Below the tasks of the day comes the entry "counters", then the tasks without a date; a day
  // without tasks gets "none" in their place.
  expect(ids(calendarEntries(TASKS, due.get('2026-03-13')))).toEqual(['3', 'counters', '5']);
  expect(ids(calendarEntries(TASKS, undefined))).toEqual(['none', 'counters', '5']);
  // The list of completed tasks pays no heed to the state: task 4 appears although "overdue" is
  // asked for.
  expect(ids(listEntries(TASKS, 'done', 'overdue', NOW))).toEqual(['4']);
  expect(ids(listEntries(TASKS, 'all', 'overdue', NOW))).toEqual(['1', '2']);
  // Task 6 stands on no day of the calendar, but the full list still shows it.
  expect(ids(listEntries(TASKS, 'all', undefined, NOW))).toEqual(['1', '2', '3', '5', '6']);
});

test('a state narrows the list; a new task begins with the chosen day', async () => {
  await server.signIn();
  server.reply('TasksEdit/list', { rows: TASKS });
  await show(<Calendar />);
  await wait(500);
  fireEvent.press(screen.getByRole('radio', { name: /\b9\b.*, 2 task\(s\)/ }));
  expect(screen.getByText('Task 1')).toBeTruthy();
  await press('Add');
  expect(mockNavigate).toHaveBeenLastCalledWith('TaskWizard', { date: '2026-03-09' });

  fireEvent.press(screen.getByRole('radio', { name: 'Soon: 1' }));
  expect(screen.queryByText('Task 1')).toBeNull();
  expect(screen.getByText('Task 3')).toBeTruthy();
  await press('Add');
  // While a state narrows the list no day is passed on, so the new task begins without a date.
  expect(mockNavigate).toHaveBeenLastCalledWith('TaskWizard', undefined);
  // A second press on the same state lifts it and brings back the chosen day, the 9th.
  fireEvent.press(screen.getByRole('radio', { name: 'Soon: 1' }));
  expect(screen.getByText('Task 1')).toBeTruthy();
  // Only task 3 gets a reminder: 1 and 2 are past, 4 is completed and 5 has no date.
  expect([...notifications.planned.keys()]).toEqual(['task_reminder_3']);
});

test('a failure is no empty account, and keeps the tasks and the reminders that are there', async () => {
  await server.signIn();
  const place = fakeNavigation();
  server.reply('TasksEdit/list', { success: false, message: 'Closed for the night' });
  await show(
    <place.Provider>
      <Calendar />
    </place.Provider>,
  );
  await wait(500);
  expect(screen.queryByText('No task yet')).toBeNull();
  expect(screen.getByText('Closed for the night')).toBeTruthy();

  server.reply('TasksEdit/list', { rows: TASKS });
  await press('Retry');
  // The chosen day is today, the 10th, for which there is no task.
  expect(screen.getByText('No task on this day.')).toBeTruthy();
  server.reply('TasksEdit/list', { success: false });
  // Leaving the screen and coming back makes it read the tasks again, this time with a refusal.
  act(() => place.setFocused(false));
  act(() => place.setFocused(true));
  // One that was just made may be on its way.
  expect(screen.queryByText('No task on this day.')).toBeNull();
  await wait(500);
  // After the refusal the earlier tasks show again, and the reminder planned from them is still
  // there.
  expect(screen.getByText('No task on this day.')).toBeTruthy();
  expect(notifications.planned.size).toBe(1);
});

test('after midnight the next reading moves today on', async () => {
  await server.signIn();
  server.reply('TasksEdit/list', { rows: [task(1, '2026-03-11')] });
  await show(<Calendar />);
  await wait(500);
  expect(screen.getByRole('radio', { name: 'Soon: 1' })).toBeTruthy();
  // From 23:59 this passes midnight, so the task of the 11th moves from "Soon" to "Today" with the
  // next reading.
  await wait(60_000);
  fireEvent.press(button('Refresh'));
  await wait(500);
  expect(screen.getByRole('radio', { name: 'Today: 1' })).toBeTruthy();
  // The chosen day was today and moves on with it.
  expect(screen.getByRole('radio', { name: /\b11\b.*, 1 task/ })).toBeChecked();
});
