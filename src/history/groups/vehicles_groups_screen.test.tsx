/*
 * Runs the groups screen against a demo server and checks both what is shown and what was sent.
 * Each test starts signed in, with Taxis holding vehicles 11 to 13 and Vans holding none. It
 * registers the replies that it needs, then taps through sheets and questions with `press`.
 * Several tests look at the sent requests before the last button too, to prove that nothing leaves
 * before the user has agreed.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { settle, show } from '@/kit/testing';

import { VehiclesGroupsScreen } from './vehicles_groups_screen';

// The screen is shown with a bare object for `navigation` and no navigator around it, so the hooks
// that depend on one are replaced. The rest of the library stays real.
jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual<object>('@react-navigation/native'),
  useIsFocused: () => true,
  usePreventRemove: () => undefined,
}));
jest.mock('@/fleet/shared/vehicle_provider', () => ({ useVehicles: () => ({ refresh: async () => undefined }) }));

const server = useDemoServer();
const vehicle = (oid: number) => ({ oid, text: `LT ${oid}`, iconCls: 'car-sat', m: 'smart' });
const TREE = [
  { oid: 1, text: 'Taxis', children: [vehicle(11), vehicle(12), vehicle(13)] },
  { oid: 2, text: 'Vans', children: [] },
];
const task = (name: string) => (request: { params: Record<string, string> }) => request.params.task === name;
/**
 * Gives the parameters of the requests for one task, in sending order. An empty list is how the
 * tests show that nothing was sent yet.
 */
const sent = (name: string) => server.asked(task(name)).map(({ params }) => params);

beforeEach(async () => {
  jest.useFakeTimers();
  await server.signIn();
  // Registered before the screen is shown, so that its first load already finds the tree.
  server.reply(task('list'), TREE);
  await show(<VehiclesGroupsScreen {...({ navigation: {} } as unknown as ScreenProps<'VehiclesGroups'>)} />);
});
afterEach(() => jest.useRealTimers());

async function press(name: string | RegExp, role = 'button') {
  // A sheet or question can repeat the name of a button on the screen behind it, and the last
  // match is then the one on top. The half second lets timed openings and closings finish before
  // the next step looks for its button.
  fireEvent.press(screen.getAllByRole(role as 'button', { name }).at(-1)!);
  await act(async () => jest.advanceTimersByTime(500));
  await settle();
}

/** In an order that is not the list's. */
async function selectAll() {
  // The first row is still a button and needs the long press. Once it is selected the rows turn
  // into checkboxes, so the other two are found by that role and a tap is enough.
  fireEvent(screen.getByRole('button', { name: 'LT 12' }), 'longPress');
  await press('LT 11', 'checkbox');
  await press('LT 13', 'checkbox');
}

test('several vehicles get a speed with one request', async () => {
  server.reply(task('store'), '_OK_');
  await selectAll();
  // The search leaves LT 13 in sight and hides LT 11 and LT 12, which stay selected all the same.
  fireEvent.changeText(screen.getByPlaceholderText('Search by registration...'), '13');
  await press('Max Speed');
  await press('80 km/h', 'radio');
  expect(screen.getByText('Max Speed: 80 km/h')).toBeTruthy();
  // The question names the hidden vehicles in list order, 11 then 12, while the request below
  // keeps the order of picking: 12, 11, 13.
  expect(screen.getByText(/ Vehicles: LT 13 Hidden by the search: LT 11, LT 12$/)).toBeTruthy();
  expect(sent('store')).toEqual([]);
  await press('Change');
  expect(sent('store')).toMatchObject([{ vs: '12,11,13', speed: '80' }]);
  expect(sent('store')[0]).not.toHaveProperty('groupid');
  // A successful change empties the selection, so the rows are buttons again.
  expect(screen.queryByRole('checkbox')).toBeNull();
});

test('a single vehicle, chosen by its name, gets a speed unasked', async () => {
  server.reply(task('store'), '_OK_');
  fireEvent(screen.getByRole('button', { name: 'LT 12' }), 'longPress');
  await press('Max Speed');
  await press('80 km/h', 'radio');
  expect(sent('store')).toMatchObject([{ vs: '12', speed: '80' }]);
});

test('a group is deleted after a question that names who would lose it', async () => {
  const list = (frm: string) => (request: { params: Record<string, string> }) => request.params.frm === frm;
  // Only Aline has group 2 in her list. Pierre's "22" contains the digit but is another group, and
  // Joseph's null must count as no groups.
  server.reply(list('SubUsers'), {
    rows: [
      { id: 1, fullname: 'Aline', vgroups: '1,2' },
      { id: 2, fullname: 'Pierre', vgroups: '22' },
      { id: 3, fullname: 'Joseph', vgroups: null },
    ],
  });
  // Both rules point at "2", but the question may name only Night: under the other `target_type`
  // the same number is not this group.
  const rule = { target_list: '2' };
  server.reply(list('SecurityRules'), {
    rows: [
      { ...rule, id: 1, rule_name: 'Night', target_type: '2' },
      { ...rule, id: 2, rule_name: 'Vehicle 2', target_type: '3' },
    ],
  });
  // Who has no right to read the one is still told of the others.
  server.reply(list('MailReport'), '_NO_RIGHT_');
  server.reply(task('delete'), '_OK_');
  await press('Groups', 'radio');
  await press('Delete: Vans');
  await press('Delete');
  expect(screen.getByText(/^Vans .*“Rename”.* Sub-users: Aline Security rules: Night$/)).toBeTruthy();
  // The first Delete led to the question with the names. The request waits for the second.
  expect(sent('delete')).toEqual([]);
  await press('Delete');
  expect(sent('delete')).toMatchObject([{ gid: '2' }]);
});

test('a move that is refused ends the others, and leaves selected what has not moved', async () => {
  await selectAll();
  server.reply(task('move'), '_OK_');
  // Registered after the general reply and wins over it for vehicle 11, so 12 moves and 11 is
  // refused.
  server.reply(({ params }) => params.task === 'move' && params.vindex === '11', '_SQL_ERROR_');
  await press('Group');
  await press('Vans', 'radio');
  // Vehicle 13 is never asked for, because the refusal of 11 ends the run. With 12 moved and
  // deselected, 11 and 13 make up the "2 selected" below.
  expect(sent('move').map(({ vindex, gid }) => [vindex, gid])).toEqual([
    ['12', '2'],
    ['11', '2'],
  ]);
  expect(screen.getByText('Could not save')).toBeTruthy();
  expect(screen.getByText('2 selected')).toBeTruthy();
});

test('a name that is taken stays to be changed; only an empty group can be deleted', async () => {
  await press('Groups', 'radio');
  await press('Rename: Vans');
  fireEvent.changeText(screen.getByPlaceholderText('Group name'), ' Taxis ');
  server.reply(task('rename'), '_REC_EXISTS_');
  await press('Save');
  // The spaces are trimmed for the request, yet the field further down still holds ' Taxis ' as it
  // was typed.
  expect(sent('rename')).toMatchObject([{ gid: '2', ogname: 'Vans', gname: 'Taxis' }]);
  expect(screen.getByText('This group already exists')).toBeTruthy();
  await press('OK');
  expect(screen.getByPlaceholderText('Group name').props.value).toBe(' Taxis ');
  await press('Cancel');

  await press('Delete: Taxis');
  expect(screen.getByText('Move its vehicles to another group first.')).toBeTruthy();
  await press('OK');
  // A 500 leaves open whether the server did the work, so the message has to say that it may have
  // been done.
  server.reply(task('delete'), 'no', 500);
  await press('Delete: Vans');
  await press('Delete');
  // The match requires exactly one request, which also proves that deleting Taxis was turned down
  // without asking the server.
  expect(sent('delete')).toMatchObject([{ gid: '2' }]);
  expect(screen.getByText(/may have been done/)).toBeTruthy();
});
