/*
 * Drives the screen of scheduled reports against a demo server, and checks both what it shows and
 * what it sends. Some tests set the replies and open the screen on given rows; others sign in and
 * let the demo server keep the records itself. Buttons are found by role and accessible name.
 * Timers are faked for each test, so delays pass only as the tests let them.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { show, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { saveScheduledReport } from '../api/schedules';
import { ScheduledReportsScreen } from './scheduled_reports_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Picks requests by their `task`, for setting a reply as well as for finding what was sent.
 */
const task = (name: string) => (request: DemoRequest) => request.params.task === name;

const TYPED = { id: 1, name: 'Trips', class: 'Summary', repeated: 28, time: '08:00:00', format: 'xlsx', active: 1 };
/**
 * The rows write the same things differently: repeated as a number or a string, active as 1, "on"
 * or "0". The first also has extra fields, to show that they are sent back with it.
 */
const ROWS = [
  { ...TYPED, maillist: 'anna@example.com', extraParam0: '5', unknown: 'kept', empty: null },
  { id: 2, name: 'Lists', class: 'MaxSpeed', repeated: '30', time: '04:00:00', format: 'xls', active: 'on' },
  { id: 3, name: '', class: 'Gone', repeated: 14, time: '06:30:00', format: '', active: '0' },
];

/**
 * The reply has to be set before the screen is shown, as that is when the list is read.
 */
async function open(reply: unknown = { rows: ROWS }) {
  server.reply(task('list'), reply);
  await show(<ScheduledReportsScreen />);
}

async function press(name: string, role = 'button') {
  // Of several matches the last is taken. With none, getAllByRole throws, so the `!` never hides a
  // missing button.
  fireEvent.press(screen.getAllByRole(role, { name }).at(-1)!);
  // A dialog's button acts once the dialog has gone.
  await wait(250);
}

test('the schedules of both writers read alike', async () => {
  await open();
  // 30 reads "Monthly" just as 28 does. The third row shows its class for want of a name.
  for (const line of ['Monthly · 08:00 · XLSX', 'Monthly · 04:00 · XLS', '14 days · 06:30 · PDF', 'Gone'])
    expect(screen.getByText(line)).toBeTruthy();
  expect(screen.getAllByRole('switch', { checked: true })).toHaveLength(2);
  expect(screen.getByRole('switch', { name: 'Active: Gone' })).not.toBeChecked();
});

test('a switch sends the whole row back as it is by then, each time with the other state', async () => {
  server.reply(task('update'), {});
  await open({ rows: [{ ...TYPED, maillist: 'fired@example.com' }] });
  // Changed after the screen was shown: the update has to carry the recipients of this answer, not
  // those on the screen.
  server.reply(task('list'), { rows: ROWS });
  await press('Active: Trips', 'switch');
  // Stored as off by now, so the next press has to send 1.
  server.reply(task('list'), { rows: [{ ...ROWS[0], active: 0 }] });
  await press('Refresh');
  await press('Active: Trips', 'switch');
  const sent = server.asked(task('update')).map(({ params }) => params);
  // Parameters arrive as text, hence "1" and "28" for what the row holds as numbers.
  const row = { id: '1', repeated: '28', maillist: 'anna@example.com', extraParam0: '5', unknown: 'kept' };
  expect(sent).toMatchObject([
    { ...row, active: '0' },
    { ...row, active: '1' },
  ]);
  // toMatchObject overlooks extra fields, so their absence is checked apart: a null is left out,
  // and a field that the row lacks isn't made up.
  expect(sent[0]).not.toHaveProperty('empty');
  expect(sent[0]).not.toHaveProperty('speedagglo');
});

test('a schedule with more recipients than an address holds is switched off, and keeps them', async () => {
  await server.signIn();
  // This comes to about 23,000 characters, which is why the update is expected as a POST with the
  // list intact.
  const maillist = Array.from({ length: 900 }, (_, place) => `person.${place}@fleet.example`).join(', ');
  await saveScheduledReport({ class: 'Summary', name: 'Everybody', maillist, active: 1 });
  await show(<ScheduledReportsScreen />);
  await press('Active: Everybody', 'switch');
  const [sent] = server.asked('MailReport/update');
  expect([sent?.method, sent?.params.active, sent?.params.maillist]).toEqual(['POST', '0', maillist]);
  expect(screen.getByRole('switch', { name: 'Active: Everybody' })).not.toBeChecked();

  // An empty reply is neither a yes nor a refusal, so the screen leaves open whether it was done.
  server.reply('MailReport/update', '');
  await press('Active: Everybody', 'switch');
  expect(screen.getByText(/it may have been done/)).toBeTruthy();
});

test.each([{ success: false }, '_ERROR_'])('the refusal %j leaves a schedule as it was', async (refusal) => {
  // Set before `open`, which then gives the list its own reply: the rows load, while the update
  // and the deletion are refused.
  server.reply('MailReport', refusal);
  await open();
  await press('Active: Trips', 'switch');
  expect(screen.getByText('Update failed.')).toBeTruthy();
  await press('OK');
  // This press opens the question, and the next one answers it.
  await press('Delete: Trips');
  await press('Delete');
  expect(screen.getByText('Delete failed.')).toBeTruthy();
  await press('OK');
  expect(screen.getByRole('switch', { name: 'Active: Trips' })).toBeChecked();
});

test('after lost answers the list shows how things stand', async () => {
  await server.signIn();
  await show(<ScheduledReportsScreen />);
  // Set only after the screen was shown, so that the list is there before answers get lost.
  server.demo.faults.mode = 'losing';
  await press('Active: Trips of the day', 'switch');
  await wait(2500);
  expect(screen.getByRole('switch', { name: 'Active: Trips of the day' })).not.toBeChecked();
  await press('Delete: Trips of the day');
  await press('Delete');
  await wait(2500);
  expect(screen.queryByText('Trips of the day')).toBeNull();
  // No dialog is left to close either: the list itself shows that the deletion went through.
  expect(screen.queryByRole('button', { name: 'OK' })).toBeNull();
});

test('a refused list does not pass for an empty one, and says why', async () => {
  // The code "_NO_RIGHT_" has to reach the user as words, next to the general message.
  await open({ success: false, msg: '_NO_RIGHT_' });
  expect(screen.getByText('Loading failed')).toBeTruthy();
  expect(screen.getByText('Permission denied')).toBeTruthy();
});
