import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, screen } from '@testing-library/react-native';
import { Dimensions, Image } from 'react-native';

import { config } from '@/config';
import { wsManager } from '@/core/socket/socket';
import { signedIn, useDemoServer } from '@/core/testing';
import { show, wait } from '@/kit/testing';
import { dateTimePicker } from '@/platform/date_time_picker/index.fake';
import { device } from '@/platform/device/index.fake';
import { files } from '@/platform/files/index.fake';
import { gallery } from '@/platform/gallery/index.fake';
import { storage } from '@/platform/storage/index.fake';
import { Video } from '@/platform/video/index.fake';

import type { CameraTabParams } from '../route_params';
import { CameraFilesScreen } from './camera_files_screen';

const server = useDemoServer();
const listing = ({ path }: { path: string }) => path.includes('/files/list/');
const deletion = ({ path }: { path: string }) => path.includes('/files/delete/');
const navigation = {
  isFocused: () => true,
  addListener: () => () => {},
  getState: () => undefined,
  dispatch: jest.fn(),
};
const logout = jest.fn(async () => {});
const STORED = `${config.storageServer}/100/86`;
const ON_MAIN = `${config.mainServer}/media/db/n/86`;

beforeEach(() => {
  jest.useFakeTimers({ now: new Date(2028, 2, 10, 12) });
  jest.clearAllMocks();
  [device, files, gallery].forEach((fake) => fake.reset());
});
afterEach(() => jest.useRealTimers());

const serve = (...names: string[]) =>
  server.reply(listing, { success: true, items: names.map((name) => ({ type: 'file', path: `100/86/${name}` })) });

/** As cards, whose actions need no gesture. */
async function open(params: CameraTabParams = { vindex: 101, tag: 'Taxi', imei: '86' }, subid = -1) {
  const SignedIn = signedIn({ subid }, { logout });
  await storage.set('camera_files_view_mode', 'grid');
  await show(
    <SignedIn>
      <NavigationContext value={navigation as never}>
        <CameraFilesScreen route={{ params } as never} navigation={navigation as never} />
      </NavigationContext>
    </SignedIn>,
  );
  await wait(250);
}

async function reopen(after: number) {
  screen.unmount();
  jest.advanceTimersByTime(after);
  await open();
}

async function press(...names: string[]) {
  for (const name of names) {
    fireEvent.press(screen.queryByLabelText(name) ?? screen.getByText(name));
    await wait(500);
  }
}

const shown = () => screen.queryAllByLabelText(/^Actions: /).map(({ props }) => props.accessibilityLabel.slice(9));
const played = () => screen.UNSAFE_getByType(Video).props;

test('a young listing spares the request; an old one shows while it is asked for, and outlasts a failure', async () => {
  serve('a.mp4');
  await open();
  serve('b.mp4');
  await reopen(60_000);
  expect([shown(), server.asked(listing).length]).toEqual([['a.mp4'], 1]);
  await press('Refresh');
  expect(shown()).toEqual(['b.mp4']);

  serve('c.mp4');
  const release = server.hold(listing);
  await reopen(300_000);
  expect(shown()).toEqual(['b.mp4']);
  release();
  await wait(250);
  expect(shown()).toEqual(['c.mp4']);

  server.offline = true;
  await reopen(300_000);
  expect([shown(), screen.getByText('Cannot contact server.')]).toEqual([['c.mp4'], expect.anything()]);
  server.offline = false;
  await press('Retry');
  expect(screen.queryByText('Cannot contact server.')).toBeNull();
});

test.each([
  [500, { error: 'Disk failure' }, 'Disk failure'],
  [502, 'Bad gateway', 'Cannot contact server.'],
  [200, { error: 'NOT_FOUND' }, 'No files yet'],
  [200, { error: 'LIST_FAILED_404: gone' }, 'No files yet'],
])('a listing answered %d with %j shows %s', async (status, body, text) => {
  server.reply(listing, body, status);
  await open();
  expect(screen.getByText(text)).toBeTruthy();
  // Zeros would say that there are no files.
  expect(!!screen.queryByText('Files')).toBe(status === 200);
});

test('a storage that fails keeps nothing from showing', async () => {
  serve('a.mp4');
  await open();
  storage.failing = true;
  serve('b.mp4');
  await press('Refresh');
  expect(shown()).toEqual(['b.mp4']);
});

test('a denied listing signs the user out', async () => {
  server.reply(listing, { error: 'ACCESS_DENIED' }, 403);
  await open();
  expect([screen.getByText('Session expired'), logout.mock.calls]).toEqual([expect.anything(), []]);
  await wait(500);
  expect(logout).toHaveBeenCalledTimes(1);
});

test.each([
  ['77', ['55'], '100/77', '77'],
  ['', ['55'], '100/55', ''],
  ['', ['55', '56'], '100', ''],
])('with the IMEI "%s" and the folders %j, %s is listed and "%s" handed on', async (imei, units, path, handed) => {
  server.reply('LocateGroups', { rows: [{ vindex: 101, imei }] });
  server.reply(listing, { success: true, items: units.map((name) => ({ type: 'directory', name })) });
  await open({ vindex: 101, tag: 'Taxi' });
  expect(server.asked(listing).at(-1)).toMatchObject({
    path: `/dashcam/api/files/list/${path}`,
    params: { recursive: 'true' },
  });
  expect(!!screen.queryByText(/All vehicles/)).toBe(!imei);
  await press('Playback');
  expect(navigation.dispatch.mock.calls[0][0].payload.params.imei).toBe(handed);
});

test('without a network the unit is not said to be missing, and is found at the next try', async () => {
  server.offline = true;
  await open({ vindex: 101, tag: 'Taxi' });
  await wait(2500);
  expect(screen.getByText('Cannot contact server.')).toBeTruthy();
  server.offline = false;
  server.reply('LocateGroups', { rows: [{ vindex: 101, imei: '86' }] });
  serve('a.mp4');
  await press('Retry');
  expect(shown()).toEqual(['a.mp4']);
});

test('a clip falls back on its playlist once, however often the player complains', async () => {
  serve('a.mp4');
  await open();
  await press('Play: a.mp4');
  const first = played();
  expect(first.address).toBe(`${ON_MAIN}/a.mp4`);
  act(() => void [first.onError(''), first.onError('')]);
  expect(played().address).toBe(`${config.storageServer}/hls/100/86/a.mp4/master.m3u8`);
  act(() => played().onError(''));
  expect(screen.getByText('Cannot open video.')).toBeTruthy();
});

test('a phone on its side shows the clip alone, in the player that was running', async () => {
  serve('a.mp4');
  await open();
  await press('Play: a.mp4');
  const [player, upright] = [screen.UNSAFE_getByType(Video), Dimensions.get('window')];
  act(() => Dimensions.set({ window: { ...upright, width: 780, height: 360 } }));
  expect([screen.UNSAFE_getByType(Video) === player, screen.queryByLabelText('Download')]).toEqual([true, null]);
  act(() => Dimensions.set({ window: upright }));
  expect(screen.getByLabelText('Download')).toBeTruthy();
});

test('while a playlist plays, what is saved is the clip as an MP4', async () => {
  serve('a.ts');
  files.served.set(`${STORED}/a.mp4`, Uint8Array.of(7));
  await open();
  await press('Play: a.ts');
  expect(played().address).toMatch(/master\.m3u8$/);
  await press('Download');
  expect([...gallery.saved]).toEqual([['a.mp4', Uint8Array.of(7)]]);
  expect(screen.getByText('Saved to gallery')).toBeTruthy();
});

test('a picture that the main server lacks is shown from the storage', async () => {
  serve('a.jpg');
  await open();
  await press('Show picture: a.jpg');
  const picture = () => screen.UNSAFE_getAllByType(Image).at(-1)!.props;
  expect(picture().source.uri).toBe(`${ON_MAIN}/a.jpg`);
  act(() => picture().onError());
  expect(picture().source.uri).toBe(`${STORED}/a.jpg`);
});

test.each([
  ['Download', [], 'Saved via browser instead.', [`${STORED}/a.mp4`]],
  ['Download', ['http'], 'Cannot download file.', []],
  ['Share', [], 'Cannot share file.', []],
])('%s of a file that does not come, where nothing opens %j: %s', async (action, unknown, told, opened) => {
  serve('a.ts');
  device.unknown = unknown;
  await open();
  await press('Actions: a.ts', action);
  expect([screen.getByText(told), device.opened]).toEqual([expect.anything(), opened]);
});

test('a file leaves the list, and the one that the device keeps, only when the server has deleted it', async () => {
  serve('a.mp4', 'b.mp4');
  await open();
  for (const [reply, told] of [
    [{ error: 'Read-only disk' }, 'Read-only disk'],
    ['<html></html>', 'Server delete failed.'],
  ] as const) {
    server.reply(deletion, reply);
    await press('Actions: a.mp4', 'Delete', 'Delete');
    expect([screen.getByText(told), shown()]).toEqual([expect.anything(), ['a.mp4', 'b.mp4']]);
    await press('OK');
  }
  server.reply(deletion, { success: true });
  await press('Actions: a.mp4', 'Delete', 'Delete');
  expect(shown()).toEqual(['b.mp4']);
  await reopen(1000);
  expect([shown(), server.asked(listing).length]).toEqual([['b.mp4'], 1]);
});

test('a file that is gone is deleted; one whose deletion got no answer is looked for', async () => {
  serve('a.mp4', 'b.mp4', 'c.mp4');
  await open();
  server.reply(deletion, { success: false, error: 'NOT_FOUND' }, 404);
  await press('Actions: a.mp4', 'Delete', 'Delete');
  expect(shown()).toEqual(['b.mp4', 'c.mp4']);

  serve('c.mp4');
  server.demo.faults.mode = 'losing';
  await press('Actions: b.mp4', 'Delete', 'Delete');
  expect(screen.getByText(/it may have been done/)).toBeTruthy();
  expect(shown()).toEqual(['c.mp4']);
});

test('a filter hides no fetched file, is named and ended above the list, and is not for the next user', async () => {
  const event = (severity: string) => ({ event: severity, severity, severity_label: severity.toUpperCase() });
  const item = (name: string, of?: object) => ({ type: 'file', path: `100/86/${name}`, name, event: of });
  const items = [item('a.mp4', event('critical')), item('b.mp4', event('info')), item('fetched.mp4')];
  server.reply(listing, { success: true, items });
  await open();
  await press('Filter by event type');
  fireEvent.press(screen.getByRole('switch', { name: 'CRITICAL: 1' }));
  await press('Close');
  expect([shown(), screen.getByText('CRITICAL')]).toEqual([['critical', 'fetched.mp4'], expect.anything()]);

  screen.unmount();
  await open(undefined, 7);
  expect([shown().length, screen.queryByLabelText('Reset')]).toEqual([3, null]);

  await reopen(0);
  expect(shown()).toHaveLength(2);
  await press('Reset');
  expect(shown()).toHaveLength(3);
});

test('a file of this vehicle shows as soon as the server has it, though the listing is young', async () => {
  serve('a.mp4');
  await open();
  await reopen(1000);
  serve('a.mp4', 'new.jpg');
  const hear = (line: string) => act(() => wsManager.dispatch(line.split('|')[0]!, line.split('|'), line));
  hear('PICTURE|other.jpg|Truck|');
  await wait(5000);
  expect(server.asked(listing)).toHaveLength(1);
  hear('PICTURE|new.jpg|Taxi|');
  hear('VIDEO|new.mp4|Taxi|');
  await wait(1500);
  expect([shown(), server.asked(listing).length]).toEqual([['a.mp4', 'new.jpg'], 2]);
});

test('a custom range takes two days, and leaving its second picker keeps the filter that there was', async () => {
  serve('a.mp4');
  await open();
  const pickRange = async (finish: () => void) => {
    await press('Filter by date', 'Custom range');
    await act(async () => dateTimePicker.choose(new Date(2028, 2, 1)));
    expect(dateTimePicker.asked?.earliest).toEqual(new Date(2028, 2, 1));
    await act(async () => finish());
  };
  await pickRange(() => dateTimePicker.choose(new Date(2028, 2, 4)));
  await pickRange(dateTimePicker.dismiss);
  expect(screen.getByText('01/03/2028 → 04/03/2028')).toBeTruthy();
  expect(screen.getByText('No files for this period')).toBeTruthy();
  await press('Clear');
  expect(shown()).toEqual(['a.mp4']);
});
