import { act, fireEvent, screen } from '@testing-library/react-native';

import { signedIn, useDemoServer } from '@/core/testing';
import { today } from '@/core/time/days';
import { fleetZone } from '@/core/time/fleet_clock';
import { button, settle, show, type, wait } from '@/kit/testing';

import { listScheduledReports } from '../api/schedules';
import { getReportFavorites, saveReportFavorite } from '../kept/favorites';
import { getReportPrefs, updateReportPrefs } from '../kept/prefs';
import { ReportParamsScreen } from './report_params_screen';

const server = useDemoServer();
const USER = { accid: 100, subid: -1 };
const PERIOD = { date1: '2027-01-04', date2: '2027-01-05', time1: '08:30', time2: '17:45' };
const SENT_PERIOD = { ...PERIOD, time1: '08:30:00', time2: '17:45:59' };
const navigate = jest.fn();

beforeEach(async () => {
  navigate.mockReset();
  await updateReportPrefs({ ...PERIOD, selectAllByDefault: true, sel: { V: [2], D: [], T: [] } }, USER);
});
afterEach(() => jest.useRealTimers());

async function open(reportId: string, favoriteId?: string) {
  const SignedIn = signedIn(USER);
  const props = { route: { params: { reportId, favoriteId } }, navigation: { navigate, isFocused: () => true } };
  await show(
    <SignedIn>
      <ReportParamsScreen {...(props as unknown as Parameters<typeof ReportParamsScreen>[0])} />
    </SignedIn>,
  );
}

async function press(name: string | RegExp, role = 'button') {
  fireEvent.press(screen.getByRole(role, { name }));
  await settle();
}

async function run() {
  await press('Run report');
  return navigate.mock.lastCall?.[1].params;
}

const ids = (length: number) => Array.from({ length }, (_, place) => place + 1);
const fleetOf = (size: number) =>
  server.reply('GetVehiclesTree', { children: ids(size).map((oid) => ({ oid, text: `Van ${oid}`, leaf: true })) });

test.each([
  ['AlarmsSummary', { ...SENT_PERIOD, vs: [2], repmode: 1, template: 0 }],
  ['MaxSpeed', { date1: PERIOD.date1, date2: PERIOD.date2, vs: [2] }],
  ['FleetStatus', {}],
])('%s runs with what was last used, and opening it overwrites none of that', async (reportId, params) => {
  await open(reportId);
  expect(await run()).toEqual(params);
  expect(await getReportPrefs(USER)).toMatchObject({ ...PERIOD, sel: { V: [2] } });
});

test('a form that is in use stays as it is when the fleet turns out to live on another day', async () => {
  await updateReportPrefs({ date1: undefined, date2: undefined }, USER);
  const learn = (zone?: number) => act(() => fleetZone.set(zone));
  await open('GpsEventsLog');
  learn(36 * 60);
  const tomorrow = today();
  await press('m/s', 'radio');
  await press('Schedule by email');
  type('Name', 'Mornings');
  learn(undefined);
  expect(screen.getByLabelText('Name')).toHaveDisplayValue('Mornings');
  await press('Cancel');
  expect(tomorrow).not.toBe(today());
  expect(await run()).toMatchObject({ date2: tomorrow, speedunit: 1 });
});

describe('with nothing selected, and no vehicle for a report on drivers,', () => {
  test('an unopened picker that selects all means all', async () => {
    await open('DriversLocation');
    expect(screen.getByRole('button', { name: 'Selected: All' })).toBeTruthy();
    expect((await run()).ds).toBe('all');
  });

  test('a report does not run when the picker selects none by itself, or was left so', async () => {
    await open('DriversLocation');
    await press('Auto-select all on open', 'switch');
    expect(await run()).toBeUndefined();
    expect(screen.getByText('Please select at least one item.')).toBeTruthy();
    await press('OK');
    await press('Auto-select all on open', 'switch');
    await press('Selected: All');
    await press('None');
    await press('Confirm');
    await press('Selected: 0');
    expect(navigate).not.toHaveBeenCalled();
  });
});

test.each([
  ['12,5', 12.5],
  ['12.', 12],
  ['', undefined],
])('the threshold typed as "%s" stays so and is sent as %s', async (typed, sent) => {
  await open('FuelLevelGraph');
  type('Fuel alarm threshold (%)', typed);
  expect((await run()).alarmlevel).toBe(sent);
  expect(screen.getByLabelText('Fuel alarm threshold (%)')).toHaveDisplayValue(typed);
});

test.each([
  ['1 000', /: The number is too large \(4 – 99\)$/],
  ['0', /: The number is too small \(4 – 99\)$/],
  ['-', /: Enter a number/],
])('no report runs with the threshold "%s"', async (typed, told) => {
  await open('FuelLevelGraph');
  type('Fuel alarm threshold (%)', typed);
  expect(await run()).toBeUndefined();
  expect(screen.getByText(told)).toBeTruthy();
});

describe('a favourite', () => {
  const params = { ...SENT_PERIOD, date1: '2026-3', vs: '12,van,15', repmode: '2', zoneslist: '4,5' };
  const common = { ...SENT_PERIOD, date1: '2026-03-01', repmode: 2, rotation: 0 };

  test('fills the form, and its values become the last used ones', async () => {
    const { id } = await saveReportFavorite({ reportId: 'GeozoneTrips', name: 'Docks', params }, USER);
    await open('GeozoneTrips', id);
    expect(await run()).toEqual({ ...common, vs: [12, 15], zoneslist: '4,5' });
    expect(await getReportPrefs(USER)).toMatchObject({ date1: '2026-03-01', sel: { V: [12, 15] } });
  });

  test('of another account brings neither its vehicles nor its zones', async () => {
    const other = { accid: 200, subid: -1 };
    const { id } = await saveReportFavorite({ reportId: 'GeozoneTrips', name: 'Docks', params }, other);
    await open('GeozoneTrips', id);
    for (const name of ['Selected: All', 'Geozones: All', 'From: 2026-03-01'])
      expect(screen.getByRole('button', { name })).toBeTruthy();
  });
});

describe('the whole fleet', () => {
  test('runs as "all" and is kept in a favourite by its ids', async () => {
    fleetOf(3);
    await open('MaxSpeed');
    await press('Selected: 1');
    await press('All');
    await press('Confirm');
    expect((await run()).vs).toBe('all');

    await press('Save as favorite');
    type('Favorite name', ' Everybody ');
    await press('Save');
    expect((await getReportFavorites())[0]).toMatchObject({ name: 'Everybody', params: { vs: [1, 2, 3] }, ...USER });
  });

  test.each([
    ['is "all" without the picker', () => fleetOf(300), 'all'],
    ['goes by its ids once the fleet has grown', () => fleetOf(301), ids(300)],
    ['goes by its ids when the fleet cannot be read', () => server.reply('GetVehiclesTree', '', 500), ids(300)],
  ])('restored from the last run, %s', async (_, prepare, sent) => {
    prepare();
    await updateReportPrefs({ sel: { V: ids(300) } }, USER);
    await open('MaxSpeed');
    expect((await run()).vs).toEqual(sent);
  });
});

describe('a schedule', () => {
  beforeEach(() => updateReportPrefs({ sel: { V: [] } }, USER));

  async function fill(recipients: string) {
    await open('Summary');
    await press('Schedule by email');
    type('Name', ' Mornings ');
    type('Recipients (comma-separated)', recipients);
  }

  test('says that it covers the whole fleet, and sends no vehicle as a group', async () => {
    server.reply('MailReport', { success: true });
    await fill('anna@example.com');
    expect(screen.getByText('Whole fleet')).toBeTruthy();
    await press('Monthly', 'radio');
    await press('Save');
    expect(server.asked('MailReport')[0]?.params).toMatchObject({
      task: 'new',
      class: 'Summary',
      name: 'Mornings',
      maillist: 'anna@example.com',
      group_list: '',
      repeated: '28',
      time: '08:00:00',
      last_date: PERIOD.date1,
      time1: '08:30:00',
      time2: '17:45:59',
    });
    expect(screen.getByText('Schedule saved.')).toBeTruthy();
  });

  test.each([
    ['anna@example', { success: true }, 'Please enter a valid email.'],
    ['anna@example.com, benexample.com', { success: true }, 'Please enter a valid email.'],
    ['anna@example.com', { success: false, message: 'Too many schedules' }, 'Too many schedules'],
    ['anna@example.com', '_ERROR_', 'Update failed.'],
  ])('for %s, answered with %j, stays open and says why', async (recipients, reply, told) => {
    server.reply('MailReport', reply);
    await fill(recipients);
    await press('Save');
    expect(screen.getByText(told)).toBeTruthy();
    expect(screen.getByDisplayValue(recipients, { includeHiddenElements: true })).toBeTruthy();
  });

  test('whose answer is lost is made once, also when it is saved again', async () => {
    await server.signIn();
    await fill('anna@example.com, ben@example.com');
    jest.useFakeTimers();
    const made = () => server.asked('MailReport/new').length;
    // Only the first one arrives, and the list can't be read at first.
    server.demo.faults.calls = { 'MailReport/new': 'losing', 'MailReport/list': 'dropping' };
    await press('Save');
    await wait(3000);
    expect(screen.getByText(/it may have been saved/)).toBeTruthy();
    await press('OK');
    server.demo.faults.calls = {};
    await press('Save');
    await wait(500);
    expect(screen.getByText('Schedule saved.')).toBeTruthy();
    expect(made()).toBe(1);
  });

  test.each([
    ['does not become the next one', 'For Paul', ['Mornings', 'For Paul']],
    ['is not made twice when it is typed again', 'Mornings', ['Mornings']],
  ])('that got no answer and was given up %s', async (_, next, made) => {
    jest.useFakeTimers();
    await server.signIn();
    const before = (await listScheduledReports()).map(({ id }) => id);
    await fill('anna@example.com');
    server.demo.faults.calls = { 'MailReport/new': 'losing', 'MailReport/list': 'dropping' };
    await press('Save');
    await wait(3000);
    await press('OK');
    server.demo.faults.calls = {};
    await press('Cancel');
    await press('Schedule by email');
    expect(screen.getByLabelText('Name')).toHaveDisplayValue('');
    type('Name', next);
    type('Recipients (comma-separated)', 'anna@example.com');
    await press('Save');
    await wait(500);
    const fresh = (await listScheduledReports()).filter(({ id }) => !before.includes(id));
    expect(fresh.map(({ name }) => name).sort()).toEqual([...made].sort());
  });

  test.each([
    ['one vehicle asks first: everybody would get all three', [2], 0],
    ['all vehicles asks nothing', [1, 2, 3], 1],
  ])('from the report of %s', async (_, V, sent) => {
    jest.useFakeTimers();
    fleetOf(3);
    server.reply('MailReport', { success: true });
    await updateReportPrefs({ sel: { V } }, USER);
    await fill('school@example.com');
    await press('Save');
    await wait(500);
    expect(server.asked('MailReport')).toHaveLength(sent);
    if (sent) return;
    expect(screen.getByText(/Selected: 1\s+What is sent: Whole fleet\s+school@example.com/)).toBeTruthy();
    fireEvent.press(button('Save'));
    await wait(500);
    expect(server.asked('MailReport')).toHaveLength(1);
  });
});
