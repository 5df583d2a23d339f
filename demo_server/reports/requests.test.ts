/*
 * Checks reports from the outside, by the answers that a `reader` gets for tables, pages and
 * files. The cases cover refused requests, limits on size, the default period, slices of a kept
 * run and what a sub-user may see. Where time matters, a test sets the reader's moment or moves
 * its clock.
 */
import { REPORT_CATALOG } from '../../src/reports/catalog/catalog';
import { NOW } from '../testing';
import { DAY, HOUR } from '../world/days';
import { reader, YESTERDAY } from './testing';

const demo = reader();

it.each([
  ['an unknown report', { rep: 'constructor' }],
  ['a day that is none', { date1: 'soon' }],
  ['the 30th of February', { date1: '2026-02-30' }],
  ['25 o’clock', { time1: '25:00:00' }],
  ['a reversed period', { date1: '2026-03-10', date2: '2026-03-09' }],
  ['reversed times', { ...YESTERDAY, time1: '10:00:00', time2: '09:00:59' }],
  ['a thirteenth month', { rep: 'DriversScores', year: 2026, month: 13 }],
  ['months of positions', { rep: 'GpsEventsLog', date1: '2026-01-01' }],
  ['a stranger', { acc_token: 'guess' }],
])('%s is refused, and as a file by its status', async (_, params) => {
  // The parameters of a case come last, so its own `rep` replaces Summary. `constructor` is a name
  // that plain objects inherit, so a careless lookup would find something under it.
  for (const format of ['json', 'pdf'])
    expect(demo.ask({ rep: 'Summary', format, ...params })).toMatchObject({ success: false, msg: expect.any(String) });
  expect((await demo.file('Summary', 'csv', params)).status).toBeGreaterThanOrEqual(400);
});

it('a log that is thinned out comes only as pages, which say so', async () => {
  const many = { ...YESTERDAY, vs: '101,102,103,104,105,106,107,108,109' };
  // The pages can carry a note that every second position was left out. A table or a spreadsheet
  // is refused instead of being thinned.
  expect(demo.pages('GpsEventsLog', many).pages[0]).toContain('One position in 2');
  expect(demo.table('GpsEventsLog', many)).toMatchObject({ success: false });
  for (const format of ['xlsx', 'csv']) expect((await demo.file('GpsEventsLog', format, many)).status).toBe(400);
});

it('a month of a very large fleet is refused, and a month of a few of its vehicles is not', () => {
  const { table } = reader('large');
  // `compute` weighs vehicles times days before it gathers a row. At an effort of 1 and a period
  // up to now, 30 days allow 333 vehicles, and the 334th makes 10,020, over the limit of 10,000.
  expect(table('Summary', { date1: '2026-02-11' })).toMatchObject({ success: false });
  expect(table('Summary', { date1: '2026-02-11', vs: '5000001,5000002' }).total).toBe(2);
});

it.each([
  ['a Wednesday', NOW],
  ['the night after a Sunday', NOW - 2 * DAY - 10 * HOUR],
])('without a period the trips are yesterday’s and today’s, and fill many pages on %s', (_, now) => {
  const { lines, pages } = reader('demo', now);
  const trips = lines('StartStopDetails');
  // The first ten characters of the end are its day, so the set counts the days on which trips
  // ended.
  expect(new Set(trips.map(({ end_date: end }) => String(end).slice(0, 10))).size).toBe(2);
  expect(trips.length).toBeGreaterThanOrEqual(450);
  expect(pages('StartStopDetails').total).toBeGreaterThanOrEqual(25);
});

it('further slices come from the run of the first one, until it is reloaded or crowded out', () => {
  const { table, clock } = reader();
  const asked = (params: object) => table('StartStopDetails', { vs: '101,152', repid: 7, reload: 'false', ...params });
  const first = asked({ reload: 'true' });
  clock.now += 2 * HOUR;
  // `start` and `limit` are not part of the key of a kept run. The total is still that of the
  // first answer though two hours have passed, so the slice was not computed anew.
  expect(asked({ start: 10, limit: 5 })).toEqual({ ...first, rows: first.rows.slice(10, 15) });
  // Another selection makes another key, even under the same `repid`, and so gets a run of its
  // own.
  expect(asked({ vs: 106 }).total).toBe(0);
  const second = asked({ reload: 'true' });
  expect(second.total).toBeGreaterThan(first.total);
  clock.now += 2 * HOUR;
  // Thirty further runs are more than the 24 that are kept, so the oldest are dropped. The same
  // request is then computed again and sees two more hours of trips.
  for (let repid = 100; repid < 130; repid++) asked({ repid, vs: 106 });
  expect(asked({}).total).toBeGreaterThan(second.total);
});

it('a sub-user reads nothing of the vehicles, drivers and trailers of other groups, in any report', () => {
  const { fleet, table, rows } = reader('assistant');
  const own = new Set<number>(rows({ app: 'LocateGroups', task: 'lst' }).map(({ vindex }) => vindex!));
  const others = fleet.vehicles.filter(({ vindex }) => !own.has(vindex));
  const hidden = new Set<unknown>([
    'Trailer 1',
    'Trucks',
    ...others.flatMap(({ tag, driver }) => [tag, fleet.drivers.get(driver)?.name]),
  ]);
  // Two people may have one name.
  for (const vindex of own) hidden.delete(fleet.drivers.get(fleet.byIndex.get(vindex)!.driver)?.name);
  const morning = { ...YESTERDAY, time1: '08:00:00', time2: '08:59:59' };
  // The class name stands on both sides so that a failure tells which report showed a hidden name.
  for (const { className } of REPORT_CATALOG)
    expect([
      className,
      table(className, morning)
        .rows.flat()
        .filter((cell) => hidden.has(cell)),
    ]).toEqual([className, []]);
  expect(table('Summary', { vs: 'all' }).total).toBe(own.size);
  // Vehicles outside the sub-user's groups are left out of the selection without a refusal, and
  // one of the three remains.
  expect(table('Summary', { vs: '101,108,5000001' }).total).toBe(1);
});
