import type { LocalNotification, LocalNotifications, NotificationChannel } from './types';

const listeners = new Set<(data: Record<string, string>) => void>();
let waiting: Record<string, string>[] = [];

interface Controls {
  channels: Map<string, NotificationChannel>;
  /** What stands in the phone's list now, oldest first. */
  shown: LocalNotification[];
  /** What the phone is to show later, by id. */
  planned: Map<string, { notification: LocalNotification; at: Date }>;
  /** The user's answer to the question for the permission. */
  allowed: boolean;
  /** While set, the platform fails to make channels and to show. */
  failing: boolean;
  press(data: Record<string, string>): void;
  reset(): void;
}

function mustWork() {
  if (notifications.failing) {
    throw new Error('The notifications do not work.');
  }
}

export const notifications: LocalNotifications & Controls = {
  channels: new Map(),
  shown: [],
  planned: new Map(),
  allowed: true,
  failing: false,
  async createChannel(channel) {
    mustWork();
    notifications.channels.set(channel.id, channel);
  },
  async show(notification) {
    mustWork();
    await notifications.cancel(notification.id);
    if (notifications.allowed) {
      notifications.shown.push(notification);
    }
  },
  async cancel(id) {
    notifications.shown = notifications.shown.filter((one) => one.id !== id);
  },
  async schedule(notification, at) {
    mustWork();
    notifications.planned.set(notification.id, { notification, at });
  },
  scheduled: async () => [...notifications.planned.keys()],
  async unschedule(id) {
    notifications.planned.delete(id);
  },
  askPermission: async () => notifications.allowed,
  onPress(listener) {
    listeners.add(listener);
    waiting.forEach((data) => listener(data));
    waiting = [];
    return () => void listeners.delete(listener);
  },
  press(data) {
    if (listeners.size === 0) {
      waiting.push(data);
    }
    listeners.forEach((listener) => listener(data));
  },
  reset() {
    listeners.clear();
    waiting = [];
    notifications.channels.clear();
    notifications.shown = [];
    notifications.planned.clear();
    notifications.allowed = true;
    notifications.failing = false;
  },
};
