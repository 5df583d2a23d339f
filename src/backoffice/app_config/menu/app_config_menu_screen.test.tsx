import { screen } from '@testing-library/react-native';

import { signedIn, useDemoServer } from '@/core/testing';
import { button, press, show, type, wait } from '@/kit/testing';
import { files } from '@/platform/files/index.fake';
import { shareSheet } from '@/platform/share/index.fake';

import { parseConfigExport } from '../../api/app_config';
import { AppConfigMenuScreen } from './app_config_menu_screen';

const server = useDemoServer();
beforeEach(() => {
  jest.useFakeTimers();
  shareSheet.reset();
});
afterEach(() => jest.useRealTimers());

async function open(username = 'admin') {
  const { accid, subid } = await server.signIn(username);
  const SignedIn = signedIn({ accid, subid });
  await show(
    <SignedIn>
      <AppConfigMenuScreen />
    </SignedIn>,
  );
  await wait(500);
}

test('a seed says what the server says of it', async () => {
  await open();
  await press(/^Seed Defaults/, 'Seed Defaults');
  expect(screen.getByText('4 entries added')).toBeTruthy();
  await press('OK');
  expect(screen.getByLabelText('Settings: 44')).toBeTruthy();
  server.reply('AppConfig/seed', { success: false });
  await press(/^Seed Defaults/, 'Seed Defaults');
  expect(screen.getByText('Failed')).toBeTruthy();
});

test('the whole table is shared as a file that can be imported; an empty one is not', async () => {
  await open();
  await press(/^Export/);
  const [shared] = shareSheet.shared;
  expect(shared?.filename).toBe('app_config_export.json');
  const text = new TextDecoder().decode(files.kept.get(shared!.uri));
  expect(parseConfigExport(text)).toHaveLength(40);
  server.reply('AppConfig/export', { rows: [] });
  await press(/^Export/);
  expect(screen.getByText('Nothing to export.')).toBeTruthy();
  expect(shareSheet.shared).toHaveLength(1);
  // It holds passwords.
  await wait(10 * 60_000);
  expect(files.kept.size).toBe(0);
});

test('what an import leaves out stays to be imported again, and then its page closes', async () => {
  await open();
  await press(/^Import/);
  type('JSON export', '{}');
  await press('Import');
  expect(screen.getByText('Invalid JSON format: expected array')).toBeTruthy();
  await press('OK');
  type('JSON export', '[{"config_key": "a"}, {"config_key": "b", "config_value": "x", "data_type": "integer"}]');
  await press('Import', 'Import');
  expect(screen.getByText(/^Imported 1 entries — 1 failed/)).toBeTruthy();
  await press('OK');
  const left = screen.getByLabelText('JSON export').props.value as string;
  expect(parseConfigExport(left)).toMatchObject([{ config_key: 'b', config_value: 'x' }]);
  type('JSON export', left.replace('"x"', '5'));
  await press('Import', 'Import');
  expect(screen.getByText('Imported 1 entries')).toBeTruthy();
  expect(screen.queryByLabelText('JSON export')).toBeNull();
});

test('others only read; figures that cannot be read are not 0', async () => {
  server.reply('AppConfig/list', { success: false, msg: 'Busy' });
  await open('partner');
  expect(screen.getByText('Read-only access')).toBeTruthy();
  expect(screen.queryByText('Maintenance')).toBeNull();
  expect([screen.getByLabelText('Settings: —'), screen.getByText('Busy'), button('Retry')]).toHaveLength(3);
});
