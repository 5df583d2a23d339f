import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show, wait } from '@/kit/testing';

import { NotificationSettingsScreen } from './notification_settings_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a whole category goes silent only after a question that names its worst alarms', async () => {
  await server.signIn();
  await show(<NotificationSettingsScreen />);
  await wait(500);
  const sos = () => screen.getByRole('switch', { name: 'SOS' });
  const heading = () => screen.getByRole('checkbox', { name: /^Sécurité/ });
  fireEvent.press(heading());
  await wait(500);
  expect(screen.getByText(/Nobody in this account .*: .*SOS/)).toBeTruthy();
  await press('Cancel');
  expect(sos()).toBeChecked();
  fireEvent.press(heading());
  await wait(500);
  await press('Disable');
  expect(sos()).not.toBeChecked();
  fireEvent.press(heading());
  expect(sos()).toBeChecked();
});
