/*
 * Checks sending, queueing and caching against a demo server and a fake storage. Fresh copies of
 * the module play the restarts of the application, and what one copy stored the next must load.
 * The server's answer decides a report's fate: a plain refusal drops it, while an error, an
 * unreadable page or an ended session keeps it waiting.
 */
import * as http from '@/core/server/http';
import { useDemoServer } from '@/core/testing';
import { storage } from '@/platform/storage/index.fake';

import { getNearbyReports, type DriveReport } from './reports';

const server = useDemoServer();

/** The reports as a new run of the application finds them. */
function nextRun() {
  // Each copy starts with its own module state, such as a running flush, but the mocks hand it the
  // very storage and http objects that the test watches.
  let reports!: typeof import('./reports');
  jest.isolateModules(() => {
    jest.doMock('@/platform/storage', () => ({ storage }));
    jest.doMock('@/core/server/http', () => http);
    reports = require('./reports');
  });
  return reports;
}

/**
 * All share one timestamp unless told otherwise, so the queue tells them apart by type.
 */
const report = (type: DriveReport['type'], more: Partial<DriveReport> = {}): DriveReport => ({
  type,
  lat: 4.05,
  lng: 9.7,
  timestamp: 1,
  ...more,
});
const waiting = () => JSON.parse(storage.entries.get('drive_report_queue') ?? '[]') as DriveReport[];
const sent = () => server.asked('DriveReport').map(({ params }) => params.type);
const fail = (type: DriveReport['type']) => server.reply(({ params }) => params.type === type, 'Down', 500);

beforeEach(() => server.signIn());
afterEach(() => jest.restoreAllMocks());

test('a report goes in the query alone, by the session that the cookie names', async () => {
  const { sendReport } = nextRun();
  expect(await sendReport(report('police', { confidence: 0 }))).toBe(true);
  const [{ method, params, body }] = server.asked('DriveReport') as [(typeof server.requests)[number]];
  expect([method, body, params.acc_token]).toEqual(['POST', undefined, undefined]);
  // Measures left out arrive as 0, and a confidence of 0 arrives as 1.
  expect(params).toMatchObject({ lat: '4.05', heading: '0', speed: '0', value: '0', confidence: '1' });
  server.reply('DriveReport', { success: false });
  expect(await sendReport(report('danger'))).toBe(false);
  expect(waiting()).toEqual([]);
});

test.each([
  ['the page of a gateway', '<html><body>Bad gateway</body></html>'],
  ['an answer to a session that has ended', { success: false, msg: 'NOT_AUTHENTICATED' }],
])('%s loses no report', async (_, reply) => {
  server.reply('DriveReport', reply);
  expect(await nextRun().sendReport(report('police'))).toBe(false);
  expect(waiting()).toEqual([report('police')]);
});

test('what could not be sent waits for the next run, and is sent once', async () => {
  const [police, danger, radar] = [report('police'), report('danger'), report('radar')];
  await storage.set('drive_report_queue', JSON.stringify([police, danger, radar]));
  const { flushReportQueue, sendReport } = nextRun();
  fail('danger');
  fail('works');
  // Both flushes share one promise, so each gives 1. They stop at danger without trying radar, and
  // works joins the end.
  const flushed = Promise.all([flushReportQueue(), flushReportQueue(), sendReport(report('works'))]);
  expect(await flushed).toEqual([1, 1, false]);
  expect(sent().filter((type) => type === 'police')).toHaveLength(1);
  expect(waiting()).toEqual([danger, radar, report('works')]);

  server.reply('DriveReport', { success: true });
  server.reply(({ params }) => params.type === 'danger', { success: false });
  // The refused danger leaves the queue uncounted; radar and works make the 2.
  expect(await nextRun().flushReportQueue()).toBe(2);
  expect(waiting()).toEqual([]);
  expect(await nextRun().flushReportQueue()).toBe(0);
});

test('of many that wait the newest hundred stay', async () => {
  const { sendReport } = nextRun();
  fail('radar');
  // The 101st failure pushes out timestamp 0.
  for (let timestamp = 0; timestamp <= 100; timestamp++) await sendReport(report('radar', { timestamp }));
  expect([waiting().length, waiting()[0]?.timestamp]).toEqual([100, 1]);
});

test('hazards near by are asked for again after five minutes, or when there were none', async () => {
  expect(await getNearbyReports(0, 0)).toEqual([]);
  const found = await getNearbyReports(4.05, 9.7, 50_000);
  expect(found.length).toBeGreaterThan(3);
  expect(found.every(({ distance }) => distance > 0 && distance < 50_000)).toBe(true);
  // What was found last is given for another place too, and in another run.
  expect(await nextRun().getNearbyReports(0, 0)).toEqual(found);
  expect(server.asked('DriveReport')).toHaveLength(2);
  // An age of exactly five minutes is already too old.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 300_000);
  expect(await getNearbyReports(0, 0)).toEqual([]);
  expect(server.asked('DriveReport')).toHaveLength(3);
});
