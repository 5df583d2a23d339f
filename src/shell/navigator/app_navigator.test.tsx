import { act, fireEvent, screen, within } from '@testing-library/react-native';

import { navigate, navigationRef, openByName } from '@/core/navigation/navigation';
import { SESSION_RECORD } from '@/core/session/session_record';
import { useFakeSockets } from '@/core/socket/fake_socket';
import { WebSocketConnector } from '@/core/socket/socket_connector';
import { useDemoServer } from '@/core/testing';
import { press, settle, show } from '@/kit/testing';
import { notifications } from '@/platform/notifications/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { readFirstPicture } from '../start/first_picture';
import { AppNavigator } from './app_navigator';

const server = useDemoServer();

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const tabs = () => screen.getAllByRole('tab').map((tab) => within(tab).getAllByText(/^[A-Z]/)[0]?.props.children);

async function pass(milliseconds: number) {
  act(() => jest.advanceTimersByTime(milliseconds));
  await settle();
}

test('nobody is signed in: the sign-in page, and screens of users stay shut', async () => {
  await show(<AppNavigator />);
  expect(screen.getByText('Sign in')).toBeTruthy();
  navigate('Calendar');
  await settle();
  expect(screen.getByText('Sign in')).toBeTruthy();
});

test('an account that is refused the lists of a fleet does not wait for them', async () => {
  await server.signIn('public');
  server.reply(({ params }) => params.app === 'LocateGroups', { success: false });
  await show(<AppNavigator />);
  await settle();
  expect(tabs()).toEqual(['Home', 'Drive', 'Alerts', 'More']);
});

test('until a first fleet is counted no tabs show that would soon be others, but not for ever', async () => {
  await server.signIn('demo');
  const release = server.hold('LocateGroups');
  await show(<AppNavigator />);
  await pass(4000);
  expect(screen.queryAllByRole('tab')).toEqual([]);
  await pass(2000);
  expect(tabs()).toEqual(['Home', 'Drive', 'Alerts', 'More']);
  screen.unmount();
  release();
  await show(<AppNavigator />);
  await settle();
  expect(tabs()).toEqual(['Home', 'Map', 'Vehicles', 'Drive', 'More']);
});

test('an account without vehicles sees the public tabs with its alerts, and is asked for its phone number', async () => {
  await server.signIn('public');
  server.reply('GetAlertsInfos', { rows: [{ total: 90 }, { total: '60' }, { name: 'no total' }] });
  await show(<AppNavigator />);
  await settle();
  expect(tabs()).toEqual(['Home', 'Drive', 'Alerts', 'More']);
  expect(screen.getByRole('tab', { name: 'Alerts (150)' })).toBeTruthy();
  expect(screen.queryAllByText('99+', { includeHiddenElements: true })).not.toHaveLength(0);
  await pass(700);
  expect(navigationRef.getCurrentRoute()?.name).toBe('Home');
  await pass(200);
  expect(navigationRef.getCurrentRoute()?.name).toBe('PhoneVerification');
});

test.each([
  ['a refusal', { success: false, msg: '_NO_RIGHT_' }],
  ["a network's own page", '<html></html>'],
])('%s in place of the alerts leaves their count as it was', async (_, reply) => {
  await server.signIn('public');
  server.reply('PhoneVerify', { success: true, verified: true });
  server.reply('GetAlertsInfos', { rows: [{ total: 3 }] });
  await show(<AppNavigator />);
  await settle();
  server.reply('GetAlertsInfos', reply);
  const asked = server.asked('GetAlertsInfos').length;
  await pass(130_000);
  expect(server.asked('GetAlertsInfos').length).toBeGreaterThan(asked);
  expect(screen.getByRole('tab', { name: 'Alerts (3)' })).toBeTruthy();
});

test('whoever signs in next is not asked for the phone number of the one before', async () => {
  await server.signIn('public');
  await show(<AppNavigator />);
  await settle();
  await pass(700);
  await act(async () => void (await server.signIn('demo')));
  await pass(200);
  expect(navigationRef.getCurrentRoute()?.name).toBe('Home');
});

test('an account with vehicles sees the tabs of a fleet', async () => {
  await server.signIn('demo');
  await show(<AppNavigator />);
  await settle();
  expect(tabs()).toEqual(['Home', 'Map', 'Vehicles', 'Drive', 'More']);
});

test("the tabs turn into a guard's only after a question that says how to come back", async () => {
  await server.signIn('demo');
  await show(<AppNavigator />);
  await settle();
  act(() => navigate('MainTabs', { screen: 'More' }));
  await settle();
  await press('Patrova demo data');
  expect(screen.getByText(/To come back: More › Developer/)).toBeTruthy();
  await press('Cancel');
  expect(tabs()).toContain('Vehicles');
});

test('a pressed alarm shows the alarms to the owner of a fleet too, whose tabs have none', async () => {
  await server.signIn('demo');
  await show(<AppNavigator />);
  await settle();
  act(() => openByName('MainTabs', { screen: 'Alerts', params: { fromNotif: true, vindex: 101, tag: 'Truck' } }));
  await settle();
  expect(navigationRef.getCurrentRoute()).toMatchObject({
    name: 'VehicleAlerts',
    params: { vindex: 101, tag: 'Truck' },
  });
});

test("a screen that gives commands bears the fleet's name of its vehicle, whatever its opener calls it", async () => {
  await server.signIn('demo');
  await show(<AppNavigator />);
  await settle();
  for (const route of ['CentralLock', 'VehicleCommands', 'RealTime'] as const) {
    act(() => navigate(route, { vindex: 101, tag: 'LT 106 BV' }));
    await settle();
    expect(screen.getByText(/^LT 101 AA/)).toBeTruthy();
    expect(screen.queryByText('LT 106 BV')).toBeNull();
    act(() => navigate(route, { vindex: 99_999 }));
    await settle();
    expect(screen.getByText('No vehicle')).toBeTruthy();
    act(() => navigationRef.goBack());
  }
});

test('a screen that gives commands tells a fleet that could not be read from a vehicle that it lacks', async () => {
  await server.signIn('demo');
  const release = server.hold('LocateGroups');
  await show(<AppNavigator />);
  act(() => navigate('CentralLock', { vindex: 101 }));
  await settle();
  await act(() => jest.advanceTimersByTimeAsync(65_000));
  expect(screen.queryByText('No vehicle')).toBeNull();
  release();
  fireEvent.press(screen.getByRole('button', { name: 'Retry' }));
  await settle();
  expect(screen.getByText(/^LT 101 AA/)).toBeTruthy();
});

test('the alarms of a vehicle that the fleet lacks say themselves whose they are', async () => {
  await server.signIn('demo');
  server.reply('LocateGroups', { rows: [] });
  await show(<AppNavigator />);
  act(() => navigate('VehicleAlerts', { vindex: 104 }));
  await settle();
  expect(screen.getAllByText(/^LT \d+ \w+.* · /)).not.toHaveLength(0);
});

test('a press that starts the application opens its screen at once; a later one leads back to the same tabs', async () => {
  useFakeSockets();
  const { accid } = await server.signIn('public');
  await storage.set(SESSION_RECORD, JSON.stringify({ accid }));
  notifications.press({ screen: 'Calendar' });
  await act(readFirstPicture);
  await show(
    <>
      <WebSocketConnector />
      <AppNavigator />
    </>,
  );
  expect(navigationRef.getCurrentRoute()?.name).toBe('Calendar');

  act(() => notifications.press({ screen: 'Alerts', tag: 'Truck', alarmType: '301' }));
  await settle();
  expect(navigationRef.getCurrentRoute()?.name).toBe('Alerts');
  expect(navigationRef.getCurrentRoute()?.params).toEqual({ fromNotif: true, alarmType: 301 });
  expect(navigationRef.getRootState()?.routes.map((route) => route.name)).toEqual(['MainTabs']);
});
