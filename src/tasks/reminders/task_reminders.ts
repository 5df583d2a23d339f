/** The phone's own reminders: in the morning of the day on which a task falls due, also while the application is closed. */
import { notifications } from '@/platform/notifications';
import type { LocalNotification } from '@/platform/notifications/types';

import { TRIGGER, type MaintenanceTask } from '../api/tasks';
import { dayIn } from '../shared/metrics';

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
    const due = task.close !== 1 && task.dest_type === TRIGGER.DATE ? dayIn(task.date_issue) : undefined;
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
  data: { screen: 'Calendar', taskId: `${id}` },
  channelId: CHANNEL,
  color: '#337dfc',
});

/** The newest list that no run has begun with. */
let waiting: readonly MaintenanceTask[] | undefined;
let running: Promise<void> | undefined;
/** What the last run has set, while it is known to stand. */
let standing: string | undefined;

/** Has the phone remind of these tasks and of no others. Completes when it does, and never fails. */
export function syncTaskReminders(tasks: readonly MaintenanceTask[]): Promise<void> {
  waiting = tasks;
  running ??= run().finally(() => (running = undefined));
  return running;
}

/** For the end of a session: the phone's next user must not read what the former one had to do. */
export const cancelAllTaskReminders = () => syncTaskReminders([]);

async function run() {
  while (waiting) {
    const reminders = remindersOf(waiting, new Date());
    waiting = undefined;
    const wanted = JSON.stringify(reminders);
    if (wanted === standing) continue;
    standing = undefined;
    // Without a channel or an alarm the next list tries again.
    const isDone = await replaceAll(reminders).catch(() => false);
    if (isDone) standing = wanted;
  }
}

/** False when a newer list has come meanwhile. */
async function replaceAll(reminders: readonly Reminder[]) {
  if (reminders.length) {
    const look = { importance: 'default', sound: true, vibration: true } as const;
    await notifications.createChannel({ id: CHANNEL, name: 'Rappels de tâches', ...look });
  }
  const wanted = new Set(reminders.map(({ id }) => id));
  const areGone = await cancelOthers(wanted).then(
    () => true,
    () => false,
  );
  for (const { at, ...notification } of reminders) {
    if (waiting) return false;
    await notifications.schedule(notification, at);
  }
  return areGone;
}

async function cancelOthers(wanted: ReadonlySet<string>) {
  const others = (await notifications.scheduled()).filter((id) => id.startsWith(PREFIX) && !wanted.has(id));
  await Promise.all(others.map((id) => notifications.unschedule(id)));
}
