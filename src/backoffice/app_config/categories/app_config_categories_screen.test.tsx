import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { asRoute, press, show, type, wait } from '@/kit/testing';

import { AppConfigCategoriesScreen } from './app_config_categories_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('settings are counted by category; what could not be read is not taken for an empty table', async () => {
  server.reply('AppConfig/list', { success: false, msg: 'Busy' });
  await server.signIn('admin');
  await show(asRoute(AppConfigCategoriesScreen));
  await wait(500);
  expect([screen.getByText('Loading failed'), screen.getByText('Busy')]).toHaveLength(2);

  const categories = ['video', 'Video', 'video_streaming', 'video_streaming', '', 'constructor'];
  server.reply('AppConfig/list', { rows: categories.map((category, editable) => ({ category, editable })) });
  await press('Retry');
  expect(screen.getByLabelText('Categories: 5')).toBeTruthy();
  expect(screen.getByText('General')).toBeTruthy();
  type('Search a category...', ' O_S');
  await wait(500);
  expect(screen.getByLabelText('Categories: 1')).toBeTruthy();
  expect(screen.getByLabelText('Settings: 6')).toBeTruthy();
  expect([screen.getByText('Video streaming'), screen.getByText('2 locked')]).toHaveLength(2);
});
