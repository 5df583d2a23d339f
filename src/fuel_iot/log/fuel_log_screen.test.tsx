/*
 * Runs the fuel log screen against the demo server: reviewing, deleting, a user without the right
 * to change, and searching beyond the newest 300 events. Each test signs in and shows the screen
 * through `open`, then changes what the server replies to steer the next request. Where several
 * replies match one request the tests count on the latest, so general replies are set up before
 * narrower ones.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { show, wait } from '@/kit/testing';

import { FuelLogScreen } from './fuel_log_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
// Real timers come back after each test, so that the fake ones don't leak into the next.
afterEach(() => jest.useRealTimers());

async function open(user: string) {
  await server.signIn(user);
  // Both rows are unreviewed thefts, so "To review" starts at 2. Their ids come in both forms, as
  // a number and as a text.
  const event = { vindex: 101, tag: '', event_type: 'theft', volume_delta: -40, validated: 0 };
  server.reply(({ params }) => params.task === 'events', {
    rows: [
      { ...event, id: 1 },
      { ...event, id: '2' },
    ],
  });
  await show(<FuelLogScreen />);
  await wait(500);
}

/**
 * Both cards have buttons of the same name; the first match belongs to the upper card.
 */
const press = async (name: string) => {
  fireEvent.press(screen.getAllByRole('button', { name })[0]!);
  await wait(500);
};

// The server's list still has `validated: 0`, so the drop from 2 to 1 shows the edit that the
// screen makes to the list it holds.
test('a reviewed event no longer waits for review', async () => {
  server.reply(({ params }) => params.task === 'validate_event', { success: true });
  await open('demo');
  expect(screen.getByLabelText('To review: 2')).toBeTruthy();
  await press('Mark reviewed');
  expect(screen.getByLabelText('To review: 1')).toBeTruthy();
  expect(screen.getAllByText('Reviewed')).toHaveLength(1);
});

test('a deletion that found nothing has reached its end', async () => {
  server.reply(({ params }) => params.task === 'delete_event', { success: false, msg: 'There is no such event.' });
  await open('demo');
  await press('Delete');
  // The list is emptied before the question is accepted, so the look-up after the refused deletion
  // finds no such event and the deletion counts as done.
  server.reply(({ params }) => params.task === 'events', { rows: [] });
  // The cards' own Delete buttons are still there; the last one is that of the question.
  fireEvent.press(screen.getAllByRole('button', { name: 'Delete' }).at(-1)!);
  await wait(500);
  expect(screen.queryByText('There is no such event.')).toBeNull();
  expect(screen.getByText('No event')).toBeTruthy();
});

test('who may not change anything is told so, and the event stays as it is', async () => {
  await open('assistant');
  await press('Mark reviewed');
  expect(screen.getByText(/not change it/)).toBeTruthy();
  // Still 2, since the screen marks an event as reviewed only in the `done` of its write.
  expect(screen.getByLabelText('To review: 2')).toBeTruthy();
});

test('of a vehicle that is searched for by name the events beyond the newest show, and nothing else is said not to exist', async () => {
  const leaf = (oid: number, text: string) => ({ leaf: true, oid, text });
  server.reply('GetVehiclesTree', [{ children: [leaf(7, 'LT 7 ED'), leaf(8, 'LT 8 KM')] }]);
  await open('demo');
  const event = { vindex: 9, tag: 'LT 9 AV', event_type: 'refill', validated: 0 };
  // Exactly as many rows as MOST, which makes the log count as cut off and lets a search ask for
  // single vehicles. The ids run from 1 to 300, so 900 below isn't dropped as already listed.
  const newest = Array.from({ length: 300 }, (_, at) => ({ ...event, id: at + 1 }));
  server.reply(({ params }) => params.task === 'events', { rows: newest });
  server.reply(({ params }) => params.task === 'events' && params.vindex === '7', {
    rows: [{ ...event, id: 900, vindex: 7, tag: 'LT 7 ED', event_type: 'theft' }],
  });
  server.reply(({ params }) => params.task === 'events' && params.vindex === '8', { rows: [] });
  server.reply(({ params }) => params.task === 'validate_event', { success: true });
  // `open` has already read the two events of its own reply; the 300 arrive only with a new
  // reading.
  await press('Refresh');
  expect(screen.getByText('300/300+')).toBeTruthy();
  expect(screen.getByLabelText('To review: 300+')).toBeTruthy();

  const search = async (text: string) => {
    fireEvent.changeText(screen.getByLabelText('Plate, type or place...'), text);
    await wait(1000);
  };
  await search('7 ed');
  expect(screen.getByText('LT 7 ED')).toBeTruthy();
  await press('Mark reviewed');
  expect(screen.getByText('Reviewed')).toBeTruthy();
  // One vehicle has this name and its own list came back empty, so the answer is complete and the
  // plain title shows.
  await search('lt 8');
  expect(screen.getByText('No records')).toBeTruthy();
  // No vehicle has this name, so nothing older was asked for, and the title may speak only of the
  // newest 300.
  await search('Bonanjo');
  expect(screen.getByText('Nothing among the newest 300')).toBeTruthy();
});
