/*
 * Drives the whole playback screen against a demo server, with a fixed clock and a faked
 * navigation. Presses and slides go in through the screen's accessible names; what comes out is
 * read from the requests that the server received and from the texts that show. The replies set
 * before each test can be replaced within it, and a reply that is held lets a test act while the
 * request is still open.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { wsManager } from '@/core/socket/socket';
import { useDemoServer } from '@/core/testing';
import { fakeNavigation, settle, show, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { CameraPlaybackScreen } from './camera_playback_screen';

const server = useDemoServer();
/**
 * Parameters that are not named are left out of account, so task('history_list') covers both
 * values of min_mode.
 */
const task =
  (name: string, params: Record<string, string> = {}) =>
  (request: DemoRequest) =>
    Object.entries({ task: name, ...params }).every(([key, value]) => request.params[key] === value);
const played = () => server.asked(task('play_history')).map(({ params }) => params.filelist);
const lastList = () => server.asked(task('history_list')).at(-1)?.params;

async function press(name: string | RegExp, role = 'button') {
  fireEvent.press(screen.getByRole(role, { name }));
  await settle();
}

async function open() {
  const place = fakeNavigation();
  const route = { params: { vindex: 101, tag: 'Taxi', imei: '8640', channels: 2 } };
  const props = { route, navigation: place.navigation } as unknown as Parameters<typeof CameraPlaybackScreen>[0];
  await show(
    <place.Provider>
      <CameraPlaybackScreen {...props} />
    </place.Provider>,
  );
  await wait(0);
  return place;
}

beforeEach(() => {
  // Months count from 0, so this is noon on 3 May 2024, a day that the reply below does not list.
  jest.useFakeTimers({ now: new Date(2024, 4, 3, 12) });
  server.reply('Camera', { success: true, message: 'ONLINE' });
  // The flags are indexed by channel number: [1, 0, 1] gives recordings to channel 2, and the
  // entry at 0 belongs to no channel.
  server.reply(task('history_days'), { rows: [{ days: ['2024-05-02', '2024-04-30'], channels: [1, 0, 1] }] });
  // The two modes differ: 12:00:00 is second here and first in the list with names, so an index
  // from one list would pick the wrong entry in the other.
  server.reply(task('history_list', { min_mode: '1' }), ['00:00:00', '12:00:00', '23:00:00']);
  server.reply(task('history_list', { min_mode: '0' }), {
    rows: [
      { t: '12:00:00', f: 'noon' },
      { t: '23:00:00', f: 'night' },
    ],
  });
});
afterEach(() => jest.useRealTimers());

test('opens on the newest day and the first channel with recordings', async () => {
  await open();
  expect(lastList()).toMatchObject({ camid: '2', date: '2024-05-02' });
});

test('days that come late leave what the user plays, until another screen covers it', async () => {
  // While the days are held, the screen stands at channel 1 and today, and that is what gets
  // played.
  const release = server.hold(task('history_days'));
  const place = await open();
  await press('Play 12:00:00');
  release();
  await wait(0);
  expect(lastList()).toMatchObject({ camid: '1', date: '2024-05-03' });
  expect(screen.getByText('Connecting to device...')).toBeTruthy();

  // Drops the earlier requests, so that the count below holds just the stops sent after the screen
  // was covered.
  server.requests.length = 0;
  act(() => place.setFocused(false));
  expect(server.asked(task('stop_history'))).toHaveLength(1);
  expect(screen.queryByText('Connecting to device...')).toBeNull();
});

test('a channel whose list fails shows that, and none of the former recordings', async () => {
  await open();
  server.reply(task('history_list', { min_mode: '0' }), '', 500);
  await press(/^CH1/, 'radio');
  expect(screen.getByText('Cannot contact server.')).toBeTruthy();
  expect(screen.queryByText('12:00:00')).toBeNull();
});

test('a unit whose days could not be read is not said to hold nothing', async () => {
  server.reply(task('history_days'), '', 500);
  server.reply(task('history_list'), []);
  await open();
  expect([screen.queryByText('No recording'), screen.getByText('Cannot contact server.')]).toEqual([
    null,
    expect.anything(),
  ]);
  server.reply(task('history_days'), { rows: [{ days: ['2024-05-02'], channels: [0, 1] }] });
  await press('Retry');
  await wait(0);
  expect(lastList()).toMatchObject({ camid: '1', date: '2024-05-02' });
  expect(screen.getByText('No recording')).toBeTruthy();
});

test('a slide plays where it ends; during a playback only once its time is pressed', async () => {
  await open();
  const slide = async (...xs: number[]) => {
    const [bar, at] = [screen.getByLabelText('Timeline'), (x = 0) => ({ nativeEvent: { pageX: x, locationX: x } })];
    fireEvent(bar, 'responderGrant', at(xs[0]));
    for (const x of xs) fireEvent(bar, 'responderMove', at(x));
    fireEvent(bar, 'responderRelease');
    await settle();
  };
  // 9000 lies far beyond the bar's end and selects the last recording; the moves on the way play
  // nothing.
  await slide(0, 360, 9000);
  expect(played()).toEqual(['night']);
  await slide(360);
  expect(played()).toEqual(['night']);
  await press('Play from 12:00:00');
  expect(played()).toEqual(['night', 'noon,night']);
});

test('the upload names the recording that shows, though the two lists differ', async () => {
  await open();
  await press('Play 12:00:00');
  const upload = async () => {
    await press('Upload to server');
    await press('Upload');
    await wait(500);
    return server.asked(task('upload_file')).at(-1)?.params.filename;
  };
  expect(await upload()).toBe('noon');
  expect(screen.getByText('Request sent')).toBeTruthy();
  await press('OK');
  act(() => wsManager.dispatch('STREAM_READY', ['', '8640', '2', '', '', '', 'PLAYBACK'], ''));
  await wait(0);
  fireEvent(screen.getByLabelText('Video'), 'message', '{"type":"load"}');
  // A minute of playing moves the current recording from noon on to night.
  await wait(60_000);
  expect(await upload()).toBe('night');
});

test('a refresh reads what is chosen 5 s later, keeps the day, and rests for 15 s', async () => {
  await open();
  await press('Refresh');
  await press(/^CH1/, 'radio');
  // The new days leave out 2 May, which is nevertheless the day that must be kept.
  server.reply(task('history_days'), { rows: [{ days: ['2024-05-03'], channels: [0, 1, 1] }] });
  server.requests.length = 0;
  await wait(5000);
  expect(lastList()).toMatchObject({ camid: '1', date: '2024-05-02' });
  expect(screen.getByRole('radio', { name: 'CH1 Road' })).toBeTruthy();
  // 5 s and 9.5 s make 14.5 s since the press, still within the rest; the 500 ms after it complete
  // the 15 s.
  await wait(9500);
  expect(screen.getByRole('button', { name: 'Refresh' })).toBeDisabled();
  await wait(500);
  server.reply(task('refresh_filelist'), { msg: 'OFFLINE' });
  await press('Refresh');
  expect(screen.getByText('The device does not respond')).toBeTruthy();
});
