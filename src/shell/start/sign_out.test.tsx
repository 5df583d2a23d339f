/*
 * Runs the whole application with a reminder already scheduled before it started. The reminder has
 * to survive the start and be gone after the session is forgotten.
 */
import { act, render } from '@testing-library/react-native';

import { authApi } from '@/core/session/auth_api';
import { createSession } from '@/core/session/session_store';
import { useFakeSockets } from '@/core/socket/fake_socket';
import { useDemoServer } from '@/core/testing';
import { notifications } from '@/platform/notifications/index.fake';

import { App } from './app';

useDemoServer();
beforeEach(() => {
  useFakeSockets();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('who signs out leaves no reminder of an earlier day on the phone', async () => {
  await createSession().login('demo', 'demo');
  const reminder = { id: 'task_reminder_7', title: 'Oil', body: '', data: {}, channelId: '' };
  // Scheduled before the application is rendered, so nothing in this run has created it and the
  // cleaning up cannot rely on a memory of its own.
  await notifications.schedule(reminder, new Date());
  const { toJSON } = render(<App />);
  for (let turn = 0; turn < 500 && !toJSON(); turn++) await act(async () => {});
  // Goes past the 1500 ms after which `ReminderGuard` is loaded, so it is in place before the
  // session ends.
  await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(await notifications.scheduled()).toEqual([reminder.id]);
  await act(() => authApi.forget());
  expect(await notifications.scheduled()).toEqual([]);
});
