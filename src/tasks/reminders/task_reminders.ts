/** The phone's own reminders: in the morning of the day on which a task falls due, also while the application is closed. */
import { readerData } from '@/core/notifications/notification_presses';
import { report } from '@/core/report';
import { notifications } from '@/platform/notifications';
import type { LocalNotification } from '@/platform/notifications/types';

import type { MaintenanceTask } from '../api/tasks';
import { dueDay } from '../shared/metrics';

const CHANNEL = 'torvane_task_reminders';
const PREFIX = 'task_reminder_';
const HOUR = 8;
/** Android refuses an application more than 500 alarms. */
const MOST = 400;

interface Reminder extends LocalNotification {
  at: Date;
}

/** The next ones, the soonest first. */
export function remindersOf(tasks: readonly MaintenanceTask[], now: Date): Reminder[] {
  const reminders = tasks.flatMap((task): Reminder[] => {
    const due = dueDay(task);
    if (!due) return [];
    due.setHours(HOUR, 0, 0, 0);
    return due > now ? [{ ...contentOf(task), at: due }] : [];
  });
  return reminders.sort((a, b) => a.at.getTime() - b.at.getTime()).slice(0, MOST);
}

const contentOf = ({ id, schedule_name, details }: MaintenanceTask): LocalNotification => ({
  id: `${PREFIX}${id}`,
  title: schedule_name || 'Tâche planifiée',
  body: details || "Échéance aujourd'hui",
  data: { screen: 'Calendar', taskId: `${id}`, ...readerData() },
  channelId: CHANNEL,
  color: '#337dfc',
});

/** A run for an earlier list ends as soon as there is a newer one. */
let newest: readonly MaintenanceTask[] | undefined;
let runs = Promise.resolve();
/** What the last run has set, while it is known to stand. */
let standing: string | undefined;

/** Has the phone remind of these tasks and of no others. Completes when it does, and never fails. */
export function syncTaskReminders(tasks: readonly MaintenanceTask[]): Promise<void> {
  newest = tasks;
  // Without a channel or an alarm the next list tries again.
  runs = runs.then(() => remindOf(tasks)).catch((failure: unknown) => report('reminders', failure));
  return runs;
}

/** For the end of a session: the phone's next user must not read what the former one had to do. */
export const cancelAllTaskReminders = () => syncTaskReminders([]);

async function remindOf(tasks: readonly MaintenanceTask[]) {
  const reminders = remindersOf(tasks, new Date());
  const wanted = JSON.stringify(reminders);
  if (newest !== tasks || wanted === standing) return;
  standing = undefined;
  if (reminders.length) {
    const look = { importance: 'default', sound: true, vibration: true } as const;
    await notifications.createChannel({ id: CHANNEL, name: 'Rappels de tâches', ...look });
  }
  const [cancelled] = await Promise.allSettled([cancelOthers(reminders)]);
  for (const { at, ...notification } of reminders) {
    if (newest !== tasks) return;
    await notifications.schedule(notification, at);
  }
  if (cancelled.status === 'fulfilled') standing = wanted;
}

async function cancelOthers(reminders: readonly Reminder[]) {
  const wanted = new Set(reminders.map(({ id }) => id));
  const others = (await notifications.scheduled()).filter((id) => id.startsWith(PREFIX) && !wanted.has(id));
  await Promise.all(others.map((id) => notifications.unschedule(id)));
}
