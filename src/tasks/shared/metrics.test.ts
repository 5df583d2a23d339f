import { computeTaskMetrics, summarizeTasks } from './metrics';

const now = new Date(2026, 2, 10, 0, 5);
const task = { dest_type: 1, date_issue: '', odometer_issue: 15000, enghours: 250, abs_mode: 1, vehlist: '' };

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
  const [km, hours, toGo] = [{ dest_type: 0 }, { dest_type: 2 }, { abs_mode: 0 }];
  const kinds = [km, hours, { ...km, ...toGo }, { ...hours, ...toGo }, { dest_type: 5 }, { close: 1 }];
  expect(kinds.map(label)).toEqual(['15000 km', '250 h', '+15000 km', '+250 h', 'En cours', 'Terminée']);
});

it.each([
  ['past it', {}, 'overdue', 'En retard 9319 km'],
  ['past it, and done', { vehlist: '*7|Bus|0||1*,*8|Van|0||0*' }, 'ongoing', '120000 km'],
  ['on the way to it', { odometer_issue: 130_000 }, 'ongoing', '130000 km'],
  ['with a distance to go', { abs_mode: 0 }, 'ongoing', '+120000 km'],
  ['without a target', { odometer_issue: 0 }, 'ongoing', '0 km'],
])('a task for an odometer whose vehicle is %s', (_, more, status, label) => {
  const fleet = { getVehicle: (id: number) => ({ 7: { odo: 129_319.4 }, 8: { odo: 90_000 } })[id] };
  const vehlist = '*8|Van|0||0*,*7|Bus|0||0*,*99|Sold|0||0*';
  const belt = { ...task, dest_type: 0, odometer_issue: 120_000, vehlist, ...more };
  expect(computeTaskMetrics(belt, now, fleet)).toMatchObject({ status, label });
  expect(summarizeTasks([belt], now, fleet)[status as 'overdue']).toBe(1);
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
