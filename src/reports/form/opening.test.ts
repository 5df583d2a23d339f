import { getReportById } from '../catalog/catalog';
import { updateReportPrefs } from '../kept/prefs';
import { openForm, rememberForm } from './opening';

const USER = { accid: 100, subid: -1 };
const REPORT = getReportById('MaxSpeed')!;

beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 11, 27, 10) }));
afterEach(() => jest.useRealTimers());

const opened = async () => (await openForm(REPORT, undefined, USER)).form;

test('a period of which one day was changed comes back whole, days later', async () => {
  rememberForm(REPORT, await opened(), USER, { date2: '2026-12-26' });
  jest.setSystemTime(new Date(2026, 11, 29, 10));
  expect(await opened()).toMatchObject({ date1: '2026-12-26', date2: '2026-12-26' });
});

test('a report opens with the zones of its last run, and one on other zones without them', async () => {
  const [stays, delays] = ['GeozoneByVehicles', 'GeozoneWithDelayByVehicles'].map((id) => getReportById(id)!);
  const { form } = await openForm(stays!, undefined, USER);
  rememberForm(stays!, form, USER, { options: { ...form.options, zoneslist: '3,4' } });
  expect((await openForm(stays!, undefined, USER)).form.options.zoneslist).toBe('3,4');
  expect((await openForm(delays!, undefined, USER)).form.options.zoneslist).toBeFalsy();
});

test('half a period is none', async () => {
  await updateReportPrefs({ date1: undefined, date2: '2026-12-01' }, USER);
  expect(await opened()).toMatchObject({ date1: '2026-12-26', date2: '2026-12-27' });
});
