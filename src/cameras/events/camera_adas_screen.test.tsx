/*
 * Runs the ADAS screen against a demo server whose replies are matched by the day asked for. Each
 * test starts at noon on 3 May 2024 with vehicle 101 shown, so the screen opens on two events, one
 * complete and one nearly bare. A test that moves to another day registers that day's reply first
 * and then picks it in a fake date picker.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { fakeNavigation, settle, show } from '@/kit/testing';
import { dateTimePicker } from '@/platform/date_time_picker/index.fake';

import { CameraAdasScreen } from './camera_adas_screen';

// A plain View stands in for the player and carries its props, so a test can find it by label and
// fire `error` to reach the sheet's `onError`. React Native is required inside the factory because
// jest lifts the mock above the imports.
jest.mock('@/fleet/shared/video/video_player_view', () => ({
  VideoPlayerView: (props: object) => {
    const { View } = jest.requireActual('react-native');
    return <View accessibilityLabel="Video" {...props} />;
  },
}));

const server = useDemoServer();
const on =
  (day: number) =>
  ({ params }: { params: Record<string, string> }) =>
    params.date1 === `2024-05-0${day}`;

/**
 * The speed 42.5 is rounded to "43 km/h" and the time is cut to "08:15:42"; tests open this card
 * by either text.
 */
const COLLISION = {
  event: 'Collision',
  dat: '2024-05-03 08:15:42',
  spe: '42.5',
  drv: 'Awa',
  lat: 4.05,
  long: 9.7,
  files: [{ type: 'video', url: '', file: 'a.mp4' }],
};
/**
 * With no time after the date the card shows "--:--". Its only file is a picture, so it has media
 * but no clip.
 */
const BARE = { dat: '2024-05-03', spe: 'fast', lat: 4.05, long: 0, files: [{ type: 'image' }] };

async function press(name: string | RegExp, role = 'button') {
  fireEvent.press(screen.getByRole(role, { name }));
  await settle();
}

async function open(card: string) {
  fireEvent.press(screen.getByText(card));
  await settle();
}

/**
 * The picker can be answered only once the day button has opened it. The button is found by its
 * month, so this works while a day of May 2024 is shown; month 4 is May.
 */
async function choose(day: number) {
  await press(/mai 2024/);
  act(() => dateTimePicker.choose(new Date(2024, 4, day)));
  await settle();
}

// The clock and the reply for day 3 must be in place before the screen is shown, because it takes
// its first day from the clock and asks at once.
beforeEach(async () => {
  jest.useFakeTimers({ now: new Date(2024, 4, 3, 12) });
  server.reply(on(3), { rows: [COLLISION, BARE] });
  const { Provider } = fakeNavigation();
  const props = { route: { params: { vindex: 101, tag: 'Taxi' } } } as Parameters<typeof CameraAdasScreen>[0];
  await show(
    <Provider>
      <CameraAdasScreen {...props} />
    </Provider>,
  );
});
afterEach(() => jest.useRealTimers());

test("no day shows another day's events, be its answer late or a failure", async () => {
  server.reply(on(2), { rows: [{ event: 'Fatigue' }] });
  server.reply(on(1), 'Bad gateway', 502);
  // Day 2 is held back until day 1 has failed, so its answer arrives when another day is on
  // screen.
  const release = server.hold(on(2));
  await choose(2);
  expect(screen.queryByText('Collision')).toBeNull();
  await choose(1);
  release();
  await settle();
  expect(screen.queryByText('Fatigue')).toBeNull();
  expect(screen.getByText('Cannot contact server.')).toBeTruthy();
  expect(screen.getAllByText('—')).toHaveLength(3);

  server.reply(on(1), { rows: [] });
  await choose(1);
  expect(screen.getByText('Aucun evenement ADAS/DMS')).toBeTruthy();
  // Index 1 is the second request for day 1: choosing the day already shown has to ask again.
  expect(server.asked(on(1))[1]?.params).toMatchObject({ vs: '101', date2: '2024-05-01', limit: '500' });
});

test('the figures of a day with more events than the server gives at once are no less than they are', async () => {
  // Differing speeds keep the 500 rows apart, since the screen tells events apart by their whole
  // content.
  server.reply(on(2), { total: 612, rows: Array.from({ length: 500 }, (_, at) => ({ ...COLLISION, spe: at })) });
  await choose(2);
  expect(screen.getByLabelText('Events: 612')).toBeTruthy();
  expect(screen.getByLabelText('Critical: 500+')).toBeTruthy();
});

test('a clip waits for a press, again after a failure or in a sheet opened anew; the type of map stays', async () => {
  await open('43 km/h');
  expect(screen.queryByLabelText('Video')).toBeNull();
  await press(/Lire la video/);
  fireEvent(screen.getByLabelText('Video'), 'error');
  // The button can be found again only if the error has put the clip back to waiting.
  await press(/Lire la video/);
  await press('Sat', 'radio');
  await press('Close');
  await open('08:15:42');
  expect(screen.queryByLabelText('Video')).toBeNull();
  expect(screen.getByRole('radio', { name: 'Sat' })).toBeChecked();
});

test('an event without label, time, speed, clip or place shows what it has', async () => {
  await open('--:--');
  expect(screen.getByRole('header', { name: 'Evenement' })).toBeTruthy();
  expect(screen.getByText('2024-05-03')).toBeTruthy();
  // The one match is the other event's card in the list behind the sheet.
  expect(screen.getAllByText(/km\/h/, { includeHiddenElements: true })).toHaveLength(1);
  expect(screen.queryByText('Lire la video')).toBeNull();
  expect(screen.queryByLabelText('Map')).toBeNull();
});
