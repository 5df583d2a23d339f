import { act, render } from '@testing-library/react-native';

import { AuthContext, type Session, type SessionUser } from '@/core/session/session_context';
import { notifications } from '@/platform/notifications/index.fake';

import type { MaintenanceTask } from '../api/tasks';
import { ReminderGuard } from './reminder_guard';
import { syncTaskReminders } from './task_reminders';

const task = { id: 7, schedule_name: 'Oil', dest_type: 1, date_issue: '2099-01-05' } as MaintenanceTask;

const seenBy = (user: Partial<SessionUser> | null | undefined) => (
  <AuthContext value={{ user, initialized: user !== undefined } as Session}>
    <ReminderGuard />
  </AuthContext>
);

test.each([
  ['a start that finds the same user', undefined, { accid: 100, subid: -1 }, 1],
  ['a session that is confirmed', { accid: 100, subid: -1, token: 'old' }, { accid: 100, subid: -1, token: 'new' }, 1],
  ['another account', { accid: 100, subid: -1 }, { accid: 1001, subid: -1 }, 0],
  ['another sub-user', { accid: 100, subid: 1 }, { accid: 100, subid: 2 }, 0],
  ['the end of the session', { accid: 100, subid: -1 }, null, 0],
  ['a start that finds the session ended', undefined, null, 0],
])('%s: reminders stay only with the user whose tasks they name', async (_, before, after, left) => {
  await syncTaskReminders([task]);
  const { rerender } = render(seenBy(before));
  await act(async () => rerender(seenBy(after)));
  expect(await notifications.scheduled()).toHaveLength(left);
});
