import { act, fireEvent, screen } from '@testing-library/react-native';

import { newest, useFakeSockets } from '@/core/socket/fake_socket';
import { useDemoServer } from '@/core/testing';
import { button, press, show, type, wait } from '@/kit/testing';

import { MonitoringScreen } from './monitoring_screen';

const server = useDemoServer();
const navigate = jest.fn();

beforeEach(() => {
  jest.useFakeTimers();
  useFakeSockets();
});
afterEach(() => {
  jest.advanceTimersByTime(2000);
  jest.useRealTimers();
});

async function open(user: string) {
  await server.signIn(user);
  const props = { route: { params: { accountId: 301, accountName: 'Littoral Cargo' } }, navigation: { navigate } };
  await show(<MonitoringScreen {...(props as never as Parameters<typeof MonitoringScreen>[0])} />);
  await wait(1000);
  act(() => newest().open());
  await say('+OK Welcome', device(57, 'Truck'), device(58, 'Van', -1));
  newest().sent.length = 0;
}

const device = (vindex: number, tag: string, socket = 7) =>
  `--*;86${vindex};10:01;301;T1;${tag};Ann;Douala;${vindex};10:00;5001;;${socket}`;

async function say(...lines: string[]) {
  act(() => newest().say(...lines));
  await wait(250);
}

const sent = () => newest().sent.splice(0);

test('a device is commanded from its row and from the console, which shows its answers alone if asked to', async () => {
  await open('demo');
  expect(screen.getByText(/1\/2 connected/)).toBeTruthy();
  expect(screen.queryByRole('tab', { name: 'Diagnostic' })).toBeNull();

  await press('Actions: Truck', 'Reboot: Truck', 'Reboot device', 'Actions: Truck', 'GPRS: Truck');
  type('Type a command…', 'SET;A');
  await press('Send');
  expect(sent()).toEqual(['mrestart;57', 'mcmd;57#SET@@A']);
  expect(screen.getByText(/^ID 57 /)).toBeTruthy();

  fireEvent.press(screen.getByRole('tab', { name: 'Live' }));
  await press(/^Truck/);
  await say('57|+OK SET stored', 'UCM done', '571|other');
  await press('Only this device');
  expect(screen.getByText('Filtered on Truck (#57)')).toBeTruthy();
  expect(screen.queryByText('571|other')).toBeNull();
  expect(screen.getByText('57|+OK SET stored')).toBeTruthy();

  type('Type a command…', ' status ');
  await press('SMS', 'SMS');
  expect(sent()).toEqual(['msend;57|status']);
  await say(device(57, 'Truck', -1));
  expect(button('GPRS')).toBeDisabled();
  await press('Back to the server');
  expect(screen.getByText('571|other')).toBeTruthy();
});

test('a unified command is completed, confirmed or sent at once', async () => {
  await open('demo');
  await press(/^Truck/, 'Unified commands', /^Sortie digitale/);
  expect(screen.getByLabelText('n,state').props.value).toBe('n=;state=');
  type('n,state', 'n=1;state=0');
  await press('Send', 'Unified commands', /Couper moteur/, 'Cancel');
  await press('Unified commands', /Couper moteur/, 'Confirm', 'Unified commands', 'Localiser');
  expect(sent()).toEqual(['MUCM;OUTPUT_SET;57;n=1;state=0', 'MUCM;ENGINE_OFF;57;confirm=yes', 'MUCM;LOCATE;57']);
});

test('without the connection nothing is sent, and a typed command stays until there is one', async () => {
  await open('demo');
  await press(/^Truck/);
  type('Type a command…', 'status');
  act(() => newest().drop());
  await press('GPRS');
  expect(screen.getByText('Diagnostic link')).toBeTruthy();
  await press('OK', 'Unified commands', /^Sortie digitale/);
  type('n,state', 'n=1;state=0');
  await press('Send', 'OK');
  await wait(5000);
  act(() => newest().open());
  await say('+OK Welcome', device(57, 'Truck'));
  newest().sent.length = 0;
  await press('Send', 'GPRS');
  expect(sent()).toEqual(['MUCM;OUTPUT_SET;57;n=1;state=0', 'mcmd;57#status']);
});

test('the operator sees the pool, and is offered what only he may do', async () => {
  await open('admin');
  await say('+++SVR 10.0.0.5 Douala [Online]', '+++CPU 10.0.0.5 x 42', '***PLUG=Mail=3', '***FAILED=8699|T1|Ann|CM');
  fireEvent.press(screen.getByRole('tab', { name: 'Diagnostic' }));
  for (const text of ['Douala', '42%', 'Mail']) expect(screen.getByText(text)).toBeTruthy();
  await press('Pending & airtime (1)');
  expect(screen.getByText('Units attempting to connect (1)')).toBeTruthy();
  await press('Refresh', 'Clear');
  expect(screen.getByText('Units attempting to connect (0)')).toBeTruthy();
  await press('Close');
  fireEvent.press(screen.getByRole('tab', { name: 'Console' }));
  await press('Commands');
  fireEvent.press(screen.getByRole('radio', { name: '[DEBUG] Activer debug plateforme' }));
  expect(sent()).toEqual(['MFAILED', 'MAIRTIME', 'MDEBUGMODE;1']);
});
