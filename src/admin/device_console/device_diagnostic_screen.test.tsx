import { act, fireEvent, screen } from '@testing-library/react-native';

import { config } from '@/config';
import { newest, useFakeSockets } from '@/core/socket/fake_socket';
import { wsManager } from '@/core/socket/socket';
import { useDemoServer } from '@/core/testing';
import { button, press, show, type, wait } from '@/kit/testing';

import { DeviceDiagnosticScreen } from './device_diagnostic_screen';

const server = useDemoServer();

beforeEach(async () => {
  jest.useFakeTimers();
  useFakeSockets();
  await server.signIn();
});
afterEach(() => {
  jest.advanceTimersByTime(2000);
  jest.useRealTimers();
});

async function open(params: object = { vindex: 57, tag: 'Truck' }) {
  const props = { route: { params } } as never as Parameters<typeof DeviceDiagnosticScreen>[0];
  await show(<DeviceDiagnosticScreen {...props} />);
  await wait(1000);
}

/** Nothing is heard meanwhile. */
async function later(seconds: number) {
  jest.setSystemTime(Date.now() + seconds * 1000);
  await wait(1000);
}

/** On the administration socket. */
async function say(...lines: string[]) {
  act(() => newest().say(...lines));
  await wait(250);
}

async function connect() {
  act(() => newest().open());
  await say('+OK Welcome');
  newest().sent.length = 0;
}

const hear = (line: string) => act(() => wsManager.dispatch(line.split('|')[0]!, line.split('|'), line));
const sent = () => newest().sent.splice(0);
const record = (fields: object) => ({ rows: [{ vindex: 57, tag: 'Truck', cnx: 0, spe: 0, ...fields }] });
const capabilities = (...commands: object[]) => `UCMCAP 57 ${JSON.stringify({ driver: 'TX', commands })}`;

test('nothing is sent without the link, and a typed command stays; a dangerous one is asked about', async () => {
  await open();
  type('Free command…', 'SET;A');
  await press('GPRS', 'OK', 'Engine OFF', 'OK');
  await connect();
  await press('GPRS', 'OUT2 OFF');
  expect(sent()).toEqual(['mcmd;57#SET@@A', 'MUCM;OUTPUT_SET;57;n=2;state=0']);
  expect(screen.getByText('>> SET;A')).toBeTruthy();

  await press('Reboot');
  act(() => newest().drop());
  await press('Confirm');
  expect(screen.getByText('Diagnostic link')).toBeTruthy();
  expect(screen.queryByText('>> Reboot')).toBeNull();
});

test.each([
  ['Engine OFF', 'MUCM;ENGINE_OFF;57;confirm=yes'],
  [/^ENGINE_OFF/, 'MUCM;ENGINE_OFF;57'],
])('%s wants the security code, and says how fast the vehicle goes', async (name, line) => {
  config.securityCode = 'AB-1234-efgh-567';
  await open();
  await connect();
  await say(capabilities({ cmd: 'ENGINE_OFF', dangerous: true }));
  hear('TRACKING|57|{"spe":88}');
  await press(name, 'Cancel', name);
  type('Secret code', config.securityCode);
  await press('Validate');
  expect(screen.getByText('Truck\nSpeed: 88 km/h\nCut the engine of this vehicle?')).toBeTruthy();
  expect(sent()).toEqual([]);
  await press('Confirm');
  expect(sent()).toEqual([line]);
});

test.each([
  { teller: 'the server', tell: () => server.reply('LocateGroups/tracking', record({ cnx: 1, spe: 27 })) },
  { teller: 'the tracker alone', tell: () => hear('TRACKING|57|{"spe":27}') },
])(
  'an engine that has driven off, as $teller says, while its question stood open is asked about again',
  async ({ tell }) => {
    config.securityCode = 'AB-1234-efgh-567';
    await open();
    await connect();
    hear('TRACKING|57|{"spe":0}');
    await press('Engine OFF');
    type('Secret code', config.securityCode);
    await press('Validate');
    tell();
    await press('Confirm');
    expect(screen.getByText('Truck\nSpeed: 27 km/h\nCut the engine of this vehicle?')).toBeTruthy();
    expect(sent()).toEqual([]);
    await press('Confirm');
    expect(sent()).toEqual(['MUCM;ENGINE_OFF;57;confirm=yes']);
  },
);

test('buttons are held back only by a list that is known; it goes and comes back with the link', async () => {
  await open();
  expect(screen.getByText('Waiting for the diagnostic link')).toBeTruthy();
  act(() => newest().open());
  await say('+OK Welcome');
  expect(sent()).toContain('MUCM;CAPJSON;57');
  expect(button('STATUS')).toBeEnabled();
  await say('UCMCAP 5 {"commands":[]}', capabilities());
  expect(screen.getByText(/^No unified command/)).toBeTruthy();
  expect(button('STATUS')).toBeDisabled();
  expect(button('INFO')).toBeEnabled();

  const level = { name: 'level', type: 'int', required: true };
  await say(capabilities({ cmd: 'STATUS' }, { cmd: 'VOLUME', params: [level] }));
  await say('UCMCAP 57 {');
  expect(button('STATUS')).toBeEnabled();
  await press(/^VOLUME/, 'Send');
  expect(screen.getByText('Missing parameter: level')).toBeTruthy();
  await press('OK');
  type('level', '3');
  await press('Send');
  expect(sent()).toEqual(['MUCM;VOLUME;57;level=3']);

  act(() => newest().drop());
  await wait(250);
  expect(screen.getByText('Waiting for the diagnostic link')).toBeTruthy();
  await wait(5000);
  act(() => newest().open());
  await say('+OK Welcome', capabilities({ cmd: 'STATUS' }));
  expect(button(/^STATUS/)).toBeEnabled();
  expect(button('VERSION')).toBeDisabled();
});

test('what the tracker says itself counts for more than the record that comes later, until it falls silent', async () => {
  const release = server.hold('LocateGroups/lst');
  server.reply('LocateGroups/lst', record({ dt: '2001-01-01 10:00:00', pw: { vbatt: 12, batt: 80, in2: 1 } }));
  await open();
  hear('TRACKING|57|{"spe":42,"cnx":1,"pw":{"vbatt":10.8,"in1":1}}');
  hear('TRACKING|58|{"spe":99}');
  release();
  await wait(1000);
  expect(screen.getByLabelText('Speed: 42 km/h')).toBeTruthy();
  expect(screen.getByLabelText('Voltage: 10.8 V')).toBeTruthy();
  for (const lamp of ['IN1: On', 'IN2: On', 'OUT1: Unknown']) expect(screen.getByLabelText(lamp)).toBeTruthy();
  expect(screen.getByText('80%')).toBeTruthy();
  for (const text of ['LIVE', 'LINKED', 'MOVING']) expect(screen.getByText(text)).toBeTruthy();

  await connect();
  await say('--*;8657;;100;TX;Truck;;;57;;;;-1');
  for (const text of ['LIVE', 'NO LINK', 'OFFLINE']) expect(screen.getByText(text)).toBeTruthy();
  hear('TRACKING|57|{"cnx":1}');
  expect(screen.getByText('LINKED')).toBeTruthy();
  await say('--*;8657;10:02;100;TX;Truck;;;57;;;;-1');
  expect(screen.getByText('NO LINK')).toBeTruthy();

  await later(90);
  expect(screen.queryByText('LIVE')).toBeNull();
  expect(screen.getByRole('checkbox', { name: /^Position received/, checked: true })).toBeTruthy();
  await later(210);
  expect(screen.getByRole('checkbox', { name: /^Position received/, checked: false })).toBeTruthy();
});

test('what the installer ticks while the tracker reports it stays ticked afterwards', async () => {
  await open();
  hear('TRACKING|57|{"pw":{"acc":1,"eng":1}}');
  fireEvent.press(screen.getByRole('checkbox', { name: /^Ignition/, checked: true }));
  hear('TRACKING|57|{"pw":{"acc":0,"eng":0}}');
  expect(screen.getByRole('checkbox', { name: /^Ignition/, checked: true })).toBeTruthy();
  expect(screen.getByRole('checkbox', { name: /^Engine signal/, checked: false })).toBeTruthy();
});

test('an absurd number of channels is no reason to fail', async () => {
  server.reply('LocateGroups/lst', record({ cam: 1, chn: 5e9 }));
  await open();
  expect(screen.getAllByText(/^CH\d+$/)).toHaveLength(32);
});

test("another vehicle's alarms and pictures are not taken for this one's", async () => {
  server.reply('LocateGroups/lst', record({ cam: 1, alm: 2 }));
  await open({ vindex: 57, serial: '8657' });
  hear('ALARM|307|Van|10:00');
  hear('PICTURE|van.jpg|Van|10:00');
  expect(screen.getByText('No event received yet')).toBeTruthy();
  hear('ALARM|307|Truck|10:01');
  hear('ALARM|999|Truck|10:02');
  hear('PICTURE|truck.jpg|Truck|10:01');
  hear('POSITION|57|{"alm":301,"dt":"10:03"}');
  hear('POSITION|57|{"alm":301,"dt":"10:04"}');
  for (const text of ['SOS / Panic', 'Événement 999', 'truck.jpg', 'Survitesse'])
    expect(screen.getByText(text)).toBeTruthy();
  expect(screen.queryByText('van.jpg')).toBeNull();

  await connect();
  fireEvent.press(button('Photo'));
  await wait(250);
  expect(server.asked('Camera/capture').map(({ params }) => [params.id, params.camid])).toEqual([['57', '1']]);
});
