import { act, render } from '@testing-library/react-native';

import { locale } from '@/platform/locale/index.fake';
import { network } from '@/platform/network/index.fake';
import { notifications } from '@/platform/notifications/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { subscribeToAlerts, type AlertOptions } from '../dialogs/alert_requests';
import { I18nProvider } from '../i18n';
import { setNavigator } from '../navigation/waiting_route';
import { tokenStorage } from '../server/credentials';
import { setWire } from '../server/wire';
import { AuthContext, type Session, type SessionUser } from '../session/session_context';
import { FakeSocket, living, newest, useFakeSockets } from './fake_socket';
import { WebSocketConnector } from './socket_connector';

const logout = jest.fn(async () => {});
const opened = jest.fn();
const alerts: AlertOptions[] = [];
/** What the server says of an account: the alarm codes that notify, and a name. */
let accounts: Record<string, { codes: string; name: string } | undefined>;

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  useFakeSockets();
  notifications.shown = [];
  storage.reset();
  locale.phone = 'en-GB';
  alerts.length = 0;
  subscribeToAlerts((alert) => void alerts.push(alert));
  accounts = { 56: { codes: '301, 4321', name: 'Depot left' }, 789: { codes: '', name: '' } };
  setWire({
    async send({ url }) {
      const query = new URL(url).searchParams;
      const account = accounts[query.get('acc_id') ?? ''];
      if (!account) throw new Error('No network');
      const settings = [...Array(12).fill(''), account.codes];
      const rows = query.get('frm') ? [settings] : account.name ? [{ aid: 4321, name: account.name }] : [];
      return { status: 200, headers: {}, body: JSON.stringify({ rows }) };
    },
    clearCookies() {},
  });
});

afterEach(() => {
  setNavigator(undefined);
  jest.useRealTimers();
});

const userOf = (accid: number, session = `session-${accid}`) =>
  ({ accid, subid: 0, session, token: `token-${accid}` }) as SessionUser;

const app = (user: SessionUser | null) => (
  <I18nProvider>
    <AuthContext value={{ user, logout } as unknown as Session}>
      <WebSocketConnector />
    </AuthContext>
  </I18nProvider>
);

async function settle(work: () => void = () => undefined) {
  await act(async () => {
    work();
    await jest.advanceTimersByTimeAsync(10);
  });
}

async function start(user: SessionUser | null) {
  if (user) tokenStorage.updateCache({ token: user.token, accountId: user.accid, subId: user.subid });
  const screen = render(app(user));
  await settle();
  const change = async (next: SessionUser | null) => {
    if (next) tokenStorage.updateCache({ token: next.token, accountId: next.accid, subId: next.subid });
    await settle(() => screen.rerender(app(next)));
  };
  return { change, end: () => screen.unmount() };
}

const bodies = () => notifications.shown.map(({ title, body }) => `${title}: ${body}`);

// Stands first: the press waits for the first listener of the process.
test('a press that starts the application opens the alerts once somebody is signed in', async () => {
  notifications.press({ screen: 'Alerts', alarmType: '301', tag: 'Truck', vindex: '' });
  const { change, end } = await start(null);
  await change(userOf(56));
  expect(opened).not.toHaveBeenCalled();
  setNavigator(opened);
  expect(opened.mock.calls).toEqual([
    ['MainTabs', { screen: 'Alerts', params: { fromNotif: true, vindex: undefined, alarmType: 301 } }],
  ]);
  notifications.press({ rideId: '4', type: 'RIDE_CHAT' });
  notifications.press({ screen: 'Calendar' });
  notifications.press({ screen: 'ServerMonitoring' });
  expect(opened.mock.calls.slice(1)).toEqual([
    ['Calendar', undefined],
    ['ServerMonitoring', undefined],
  ]);
  end();
});

test('a notification of another account opens nothing there, and a press says whose it is', async () => {
  const { change, end } = await start({ ...userOf(56), company: 'Levant' });
  newest().open();
  await settle(() => newest().say('ALARM|301|Truck|2026-01-02 14:07:09'));
  const { data } = notifications.shown.at(-1)!;
  await change(null);
  notifications.press(data);
  await change(userOf(789));
  setNavigator(opened);
  expect(opened).not.toHaveBeenCalled();
  expect(alerts).toMatchObject([{ title: 'For another account', message: 'Levant' }]);
  await change(userOf(56));
  notifications.press(data);
  expect(opened).toHaveBeenCalledTimes(1);
  end();
});

test('alarms notify by the filter and the names of the account that is signed in', async () => {
  const { change, end } = await start(userOf(56));
  newest().open();
  await settle(() => newest().say('ALARM|301|Truck|2026-01-02 14:07:09', 'ALARM|302|Truck', 'ALARM|4321|Truck'));
  expect(bodies()).toEqual(['Truck: Excès de vitesse • 14:07', 'Truck: Depot left']);

  const left = newest();
  await change(userOf(789));
  newest().open();
  await settle(() => {
    left.say('ALARM|300|Truck');
    newest().say('ALARM|302|Van', 'ALARM|4321|Van');
  });
  expect(bodies().slice(2)).toEqual(['Van: Au ralenti prolongé', 'Van: Alerte #4321']);
  expect(living()).toEqual([newest()]);
  end();
});

test('a connection that was given up comes back with the network', async () => {
  const { end } = await start(userOf(56));
  FakeSocket.trouble = 'unreachable';
  network.report({ connected: false, internetReachable: false });
  newest().drop();
  await settle(() => jest.advanceTimersByTime(3_600_000));
  expect(living()).toEqual([]);
  FakeSocket.trouble = undefined;
  network.report({ connected: true, internetReachable: undefined });
  expect(living()).toEqual([newest()]);
  end();
});

test('without an answer from the server the filter that the device keeps holds, for a new session too', async () => {
  accounts = {};
  storage.entries.set('torvane_alarmlist_56', '301');
  storage.entries.set('torvane_alarm_names_56', '{"4321":"Depot left"}');
  const { change, end } = await start(userOf(56));
  await change(userOf(56, 'another'));
  newest().open();
  await settle(() => newest().say('ALARM|302|Truck', 'ALARM|301|Truck'));
  expect(bodies()).toEqual(['Truck: Excès de vitesse']);
  end();
});

test('a task notifies and asks on screen, and leads to the calendar', async () => {
  setNavigator(opened);
  const { end } = await start(userOf(56));
  newest().open();
  await settle(() => newest().say('TASK|KM_REACHED|4|Oil|Truck|soon', 'TASK|DUE|5||Van'));
  expect(bodies()).toEqual(['⚠️ Oil: Truck|soon', '🔔 Scheduled task: Van']);
  expect(notifications.shown[0]).toMatchObject({ channelId: 'torvane_tasks', data: { screen: 'Calendar' } });
  expect(alerts.map((alert) => alert.title)).toEqual(['⚠️ Oil', '🔔 Scheduled task']);
  alerts[0]?.buttons?.find((button) => button.text === 'View')?.onPress?.();
  expect(opened).toHaveBeenCalledWith('Calendar', undefined);
  end();
});

test('the server can end the session; without one there is no socket', async () => {
  const { change, end } = await start(userOf(56));
  newest().open();
  await settle(() => newest().say('LOGOUT'));
  expect(logout).toHaveBeenCalledTimes(1);
  await change(null);
  expect(living()).toEqual([]);
  await change(userOf(789, ''));
  expect(FakeSocket.made).toHaveLength(1);
  end();
});
