import { getReportById, type ReportDefinition } from '../catalog/catalog';
import { updateReportPrefs } from '../kept/prefs';
import { openForm, rememberForm } from './opening';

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

test('a report opens with the zones of its last run, and another one without them', async () => {
  const [stays, travels] = ['GeozoneByVehicles', 'GeozoneTrips'].map((id) => getReportById(id)!);
  const form = await formOf(stays!);
  rememberForm(stays!, form, USER, { options: { ...form.options, zoneslist: '3,4' } });
  expect((await formOf(stays!)).options.zoneslist).toBe('3,4');
  expect((await formOf(travels!)).options.zoneslist).toBeFalsy();
});

test('a report on a month begins with this one, however long the application has been open', async () => {
  jest.setSystemTime(new Date(2027, 0, 2));
  expect((await formOf(getReportById('DriversScores')!)).options).toEqual({ month: 1, year: 2027 });
});

test('half a period is none', async () => {
  await updateReportPrefs({ date1: undefined, date2: '2026-12-01' }, USER);
  expect(await opened()).toMatchObject({ date1: '2026-12-26', date2: '2026-12-27' });
});
