import { useDemoServer } from '@/core/testing';

import { getReportById, type ReportDefinition } from '../catalog/catalog';
import { updateReportPrefs } from '../kept/prefs';
import { openForm, rememberForm } from './opening';

const server = useDemoServer();
const USER = { accid: 100, subid: -1 };
const REPORT = getReportById('MaxSpeed')!;

beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 11, 27, 10) }));
afterEach(() => jest.useRealTimers());

const formOf = async (report: ReportDefinition) => (await openForm(report, undefined, USER)).makeForm();
const opened = () => formOf(REPORT);

test('a period of which one day was changed comes back whole, days later', async () => {
  rememberForm(REPORT, await opened(), USER, { date2: '2026-12-26' });
  jest.setSystemTime(new Date(2026, 11, 29, 10));
  expect(await opened()).toMatchObject({ date1: '2026-12-26', date2: '2026-12-26' });
});

test.each([
  ['GeozoneByVehicles', 'with those of the last run that are still there', '3'],
  ['GeozoneWithDelayByVehicles', 'which offers others, without them', undefined],
  ['GeozoneTrips', 'which needs two, without them', undefined],
])('after one on zones %s opens %s', async (id, _, zones) => {
  server.reply('GetGeozonesTree', [{ oid: 3, text: 'Port' }]);
  const stays = getReportById('GeozoneByVehicles')!;
  const form = await formOf(stays);
  rememberForm(stays, form, USER, { options: { ...form.options, zoneslist: '3,4' } });
  expect((await formOf(getReportById(id)!)).options.zoneslist).toBe(zones);
});

test('half a period is none', async () => {
  await updateReportPrefs({ date1: undefined, date2: '2026-12-01' }, USER);
  expect(await opened()).toMatchObject({ date1: '2026-12-26', date2: '2026-12-27' });
});
