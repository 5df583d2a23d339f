import { act, fireEvent, screen } from '@testing-library/react-native';

import { config } from '@/config';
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

/** A sheet draws its first rows, and the others once it is scrolled. */
async function scrollFrom(first: string) {
  const row = screen.getByText(first);
  const [layoutMeasurement, contentSize] = [800, 3200].map((height) => ({ width: 300, height }));
  fireEvent(row, 'contentSizeChange', 300, 3200);
  for (const y of [800, 1600, 2400]) {
    fireEvent.scroll(row, { nativeEvent: { contentOffset: { x: 0, y }, layoutMeasurement, contentSize } });
    await wait(250);
  }
}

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

  const typed = 'Command for this device…';
  type(typed, ' status ');
  await press('SMS', 'SMS');
  type(typed, 'where');
  fireEvent(screen.getByLabelText(typed), 'submitEditing');
  type(typed, 'who');
  await press('Send to server');
  expect(sent()).toEqual(['msend;57|status', 'mcmd;57#where', 'who']);
  type(typed, 'reset');
  await say(device(57, 'Truck', -1));
  // What was meant for the device must not go to the server.
  expect(button('GPRS')).toBeDisabled();
  fireEvent(screen.getByLabelText('Type a command…'), 'submitEditing');
  expect(sent()).toEqual([]);
  await press('Back to the server');
  expect(screen.getByText('571|other')).toBeTruthy();
});

test('a unified command is completed, confirmed or sent at once', async () => {
  await open('demo');
  await press(/^Truck/, 'Unified commands', /^Sortie digitale/);
  expect(screen.getByLabelText('n,state').props.value).toBe('n=;state=');
  type('n,state', 'n=1;state=0');
  await press('Send');
  for (const answer of ['Cancel', 'Confirm']) {
    await press('Unified commands');
    await scrollFrom('Localiser');
    await press('Redémarrer', answer);
  }
  await press('Unified commands', 'Localiser');
  expect(sent()).toEqual(['MUCM;OUTPUT_SET;57;n=1;state=0', 'MUCM;REBOOT;57', 'MUCM;LOCATE;57']);

  await press('Unified commands');
  await scrollFrom('Localiser');
  await press(/^Odomètre/, 'Send');
  expect(screen.getByText('Missing parameter: km')).toBeTruthy();
  await press('OK');
  type('km', 'km=82955');
  await press('Send', 'Unified commands', /^Sortie digitale/);
  type('n,state', 'n=2;state=');
  await press('Send');
  expect(sent()).toEqual(['MUCM;ODOMETER_SET;57;km=82955', 'MUCM;OUTPUT_SET;57;n=2']);
});

test('an engine is cut by the security code alone, and the question says how fast the vehicle goes', async () => {
  config.securityCode = 'AB-1234-efgh-567';
  server.reply('LocateGroups/tracking', { rows: [{ vindex: 57, spe: 88 }] });
  await open('demo');
  await press(/^Truck/, 'Unified commands', /Couper moteur/, 'Validate');
  expect(screen.getByText('Incorrect code')).toBeTruthy();
  await press('OK');
  type('Secret code', config.securityCode);
  await press('Validate');
  expect(screen.getByText('Truck\nSpeed: 88 km/h\nCut the engine of this vehicle?')).toBeTruthy();
  expect(sent()).toEqual([]);
  await press('Confirm');
  expect(sent()).toEqual(['MUCM;ENGINE_OFF;57;confirm=yes']);
});

test('without the connection nothing is sent, and a typed command stays until there is one', async () => {
  await open('demo');
  await press(/^Truck/);
  type('Command for this device…', 'status');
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
  for (const answer of ['Cancel', 'Confirm']) {
    await press('Commands');
    await scrollFrom('[MPOOL] Liste des serveurs');
    fireEvent.press(screen.getByRole('radio', { name: '[REBOOT_ALL] Tous les devices' }));
    await press(answer);
  }
  expect(sent()).toEqual(['MREBOOTALL']);
});
