/*
 * Checks the live list of events: search, pausing, and what becomes of new events while somebody
 * has scrolled down. Fake timers let the polls come when a test moves the time on, and replies are
 * swapped between polls to play a server whose list moves on.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { show, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { IotEventsScreen } from './events_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The name is compared exactly, and its capital T sets it apart from the IotManager of the
 * dashboard.
 */
const events = ({ params }: DemoRequest) => params.plug === 'IoTManager' && params.task === 'events';
const asked = () => server.asked(events).length;
const event = { at: '2027-05-03 08:00:00', key: '1.tank', event_id: 'level_report', data: { level: 40 } };

/**
 * Newest first; the events differ in nothing but their event_id.
 */
const named = (...names: string[]) => ({ rows: names.map((event_id) => ({ ...event, event_id })) });

/**
 * The scroll is fired from the row "second", so that one has to be on show at each call. Of 900
 * points 400 are visible: 120 is away from the top, and well short of the end at 500.
 */
function scrollTo(y: number) {
  const size = { contentSize: { height: 900, width: 360 }, layoutMeasurement: { height: 400, width: 360 } };
  fireEvent.scroll(screen.getByText('second'), { nativeEvent: { contentOffset: { x: 0, y }, ...size } });
}

async function open() {
  await server.signIn();
  await show(<IotEventsScreen />);
  await wait(500);
}

test('events that tell the same are each listed, and a value’s name finds them', async () => {
  // The first two are equal in every field, so a row can't be told apart by its content alone.
  server.reply(events, { rows: [event, event, { ...event, event_id: 'door', data: {} }] });
  await open();
  fireEvent.changeText(screen.getByLabelText('Event, model or value...'), 'LEVEL =');
  await wait(500);
  expect(screen.queryByText('level_report')).toBeNull();
  // Differs from the name "level" in its case and must find both equal events, while "door"
  // carries no values.
  fireEvent.changeText(screen.getByLabelText('Event, model or value...'), 'Level');
  await wait(500);
  expect(screen.getAllByText('level_report')).toHaveLength(2);
  expect(screen.queryByText('door')).toBeNull();
});

// After going on, nothing is asked within 4 seconds and exactly one request follows by the 6th.
// The other tests wait 6 seconds for a poll for the same reason.
test('nothing is asked while they are paused, and not at once when they go on', async () => {
  await open();
  const live = () => fireEvent.press(screen.getByRole('switch', { name: 'Live' }));
  live();
  const before = asked();
  await wait(30_000);
  expect(asked()).toBe(before);
  live();
  await wait(4000);
  expect(asked()).toBe(before);
  await wait(2000);
  expect(asked()).toBe(before + 1);
});

test('new ones wait while somebody reads further down', async () => {
  server.reply(events, named('third', 'second', 'first'));
  await open();
  scrollTo(120);
  // The server keeps only so many.
  server.reply(events, named('fifth', 'fourth', 'third', 'second'));
  // "first" is gone from the server's answer but has to stay, or the rows would move under the
  // reader. Only "fifth" and "fourth" are new, hence "New: 2"; the press then takes over the
  // server's list as it is.
  await wait(6000);
  expect(screen.getByText('first')).toBeTruthy();
  expect(screen.queryByText('fifth')).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'New: 2' }));
  expect(screen.getByText('fifth')).toBeTruthy();
  expect(screen.queryByText('first')).toBeNull();
  expect(screen.queryByRole('button', { name: /^New: / })).toBeNull();

  scrollTo(120);
  server.reply(events, named('sixth', 'fifth'));
  await wait(6000);
  expect(screen.queryByText('sixth')).toBeNull();
  // Going back to the top lets the waiting events in without a press on the button.
  scrollTo(0);
  expect(screen.getByText('sixth')).toBeTruthy();
});

// The message of the failed poll stands beside the rows already there and doesn't replace them.
test('a failed poll is told, and takes nobody’s place; the next good one mends it', async () => {
  server.reply(events, named('second', 'first'));
  await open();
  scrollTo(120);
  server.reply(events, { success: false, msg: 'Restarting' });
  await wait(6000);
  expect(screen.getByText('Restarting')).toBeTruthy();
  expect(screen.getByText('first')).toBeTruthy();
  // "second" is known already, so one event counts as new. It waits behind the button, as the list
  // is still scrolled down.
  server.reply(events, named('third', 'second'));
  await wait(6000);
  expect(screen.queryByText('Restarting')).toBeNull();
  expect(screen.getByText('first')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'New: 1' })).toBeTruthy();
});
