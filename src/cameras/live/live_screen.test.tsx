/*
 * Runs the live screen against a demo server and a replaced video player, with fake timers. Each
 * test sets up replies, opens the screen for a vehicle with two channels, feeds it socket lines or
 * the player's own callbacks, and then reads what is drawn. The fake player records its props and
 * its mounts, which lets the tests check that it is neither redrawn nor rebuilt without need. The
 * last table tests the swipe rule on its own.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useEffect as mockUseEffect } from 'react';
import { Dimensions } from 'react-native';

import { MAY_BE_DONE } from '@/core/server/failure_texts';
import { wsManager } from '@/core/socket/socket';
import { useDemoServer } from '@/core/testing';
import type { VideoPlayerProps } from '@/fleet/shared/video/video_player_view';
import { fakeNavigation, show, wait } from '@/kit/testing';

import { invalidateRegistry } from '../api/relay';
import { CameraLiveScreen } from './live_screen';
import { channelAfterSwipe } from './swipe';

/**
 * `drawn` counts renders and keeps their props, `made` counts mounts. The names must begin with
 * `mock`, as Jest lifts `jest.mock` above the other code and lets its factory use only outer
 * variables named that way.
 */
const mockPlayer = { drawn: jest.fn<void, [VideoPlayerProps]>(), made: jest.fn() };
jest.mock('@/fleet/shared/video/video_player_view', () => ({
  VideoPlayerView(props: VideoPlayerProps) {
    mockPlayer.drawn(props);
    // The empty dependency list makes this run once per mount, so a second call would mean that
    // the player was thrown away and built anew.
    mockUseEffect(() => void mockPlayer.made(), []);
    return null;
  },
}));

const server = useDemoServer();
/**
 * Matches a request by its `task` parameter, for the server's `reply` and `hold`.
 */
const task = (name: string) => (request: { params: Record<string, string | undefined> }) =>
  request.params.task === name;
/**
 * Delivers a socket line as if it had arrived: the part before the first bar names the event, and
 * both the split fields and the raw line go along.
 */
const say = (line: string) => act(() => wsManager.dispatch(line.split('|')[0]!, line.split('|'), line));
const turn = (width: number, height: number) =>
  act(() => Dimensions.set({ window: { width, height, scale: 1, fontScale: 1 } }));

async function open() {
  const { navigation, Provider } = fakeNavigation();
  const props = { navigation, route: { params: { vindex: 106, tag: 'Car', imei: '86', channels: 2 } } };
  await show(
    <Provider>
      <CameraLiveScreen {...(props as never as Parameters<typeof CameraLiveScreen>[0])} />
    </Provider>,
  );
  // Gives the first loads and the start of the stream time to be answered.
  await wait(1000);
}

// The registry and the window size outlive a single test, so both are set back here; otherwise the
// test that turns the phone would leave the next one sideways.
beforeEach(async () => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  invalidateRegistry();
  turn(360, 780);
  await server.signIn();
  server.reply(task('dev_info'), { rows: [{ is_jtt: 1, channels_count: 2 }] });
  server.reply(task('start_streaming'), { message: 'STARTING' });
  server.reply(task('tracking'), { rows: [{ vindex: 106, lt: 4, lg: 9, spe: 40, maxsp: 90 }] });
});
afterEach(() => jest.useRealTimers());

/**
 * Brings channel 1 to playing: the notice gives it a player, and that player's latest `onLoad`
 * reports a picture. Channel 2 gets no notice and so has no player.
 */
async function playFirstChannel() {
  await open();
  say('STREAM_READY|86|1');
  act(() => mockPlayer.drawn.mock.lastCall?.[0].onLoad?.());
}

test('until the unit has been described, the first picture is told to be on its way', async () => {
  // The description is held back until `describe` is called, which keeps the screen in its waiting
  // state.
  const describe = server.hold(task('dev_info'));
  await open();
  expect(screen.getByText('Connecting CH1...')).toBeTruthy();
  describe();
  await wait(1000);
  expect(screen.queryByText('Connecting CH1...')).toBeNull();
});

test('neither the ticks of a channel that waits nor positions draw the player of another', async () => {
  await playFirstChannel();
  // Forgets the draws of the opening, so that whatever is counted below was caused by the ticks
  // and positions.
  mockPlayer.drawn.mockClear();
  await wait(3000);
  say('POSITION|106|{"lt":4.1,"lg":9,"spe":95}');
  say('POSITION|106|{"spe":7}');
  say('POSITION|107|{"lt":4.1,"lg":9,"spe":8}');
  expect(screen.getByText('Waiting for camera... (3)')).toBeTruthy();
  expect(screen.getByLabelText('Speed: 95 km/h')).toBeTruthy();
  expect(screen.getByLabelText('Speed limit 90')).toBeTruthy();
  expect(mockPlayer.drawn).not.toHaveBeenCalled();
});

test('a phone on its side shows the running player alone, as long as the channel has one', async () => {
  await playFirstChannel();
  turn(780, 360);
  expect(screen.getByText('LIVE • CH1')).toBeTruthy();
  expect(screen.queryByRole('tab')).toBeNull();
  expect(mockPlayer.made).toHaveBeenCalledTimes(1);
  // Channel 2 has no player, so the full window is given up although the phone is still on its
  // side, and the four tabs return.
  fireEvent.press(screen.getByRole('radio', { name: 'CH2' }));
  expect(screen.getAllByRole('tab')).toHaveLength(4);
});

test('a picture that stands still is not called live', async () => {
  await playFirstChannel();
  const isLive = (isStill: boolean) => {
    act(() => mockPlayer.drawn.mock.lastCall?.[0].onStill?.(isStill));
    return [screen.queryByText('LIVE'), screen.queryByRole('radio', { name: 'CH1, Live' })].map(Boolean);
  };
  // Standing still takes away both the badge and the "Live" in the button's name; movement brings
  // both back.
  expect([true, false].map(isLive)).toEqual([
    [false, false],
    [true, true],
  ]);
});

test.each([
  [{ message: 'REMOTE' }, 200, 'Video 10s requested — CH1'],
  [{ message: 'OFFLINE' }, 200, 'Device Offline'],
  ['', 403, 'Recording failed'],
  ['', 500, MAY_BE_DONE],
])('a clip answered with %j is told, and no other can be asked for ten seconds', async (reply, status, told) => {
  server.reply(task('short_video'), reply, status);
  await open();
  fireEvent.press(screen.getByRole('button', { name: 'Video 10s' }));
  // 9,750 and 250 make up the clip's 10,000 ms: just before the end the button is still disabled,
  // at the end it is free, whatever the reply was.
  await wait(9750);
  expect(screen.getByText(told)).toBeTruthy();
  expect(screen.getByLabelText('Recording…', { includeHiddenElements: true })).toBeDisabled();
  await wait(250);
  expect(screen.getByLabelText('Video 10s', { includeHiddenElements: true })).toBeEnabled();
});

test.each([
  [1, -50, 3],
  [4, -80, 1],
  [1, 80, 4],
  [2, -80, 3],
  [3, 49, undefined],
])('among the channels 1, 3 and 4, a swipe from %d by %d leads to %s', (selected, dx, next) => {
  // A move to the left goes to the next channel and one to the right to the former, wrapping at
  // the ends: -80 from 4 gives 1, and 80 from 1 gives 4. A distance of 50 is enough, 49 is not.
  expect(channelAfterSwipe([1, 3, 4], selected, dx)).toBe(next);
});
