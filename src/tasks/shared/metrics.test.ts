import { computeTaskMetrics, summarizeTasks } from './metrics';

const now = new Date(2026, 2, 10, 0, 5);
const task = { dest_type: 1, date_issue: '', odometer_issue: 15000, enghours: 250 };

it.each([
  ['2026-03-10', 'today', "Aujourd'hui", 1],
  ['due 2026-03-17 08:00', 'soon', 'J-7', 1 - 7 / 30],
  ['2026-03-18', 'upcoming', 'J-8', 1 - 8 / 30],
  ['2026-03-09', 'overdue', 'En retard 1j', 1],
  // Clocks change in between in much of the world.
  ['2026-04-20', 'upcoming', 'J-41', 0],
  ['0000-00-00', 'ongoing', 'En cours', undefined],
])('a task due %s is %s', (date_issue, status, label, timeProgress) => {
  expect(computeTaskMetrics({ ...task, date_issue }, now)).toMatchObject({ status, label, timeProgress });
});

it('a task is named by what it waits for, and done once it is closed', () => {
  const label = (more: object) => computeTaskMetrics({ ...task, ...more }, now).label;
  expect([{ dest_type: 0 }, { dest_type: 2 }, { dest_type: 5 }, { close: 1 }].map(label)).toEqual([
    ...['15000 km', '250 h', 'En cours', 'Terminée'],
  ]);
});

it('the time runs from the day of creation', () => {
  const spent = (day: number) =>
    computeTaskMetrics({ ...task, date_issue: '2026-03-21', date_created: '2026-03-01' }, new Date(2026, 2, day));
  expect([-3, 11, 30].map((day) => spent(day).timeProgress)).toEqual([0, 0.5, 1]);
});

it('counts by state, and averages what is open', () => {
  const tasks = [{ close: 1 }, { rate: 20 }, { rate: 45 }].map((more) => ({ ...task, dest_type: 0, ...more }));
  expect(summarizeTasks(tasks, now)).toMatchObject({ done: 1, ongoing: 2, overdue: 0, avgCompletion: 33 });
});
