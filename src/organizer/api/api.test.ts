/*
 * Checks how the organizer's calls turn the server's replies into values or failures, mostly by
 * setting a reply, making the call and reading back the parameters that were sent. A reply has to
 * be set before the call that it is meant for. The cases are the awkward ones: edges of the
 * calendar, refusals, empty answers, replies that never arrive and rows with odd contents.
 */
import { Refused } from '@/core/server/replies';
import { RequestFailed } from '@/core/server/wire';
import { useDemoServer } from '@/core/testing';

import { getAccess } from './access';
import { deleteFeedback, listFeedback } from './activities';
import { deleteType } from './activity_types';
import { savePunch } from './attendance';
import { getBonusSummary, recomputeBonuses } from './bonus';
import { EVERYBODY, listEmployees, updateRole } from './employees';
import { countActiveFilters, filtersRange, periodRange, type FilterPeriod } from './filters';
import { calculatePayroll } from './payroll';
import { createTask, listMembers, moveTask, toggleCheckItem } from './work_tasks';

const server = useDemoServer();

/**
 * The parameters of the latest request, with numbers as strings: 1 is found as '1'. Undefined if
 * there was no request.
 */
const sent = (plug: string) => server.asked(plug).at(-1)?.params;

// Months in `Date` count from 0, so 2 is March. Each date is chosen for an edge: the day before 1
// March 2024 is a leap day, Sunday 8 March 2026 still belongs to the week that began on Monday the
// 2nd, and the month before January lies in the previous year.
it.each<[FilterPeriod, Date, string, string]>([
  ['yesterday', new Date(2024, 2, 1, 0, 5), '2024-02-29', '2024-02-29'],
  ['week', new Date(2026, 2, 8), '2026-03-02', '2026-03-08'],
  ['lastmonth', new Date(2026, 0, 31), '2025-12-01', '2025-12-31'],
  ['quarter', new Date(2026, 10, 15), '2026-10-01', '2026-12-31'],
  ['year', new Date(2026, 10, 15), '2026-01-01', '2026-12-31'],
])('the period %s', (period, now, firstDay, lastDay) => {
  expect(periodRange(period, now)).toEqual({ firstDay, lastDay });
});

it('asks for a period of the user only once it has both ends', async () => {
  const filters = { period: 'custom', dateFrom: '2026-03-01', clientId: 3 } as const;
  // With no last day there is no range, yet the chosen period still counts as a filter next to the
  // customer, which makes 2.
  expect([filtersRange(filters), countActiveFilters(filters)]).toEqual([null, 2]);
  server.reply('ActivitiesFeedback', { rows: [{ id: '4', client: null, totalnew: '2' }], totalCount: '70' });
  const asked = { employeeId: EVERYBODY, onlyNew: false, query: '', start: 0, limit: 50 };
  const { rows, total } = await listFeedback({ ...asked, filters });
  // Numbers arrive as strings and are converted, and a null name becomes an empty text.
  expect([rows[0], total]).toEqual([expect.objectContaining({ id: 4, client: '', totalnew: 2 }), 70]);
  expect(sent('ActivitiesFeedback')).not.toHaveProperty('usedate');
  await listFeedback({ ...asked, filters: { ...filters, dateTo: '2026-03-09' } });
  // The last day counts up to its final second, so what happened on it is included.
  expect(sent('ActivitiesFeedback')).toMatchObject({ usedate: '1', date2: '2026-03-09', time2: '23:59:59' });
});

it('a refusal is no success and no empty list', async () => {
  // `msg` is empty, so the reason has to be taken from `message`.
  const refused = { success: false, msg: '', message: 'No right' };
  for (const plug of ['ActivitiesFeedback', 'Employees', 'WorkTasks', 'Payroll', 'AttendanceEdit'])
    server.reply(plug, refused);
  const salary = { employee_id: 1, month: 3, year: 2026, bonus: 0, deductions: 0 };
  const texts = { bonus_description: '', deductions_description: '' };
  const punch = { worker_id: 1, punch_date: '2026-03-01', punch_hour: '08:00:00', io_type: 'IN' } as const;
  // Functions rather than promises, so that each request starts only when its turn comes and no
  // rejection is left unhandled.
  const calls = [
    () => deleteFeedback(1),
    () => listEmployees(),
    () => listMembers(),
    () => calculatePayroll({ ...salary, ...texts }),
    () => savePunch(punch),
  ];
  for (const call of calls) await expect(call()).rejects.toEqual(new Refused('No right'));
});

it('what must say that it worked fails without a word', async () => {
  server.reply('PerformanceBonus', '');
  await expect(recomputeBonuses({ month: 3, year: 2026 })).rejects.toThrow(RequestFailed);
  // Success with the id 0 names no task that was made, so it is treated as a refusal.
  server.reply('WorkTasks', { success: true, id: '0' });
  const task = {
    title: 'Call back',
    description: '',
    priority: 0,
    project_id: 0,
    client_id: 0,
    tags: '',
    assignees: [7, 3],
    start_date: '',
    due_date: '',
    sla_hours: 0,
    reminder_min: 0,
    recurrence: 'none',
  };
  await expect(createTask(task)).rejects.toEqual(new Refused(''));
  // An error has no list, and would pass for types that are all gone.
  server.reply('ActivitiesTypes', 'Database error');
  await expect(deleteType(3)).rejects.toEqual(new Refused(''));
});

it('sends again only what may arrive twice', async () => {
  jest.useFakeTimers();
  // Every reply is lost on its way.
  server.hold('WorkTasks');
  // A second toggle would undo the first, so it is sent once. Moving a task to the same place
  // again changes nothing more, so that may be repeated.
  for (const [work, times] of [
    [() => toggleCheckItem(4), 1],
    [() => moveTask(4, 2), 2],
  ] as const) {
    const before = server.requests.length;
    // The expectation is attached before the clock moves; otherwise the rejection would come while
    // nothing handles it.
    const failed = expect(work()).rejects.toThrow('Connection error');
    // Long enough for both attempts at moving the task to run out of time.
    await jest.advanceTimersByTimeAsync(70_000);
    await failed;
    expect(server.requests.length - before).toBe(times);
  }
  jest.useRealTimers();
});

it('keeps the colleagues whom an employee sees, each once', async () => {
  // The empty pieces, the word, the repeated 3 and the negative number drop out, which leaves 3
  // and 7.
  server.reply('Employees', { rows: [{ id: 7, colleagues: ',x,3,3,-1,7,' }] });
  const [employee] = await listEmployees();
  expect(employee?.colleagues).toEqual([3, 7]);
  await updateRole({ id: 7, category: 2, colleagues: [3, 7] });
  // On the way back each id is followed by a comma, the last one too.
  expect(sent('Employees')).toMatchObject({ colleagues: '3,7,', category: '2' });
});

it('adds the bonuses up only where the server gives no sum', async () => {
  // A null bonus adds nothing: 1500 + 2500 + 0 = 4000.
  const rows = [{ total_bonus: 1500 }, { total_bonus: '2500' }, { total_bonus: null }];
  const total = async (reply: object) => {
    server.reply('PerformanceBonus', { rows, ...reply });
    return (await getBonusSummary({ month: 3, year: 2026 })).grandTotal;
  };
  // A missing sum and a null one are both replaced by the added bonuses, but 0 is a sum that the
  // server gave and stands. The awaits run in order, so each reply is set before its own call.
  expect([await total({}), await total({ grand_total: null }), await total({ grand_total: 0 })]).toEqual([
    ...[4000, 4000, 0],
  ]);
});

it('gives an account without rights the usual ones', async () => {
  // An answer without a row leads to `FALLBACK_ACCESS`, where filtering by customer stays
  // possible.
  server.reply('ActivitiesFeedback', { rows: [] });
  expect(await getAccess()).toMatchObject({ supported: false, canFilterClient: true, canFilterClassification: false });
});
