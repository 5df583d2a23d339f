import { notificationService } from '@/core/notifications/notification_service';
import { useDemoServer } from '@/core/testing';
import { appState } from '@/platform/app_state';

import { watchConnectivity } from './connectivity_check';

const server = useDemoServer();

beforeEach(async () => {
  jest.useFakeTimers();
  await server.signIn();
});
afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
});

const answer = (online: number, fleet = 100) => server.reply('Widget', { rows: [{ online, fleet, chart: [] }] });
const nextCheck = () => jest.advanceTimersByTimeAsync(30 * 60 * 1000);

test('each fall below half of the fleet is told once, and only while the check lasts', async () => {
  const told = jest.spyOn(notificationService, 'showServiceAlertNotification').mockResolvedValue();
  const onFall = jest.fn();
  answer(40);
  const stop = watchConnectivity({ onStatus: jest.fn(), onFall });
  await jest.advanceTimersByTimeAsync(1);
  for (const online of [30, 50, 40]) {
    answer(online);
    await nextCheck();
  }
  expect(told.mock.calls).toEqual([
    [40, 40, 100],
    [40, 40, 100],
  ]);
  expect(onFall).toHaveBeenCalledTimes(2);

  answer(0, 0);
  await nextCheck();
  jest.spyOn(appState, 'current').mockReturnValue('background');
  answer(10);
  await nextCheck();
  expect(told).toHaveBeenCalledTimes(3);
  expect(onFall).toHaveBeenCalledTimes(2);

  stop();
  answer(90);
  await nextCheck();
  answer(10);
  await nextCheck();
  expect(told).toHaveBeenCalledTimes(3);
});
