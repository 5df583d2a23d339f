/*
 * Plays through the playback screen with fake timers and a demo server that answers page by page.
 * One test covers loading, with a late page that belongs to a period no longer shown; the other
 * covers the player's timing and a failed load. Both read the result mainly from the counter,
 * which shows the position and the number of points held.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { settle, show, wait } from '@/kit/testing';
import { dateTimePicker } from '@/platform/date_time_picker/index.fake';

import type { DemoRequest } from '../../../demo_server/types';
import { PlaybackScreen } from './playback_screen';

jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual<object>('@react-navigation/native'),
  useIsFocused: () => true,
}));

const server = useDemoServer();
const PERIOD = { date1: '2026-03-02', time1: '06:00', date2: '2026-03-03', time2: '20:00' };
/**
 * `before` shifts the latitudes so that a second page does not repeat the first. Seconds wrap
 * within the minute: row 75 is stamped 06:00:15.
 */
const points = (count: number, before = 0) => ({
  rows: Array.from({ length: count }, (_, second) => ({
    lat: 4 + (before + second) / 1e4,
    lng: 9.7,
    spe: 62,
    lim: 50,
    inp: '1010',
    out: '0000',
    fuel: 0,
    dt: `2026-03-02 06:00:${String(second % 60).padStart(2, '0')}`,
  })),
});
/**
 * Matches one page by its offset, so each page can be answered or held on its own.
 */
const from = (start: number) => (request: DemoRequest) =>
  request.params.app === 'PlayBack' && request.params.start === String(start);

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function open() {
  await server.signIn();
  const route = { params: { vindex: 101, tag: 'Truck', ...PERIOD } };
  await show(<PlaybackScreen {...({ navigation: {}, route } as unknown as ScreenProps<'Playback'>)} />);
}

async function press(name: string | RegExp) {
  fireEvent.press(screen.getByRole('button', { name }));
  await settle();
}

test('reads page after page, and drops one that comes in after another period was chosen', async () => {
  server.reply(from(0), points(2000));
  server.reply(from(2000), points(2000, 2000));
  // Keeps the third page under way until the period has changed.
  const release = server.hold(from(4000));
  await open();
  // The end goes out with 59 seconds, so that the last minute chosen counts in full.
  expect(server.asked('PlayBack')[0]?.params).toMatchObject({
    id: '101',
    date1: '2026-03-02 06:00:00',
    date2: '2026-03-03 20:00:59',
    limit: '2000',
  });
  await wait(500);
  // Two full pages are in and the third is still held, hence the plus.
  expect(screen.getByText('1/4000+')).toBeTruthy();

  server.reply(from(0), points(3));
  await press(/^End date/);
  await act(async () => dateTimePicker.choose(new Date('2026-03-02T00:00')));
  // The old page arrives only now. The count of 3 below shows that none of its rows joined the new
  // period.
  release();
  await settle();
  expect(screen.getByText('1/3')).toBeTruthy();
});

test('replays to the last point, and a period that cannot be read leaves nothing of the one before', async () => {
  server.reply(from(0), points(4));
  await open();
  // Next leads to the second point. At double speed a step takes 1000 / 2 = 500 ms, so half a
  // second of playing reaches 3/4.
  await press('Next');
  await press('Speed 1X');
  await press('Play');
  act(() => jest.advanceTimersByTime(500));
  expect(screen.getByText('3/4')).toBeTruthy();
  act(() => jest.advanceTimersByTime(5000));
  expect(screen.getByText('4/4')).toBeTruthy();
  // The button offers Play again, which shows that the player stopped by itself at the last point.
  expect(screen.getByRole('button', { name: 'Play' })).toBeTruthy();

  server.reply(from(0), {}, 500);
  await press(/^Start time/);
  await act(async () => dateTimePicker.choose(new Date('2026-03-02T07:30')));
  act(() => jest.advanceTimersByTime(5000));
  await settle();
  expect(screen.getByText('0/0')).toBeTruthy();
  expect(screen.getByText('Cannot contact server.')).toBeTruthy();
  // After the failure the old line must be gone from the map as well, not just from the counter.
  expect(screen.queryByTestId('polyline')).toBeNull();
});
