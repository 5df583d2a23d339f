import { fireEvent, screen } from '@testing-library/react-native';

import { signedIn, useDemoServer } from '@/core/testing';
import { asRoute, press, show, type, wait } from '@/kit/testing';

import { AppConfigListScreen } from './app_config_list_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const saved = () => server.asked('AppConfig/save').map(({ params }) => params);

async function open(username = 'admin', params?: object) {
  const { accid, subid } = await server.signIn(username);
  const SignedIn = signedIn({ accid, subid });
  await show(<SignedIn>{asRoute(AppConfigListScreen, params)}</SignedIn>);
  await wait(1000);
}

test('a new setting never takes the place of another one unasked', async () => {
  await open();
  await press('Add');
  type('Key', ' session days ');
  await press('Save');
  expect(screen.getAllByText('Only letters, digits and underscores allowed')).toHaveLength(2);
  await press('OK');
  type('Key', ' session_days ');
  type('Value', '7');
  await press('Save', 'Cancel');
  expect(saved()).toEqual([]);

  // Without an answer it is not known whether there is one.
  server.offline = true;
  await press('Save');
  await wait(5000);
  server.offline = false;
  expect(screen.getByText('Connection error')).toBeTruthy();
  await press('OK');
  expect(saved()).toEqual([]);

  await press('Save', 'Confirm');
  expect(saved()).toMatchObject([
    { config_key: 'session_days', config_value: '7', category: 'general', editable: '1' },
  ]);
  expect(screen.queryByText('New Configuration Entry')).toBeNull();
});

test('a new setting whose answer was lost is corrected without a question', async () => {
  await open();
  await press('Add');
  type('Key', 'depot_hours');
  type('Value', '8-18');
  let isLost = true;
  server.reply((request) => isLost && request.params.task === 'get' && saved().length > 0, 'Busy', 503);
  server.demo.faults.calls['AppConfig/save'] = 'losing';
  await press('Save');
  await wait(5000);
  isLost = false;
  server.demo.faults.calls = {};
  await press('OK');
  type('Value', '7-18');
  await press('Save');
  expect(saved().map(({ config_value }) => config_value)).toEqual(['8-18', '7-18']);
});

test('what the form does not change goes back as it is by then; a refusal keeps the form', async () => {
  const row = {
    config_key: 'old.key',
    config_value: 'yes',
    description: 'x',
    category: 'Odd one',
    data_type: 'boolean',
  };
  const listed = { ...row, editable: 0, sort_order: '-2.5' };
  server.reply('AppConfig/list', { rows: [listed], totalCount: '1' });
  server.reply('AppConfig/get', { rows: [{ ...listed, description: 'A colleague’s', sort_order: '4' }] });
  await open('admin', { category: 'Odd one' });
  expect(server.asked('AppConfig/list')[0]?.params).toMatchObject({ category: 'Odd one', start: '0', limit: '500' });
  await press('Actions: old.key');
  expect(screen.queryByRole('button', { name: 'Delete: old.key' })).toBeNull();
  await press('Edit: old.key');
  fireEvent.press(screen.getByRole('switch', { name: 'Value' }));
  server.reply('AppConfig/save', { msg: 'Read-only replica' });
  await press('Save');
  expect(screen.getByText('Read-only replica')).toBeTruthy();
  expect(saved()).toMatchObject([
    { ...row, config_value: 'false', description: 'A colleague’s', editable: '0', sort_order: '4' },
  ]);
  await press('OK');
  expect(screen.getByText('Stored as "false"')).toBeTruthy();
});

test('a value that a colleague’s new type forbids is not saved', async () => {
  server.reply('AppConfig/list', { rows: [{ config_key: 'depot_hours', config_value: '8-18' }] });
  server.reply('AppConfig/get', { rows: [{ config_key: 'depot_hours', config_value: '10', data_type: 'integer' }] });
  await open();
  await press(/^depot_hours/);
  type('Value', '7-18');
  await press('Save');
  expect(screen.getByText('This value must be an integer.')).toBeTruthy();
  expect(saved()).toEqual([]);
});

test('a value that was set is emptied only after a question that names it', async () => {
  await open();
  await press(/^video_idle_stop/);
  type('Value', ' ');
  await press('Save');
  expect(screen.getByText(/^video_idle_stop .* Old value: \d+$/)).toBeTruthy();
  await press('Cancel');
  expect(saved()).toEqual([]);
  await press('Save', 'Clear');
  expect(saved()).toMatchObject([{ config_key: 'video_idle_stop', config_value: '' }]);
  await press(/^video_idle_stop/);
  type('Description', 'Days');
  await press('Save');
  expect(saved()).toHaveLength(2);
});

test('a setting that the server does not delete stays', async () => {
  await open();
  server.reply('AppConfig/delete', { success: false });
  await press('Actions: video_idle_stop', 'Delete: video_idle_stop', 'Delete');
  expect(screen.getByText('Failed')).toBeTruthy();
  await press('OK');
  expect(screen.getByText('video_idle_stop')).toBeTruthy();
});

test.each(['partner', 'demo'])('%s changes nothing', async (username) => {
  await open(username);
  expect(screen.queryByRole('button', { name: /^Add$|^Actions/ })).toBeNull();
  expect(screen.getByText(username === 'demo' ? 'Permission denied' : 'video_relays')).toBeTruthy();
});
