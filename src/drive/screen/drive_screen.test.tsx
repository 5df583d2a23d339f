import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Dimensions } from 'react-native';

import { subscribeToAlerts, type AlertOptions } from '@/core/dialogs/alert_requests';
import { I18nProvider } from '@/core/i18n';
import { AuthContext, type Session } from '@/core/session/session_context';
import { useDemoServer } from '@/core/testing';
import { ThemeProvider } from '@/core/theme/theme';
import { VehicleProvider } from '@/fleet/shared/vehicle_provider';
import { fakeNavigation } from '@/kit/testing';
import { camera } from '@/platform/camera/index.fake';
import { device } from '@/platform/device/index.fake';
import { OrientationModule } from '@/platform/orientation/index.fake';
import { position } from '@/platform/position/index.fake';
import { storage } from '@/platform/storage';

import { elapsedText } from './drive_header';
import { DriveScreen } from './drive_screen';
import { speedColor } from './speed_gauge';

const server = useDemoServer();
const place = fakeNavigation();

const drawn = (accid: number) => (
  <AuthContext value={{ user: { accid, subid: -1 } } as Session}>
    <I18nProvider>
      <ThemeProvider>
        <VehicleProvider>
          <place.Provider>
            <DriveScreen />
          </place.Provider>
        </VehicleProvider>
      </ThemeProvider>
    </I18nProvider>
  </AuthContext>
);
const wait = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
const press = async (name: string | RegExp) => {
  fireEvent.press(screen.getAllByRole('button', { name }).at(-1)!);
  await wait(300);
};
const turn = (width: number, height: number) =>
  act(() => Dimensions.set({ window: { width, height, scale: 2, fontScale: 1 } }));

let alerts: AlertOptions[];

beforeEach(async () => {
  jest.useFakeTimers();
  alerts = [];
  subscribeToAlerts((alert) => alerts.push(alert));
  await storage.set('torvane_lang', 'en');
  await server.signIn();
});
afterEach(() => {
  device.reset();
  camera.allowed = true;
  jest.useRealTimers();
});

test('a vehicle must be chosen, and can be changed on the way', async () => {
  render(drawn(100));
  await wait(1000);
  await press('My vehicle');
  expect(screen.queryByRole('button', { name: 'Back' })).toBeNull();
  fireEvent.changeText(screen.getByPlaceholderText('Search...'), 'lt 101');
  await press(/LT 101 AA/);
  expect(screen.queryByText('Select vehicle')).toBeNull();
  await wait(2000);
  expect(screen.getByLabelText(/^Speed \d+ km\/h$/)).toBeTruthy();
  expect(server.asked(({ params }) => params.task === 'tracking' && params.id === '101').length).toBeGreaterThan(1);

  await press('Change vehicle');
  await press('Back');
  await press(/^Journal/);
  // Once, and again above the list while nothing newer stands there: the vehicle may be speeding.
  expect(screen.getAllByText('Drive started (Balise)').length).toBeLessThan(3);
});

test('a drive ends for another only after a question, except right after its start, and the phone can be had back', async () => {
  render(drawn(100));
  await wait(1000);
  await press('My phone');
  act(() => position.move({ latitude: 4.05, longitude: 9.7, speed: 20, accuracy: 4, timestamp: 1 }));
  await wait(20_000);
  await press('Change vehicle');
  await press(/LT 101 AA/);
  expect(alerts).toMatchObject([
    { title: 'End this drive?', message: expect.stringMatching(/^My phone · 0,4.km · Score 100$/) as string },
  ]);
  expect(position.watching()).toBeGreaterThan(0);
  act(() => alerts[0]?.buttons?.at(-1)?.onPress?.());
  expect(position.watching()).toBe(0);

  await press('Change vehicle');
  await press('My phone');
  expect(position.watching()).toBe(1);
  expect(alerts).toHaveLength(1);
});

test('a vehicle that has lost its connection is not offered as driving', async () => {
  server.reply(({ params }) => params.task === 'lst', { rows: [{ vindex: 101, tag: 'LT 101 AA', spe: 24, cnx: 0 }] });
  render(drawn(100));
  await wait(1000);
  await press('My vehicle');
  expect(screen.getByText('Offline')).toBeTruthy();
  expect(screen.queryByText('24 km/h')).toBeNull();
});

test('a phone that lies on its side shows the drive over all tabs, while the drive is what it shows', async () => {
  render(drawn(100));
  await wait(1000);
  await press('My phone');
  const canChange = () => screen.queryByRole('button', { name: 'Change vehicle' }) !== null;
  expect(canChange()).toBe(true);
  turn(780, 360);
  expect(canChange()).toBe(false);
  expect(screen.getByLabelText('Speed 0 km/h')).toBeTruthy();
  act(() => place.setFocused(false));
  expect(screen.queryByLabelText('Speed 0 km/h')).toBeNull();
  turn(360, 780);
  act(() => place.setFocused(true));
  expect(canChange()).toBe(true);
});

test('an account without vehicles is driven with the phone; the drive ends with the account', async () => {
  device.locationAllowed = false;
  server.reply('LocateGroups', { rows: [] });
  const { rerender } = render(drawn(100));
  await wait(1000);
  expect(screen.getByText('My phone')).toBeTruthy();
  expect(alerts.map(({ message }) => message)).toEqual(['GPS permission denied']);
  expect(OrientationModule.locked).toBe(false);

  await server.signIn('client1');
  rerender(drawn(201));
  expect(OrientationModule.locked).toBe(true);
  expect(position.watching()).toBe(0);
});

test('what films stays off without the camera, and says why', async () => {
  camera.allowed = false;
  render(drawn(100));
  await wait(1000);
  await press('My phone');
  const blackBox = () => screen.getByRole('switch', { name: 'Black box' });
  fireEvent.press(blackBox());
  await wait();
  expect(blackBox()).not.toBeChecked();
  expect(alerts.at(-1)?.title).toBe('Camera');
});

test.each([
  [0, '0:00'],
  [429, '7:09'],
  [3599, '59:59'],
  [3725, '1h02'],
])('%d seconds read %s', (seconds, text) => expect(elapsedText(seconds)).toBe(text));

test.each([
  [0.4, 80, '#3b82f6'],
  [0.6, 80, '#22c55e'],
  [80, 80, '#22c55e'],
  [85, 80, '#ef4444'],
  [85, 0, '#22c55e'],
])('%d km/h under a limit of %d shows in %s', (speed, limit, color) => expect(speedColor(speed, limit)).toBe(color));
