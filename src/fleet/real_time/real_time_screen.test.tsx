/*
 * Runs the whole screen against a demo server with fake timers, and checks what the user is told
 * against what the server was asked. `following` builds the screen for one vehicle, and rendering
 * it again with other params plays a switch of vehicles. Alerts are collected instead of shown;
 * `answer` presses a button of the latest one. Server replies are set, held back or cut off before
 * the step that meets them, and `wait` then lets timers and promises run.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { subscribeToAlerts, type AlertOptions } from '@/core/dialogs/alert_requests';
import { I18nProvider } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { MAY_BE_DONE } from '@/core/server/failure_texts';
import { wsManager } from '@/core/socket/socket';
import { signedIn, useDemoServer } from '@/core/testing';
import { ThemeProvider } from '@/core/theme/theme';
import { storage } from '@/platform/storage';

import { RealTimeScreen } from './real_time_screen';

// The screen counts as in view throughout, and values pass through unchanged. Jest hoists this
// call above the imports, so it takes effect before the screen loads.
jest.mock('@/core/navigation/in_view', () => ({ useInView: () => true, useLatestInView: <T,>(value: T) => value }));

const server = useDemoServer();
const SignedIn = signedIn();
const wrapper = ({ children }: { children: ReactNode }) => (
  <SignedIn>
    <I18nProvider>
      <ThemeProvider>{children}</ThemeProvider>
    </I18nProvider>
  </SignedIn>
);
/**
 * `navigation` is an empty object, so a test must not press anything that navigates.
 */
const following = (vindex: number, tag: string) => {
  const props = { route: { params: { vindex, tag } }, navigation: {} };
  return <RealTimeScreen {...(props as unknown as ScreenProps<'RealTime'>)} />;
};
/**
 * Even at 0 ms this lets pending promises settle, and `act` applies the state updates that follow.
 */
const wait = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * One line for each command sent, as vindex, sid and job: "101 1 kill".
 */
const commands = () => server.asked('VehiclesCmd').map(({ params }) => `${params.vindex} ${params.sid} ${params.job}`);

let alerts: AlertOptions[];
/**
 * A button that is not there is passed over silently, so the expectations after an answer have to
 * show that it took effect.
 */
const answer = async (text: string) => {
  const button = alerts.at(-1)?.buttons?.find((known) => known.text === text);
  act(() => button?.onPress?.());
  await wait();
};

// Fake timers come first, so that timers started while signing in are fake too. The language is
// fixed because the tests find buttons and messages by their English text.
beforeEach(async () => {
  jest.useFakeTimers();
  alerts = [];
  subscribeToAlerts((alert) => alerts.push(alert));
  await storage.set('torvane_lang', 'en');
  await server.signIn();
});
afterEach(() => jest.useRealTimers());

test('a command goes once, to the vehicle that the question named, and its refusal is told', async () => {
  const { rerender } = render(following(101, 'LT 101'), { wrapper });
  await wait();
  press('Immobilize');
  await answer('Cancel');
  expect(commands()).toEqual([]);

  press('Immobilize');
  expect(alerts.at(-1)?.message).toMatch(/^LT 101\n(Moving · \d+ km\/h|Stopped)\nImmobilize vehicle \?$/);
  // The question about 101 is still open while the screen moves on to 102; the command must go to
  // the vehicle that was named.
  rerender(following(102, 'LT 102'));
  await wait();
  await answer('OK');
  expect(commands()).toEqual(['101 1 kill']);

  rerender(following(101, 'LT 101'));
  await wait();
  press('Immobilization active');
  // The server's raw message must not reach the user, and the button must keep its state after a
  // refusal.
  server.reply('VehiclesCmd', { success: false, msg: '_SQL_ERROR_' });
  await answer('OK');
  expect(alerts.at(-1)).toMatchObject({ title: 'Error', message: 'LT 101\nThe command failed' });
  expect(screen.getByRole('button', { name: 'Immobilization active' })).toBeTruthy();

  // The reply gets lost, not the command.
  const sent = commands().length;
  // While the reply is held the button is disabled. After two minutes the user hears that the
  // command may have been carried out, and `slice(sent)` shows that it went out once, without a
  // repeat.
  server.hold('VehiclesCmd');
  press('Immobilization active');
  await answer('OK');
  expect(screen.getByRole('button', { name: 'Immobilization active' })).toBeDisabled();
  await wait(120_000);
  expect(alerts.at(-1)?.message).toBe(`LT 101\n${MAY_BE_DONE}`);
  expect(commands().slice(sent)).toEqual(['101 1 unkill']);
});

test('a vehicle that has obeyed makes up for a lost answer', async () => {
  render(following(101, 'LT 101'), { wrapper });
  await wait();
  server.hold('VehiclesCmd');
  // The answer to the command never comes, but the tracked record arrives with `ou1` at 1. That is
  // enough to report success, with no second command.
  server.reply('LocateGroups/tracking', { rows: [{ vindex: 101, lt: 4, lg: 9, pw: { ou1: 1 } }] });
  press('Immobilize');
  await answer('OK');
  await wait(120_000);
  expect(alerts.at(-1)?.title).toBe('Command sent');
  expect(commands()).toEqual(['101 1 kill']);
});

test('a vehicle that has driven off since the question is asked about again; one that was said to move is not', async () => {
  const drives = (spe: number) => server.reply('LocateGroups/tracking', { rows: [{ vindex: 101, spe }] });
  drives(0);
  render(following(101, 'LT 101'), { wrapper });
  await wait();
  press('Immobilize');
  // The question was put at 0 km/h. OK then meets 27 km/h, so a new question naming the speed
  // appears instead of a command.
  drives(27);
  await answer('OK');
  expect(alerts.at(-1)?.message).toBe('LT 101\nMoving · 27 km/h\nImmobilize vehicle ?');
  await answer('Cancel');
  // Time for the screen to take in the new speed. The next question already says that the vehicle
  // moves, so one OK sends the command.
  await wait(5000);
  press('Immobilize');
  expect(commands()).toEqual([]);
  await answer('OK');
  expect(commands()).toEqual(['101 1 kill']);
});

test('without news a question does not say what the vehicle does', async () => {
  render(following(101, 'LT 101'), { wrapper });
  await wait();
  server.offline = true;
  // After this long without an answer the last reading is too old to quote, so the line about
  // moving or standing is left out.
  await wait(80_000);
  press('Immobilize');
  expect(alerts.at(-1)?.message).toBe('LT 101\nImmobilize vehicle ?');
});

test('nothing of one vehicle remains when another is followed', async () => {
  const { rerender } = render(following(101, 'LT 101'), { wrapper });
  await wait();
  act(() => wsManager.dispatch('POSITION', ['POSITION', '101', '{"spe":47,"loc":"Rue de la Gare"}'], ''));
  expect(screen.getByText('47 km/h • Rue de la Gare')).toBeTruthy();
  // Cut off before the switch, so nothing new can arrive: whatever still showed would be left over
  // from 101. The checks come without a wait, as the old data must go in the same render.
  server.offline = true;
  rerender(following(102, 'LT 102'));
  expect(screen.queryByText('47 km/h • Rue de la Gare')).toBeNull();
  expect(screen.queryByTestId('map')).toBeNull();
  await wait(4000);
  expect(screen.getByText('Cannot contact server.')).toBeTruthy();
  server.offline = false;
  press('Retry');
  await wait();
  expect(screen.getByRole('button', { name: 'Immobilize' })).toBeTruthy();
});

test('a waypoint is stored where it was typed, or not at all', async () => {
  render(following(101, 'LT 101'), { wrapper });
  await wait();
  press('New waypoint');
  await wait();
  const save = async (latitude: string, longitude: string) => {
    fireEvent.changeText(screen.getByLabelText('Latitude'), latitude);
    fireEvent.changeText(screen.getByLabelText('Longitude'), longitude);
    press('Save waypoint');
    await wait();
    return alerts.at(-1)?.message;
  };
  const stored = () =>
    server.asked(({ params }) => params.task === 'new').map(({ params }) => [params.lat, params.lng]);

  // Each pair breaks one rule: a stray letter, a latitude above 90, no longitude, a longitude
  // below -180.
  for (const [latitude, longitude] of [
    ['4.05 N', '9.7'],
    ['91', '9.7'],
    ['4.05', ''],
    ['4.05', '-181'],
  ] as const)
    expect(await save(latitude, longitude)).toBe('Name and coordinates are required');
  expect(stored()).toEqual([]);
  // A refusal leaves the form open, so the next attempt fills in the same fields. A decimal comma
  // is read as a point: "4,05" is sent as 4.05.
  server.reply(({ params }) => params.task === 'new', '_REC_EXISTS_');
  expect(await save('4,05', '9,7')).toBe('The record already exists');
  server.reply(({ params }) => params.task === 'new', { success: true });
  expect(await save('4,05', '-0.5')).toBe('Waypoint saved successfully');
  // Both attempts that passed the checks are listed, the refused one included.
  expect(stored()).toEqual([
    ['4.05', '9.7'],
    ['4.05', '-0.5'],
  ]);
  expect(screen.queryByLabelText('Latitude')).toBeNull();
});
