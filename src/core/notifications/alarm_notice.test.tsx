import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { notifications } from '@/platform/notifications/index.fake';
import { storage } from '@/platform/storage';

import { ToastPlace } from '../dialogs/toast';
import { I18nProvider } from '../i18n';
import { tokenStorage } from '../server/credentials';
import { readAlarm } from '../socket/socket_events';
import { NotificationService } from './notification_service';

afterEach(() => jest.useRealTimers());

test('where nothing can be notified, critical alarms show by themselves: many at once, and a press opens them', async () => {
  jest.useFakeTimers();
  const wait = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
  await storage.set('torvane_lang', 'en');
  render(<ToastPlace level={0} />, { wrapper: I18nProvider });
  await wait();
  const service = new NotificationService();
  const open = jest.fn();
  service.onNotificationPress(open);
  await service.init(56);
  notifications.failing = true;
  const raise = async (...alarms: (readonly [code: string, tag: string])[]) => {
    for (const alarm of alarms) void service.showAlarmNotification(readAlarm(['ALARM', ...alarm]));
    await wait();
  };
  const shown = () => screen.queryAllByText(/: SOS$/).map(({ props }) => String(props.children));

  await raise(['301', 'Van'], ['307', 'Bus'], ['307', 'Taxi']);
  expect(shown()).toEqual(['Taxi: SOS', 'Bus: SOS']);
  fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  await raise(['307', 'Truck'], ['307', 'Car']);
  await wait(29_000);
  expect(shown()).toEqual([]);
  await wait(1000);
  expect(shown()).toEqual(['Car: SOS', 'Truck: SOS']);
  fireEvent.press(screen.getByText('Car: SOS'));
  expect(open).toHaveBeenCalledWith(expect.objectContaining({ screen: 'Alerts', alarmType: '307', tag: 'Car' }));
  expect(shown()).toEqual([]);

  await wait(30_000);
  await raise(['307', 'Bus']);
  await wait(9000);
  expect(shown()).toEqual(['Bus: SOS']);
  act(() => tokenStorage.updateCache({ token: 'T', accountId: 2, subId: -1 }));
  expect(shown()).toEqual([]);
});
