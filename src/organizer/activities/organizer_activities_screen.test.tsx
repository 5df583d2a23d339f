/*
 * Runs the whole activities screen against the demo server and judges it by what is shown and what
 * was requested. The tests cover how the ways to narrow the list combine, who sees the bonus row,
 * and how a failed read of the customers is told and repeated. Replies are set before the press
 * that triggers the request.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { asRoute, press, show, type, wait } from '@/kit/testing';

import { OrganizerActivitiesScreen } from './organizer_activities_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function open(user = 'demo', params?: { onlyNew: boolean }) {
  await server.signIn(user);
  await show(asRoute(OrganizerActivitiesScreen, params));
  await wait(500);
}

/**
 * The parameters of each list request so far, oldest first, so `at(-1)` is the latest.
 */
const lists = () => server.asked('ActivitiesFeedback/list').map(({ params }) => params);

/**
 * Takes the last match, as more than one radio on the screen may fit the name.
 */
async function choose(name: RegExp) {
  fireEvent.press(screen.getAllByRole('radio', { name }).at(-1)!);
  await wait(500);
}

test('every way to narrow the list is kept while another one changes', async () => {
  await open('demo', { onlyNew: true });
  // Nobody chosen is sent as employee -1, and the route parameter has already turned on the unread
  // switch.
  expect(lists().at(-1)).toMatchObject({ employeeid: '-1', onlynew: '1', start: '0', limit: '50' });
  const opened = lists().length;
  fireEvent.press(screen.getByRole('switch', { name: 'New' }));
  await choose(/^Hervé Tchoumi/);
  type('Search customer, vehicle, reason…', 'a');
  type('Search customer, vehicle, reason…', 'an');
  await wait(500);
  server.reply('ActivitiesFeedback/customers', {
    rows: [
      { id: 6, name: null },
      { id: '7', name: 'Depot' },
    ],
  });
  await press('Filters');
  await choose(/^This month/);
  await press(/^Customer/);
  await choose(/^Depot/);
  // Three more requests: the switch, the employee and the search, where "a" and "an" typed in a
  // row count once. What was chosen in the sheet has asked for nothing yet.
  expect(lists()).toHaveLength(opened + 3);
  await press('Apply');
  const all = { employeeid: '21', onlynew: '0', query: 'an' };
  expect(lists().at(-1)).toMatchObject({ ...all, usedate: '1', clientid: '7' });

  await press('Clear: This month');
  const last = lists().at(-1)!;
  expect(last).toMatchObject({ ...all, clientid: '7' });
  // Back at all time, the request carries no date filter, while the customer stays.
  expect(last.usedate).toBeUndefined();
  await press('Clear all');
  expect(lists().at(-1)!.clientid).toBeUndefined();
});

test('only an administrator is led to the bonus of an employee', async () => {
  await open();
  expect(screen.queryByText(/^Monthly bonus of/)).toBeNull();
  await choose(/^Me \/ Main/);
  expect(screen.queryByText(/^Monthly bonus of/)).toBeNull();
  await choose(/^Joël Bilong/);
  expect(screen.getByText('Monthly bonus of Joël Bilong')).toBeTruthy();
  // Refreshing reads the access again as well, so the row goes although the same employee is still
  // chosen.
  server.reply('ActivitiesFeedback/access', { rows: [{ isadmin: 'false', level: null }] });
  fireEvent.press(screen.getByRole('button', { name: 'Refresh' }));
  await wait(500);
  expect(screen.queryByText(/^Monthly bonus of/)).toBeNull();
});

test('customers that could not be read do not pass for none, and are asked for again', async () => {
  await open();
  await press('Filters');
  server.reply('ActivitiesFeedback/customers', { success: false, msg: 'Try later' });
  await press(/^Customer/);
  expect(screen.queryByText('No records')).toBeNull();
  expect(screen.getByRole('button', { name: 'Retry' })).toBeTruthy();
  // The picker is closed and opened again, and opening it after a failure repeats the request.
  server.reply('ActivitiesFeedback/customers', { rows: [{ id: 7, name: 'Depot' }] });
  await press('Cancel', /^Customer/);
  expect(screen.getByRole('radio', { name: 'Depot' })).toBeTruthy();
});
