import type { LocalNotifications, NotificationChannel } from './types';

const channels = new Map<string, NotificationChannel>();
const shown = new Map<string, Notification>();
const listeners = new Set<(data: Record<string, string>) => void>();

export const notifications: LocalNotifications = {
  async createChannel(channel) {
    channels.set(channel.id, channel);
  },
  async show({ id, title, subtitle, body, data, channelId }) {
    if (!('Notification' in globalThis) || Notification.permission !== 'granted') {
      throw new Error('Not allowed');
    }
    // Browsers of phones refuse this constructor; the caller hears of it as a failure.
    const notification = new Notification(title, {
      body: [body, subtitle].filter(Boolean).join('\n'),
      tag: id,
      silent: channels.get(channelId)?.sound === false,
    });
    shown.set(id, notification);
    notification.onclose = () => {
      if (shown.get(id) === notification) {
        shown.delete(id);
      }
    };
    notification.onclick = () => {
      notification.close();
      window.focus();
      listeners.forEach((listener) => listener(data));
    };
  },
  async cancel(id) {
    shown.get(id)?.close();
    shown.delete(id);
  },
  schedule: async () => undefined,
  scheduled: async () => [],
  unschedule: async () => undefined,
  askPermission: async () => 'Notification' in globalThis && (await Notification.requestPermission()) === 'granted',
  onPress(listener) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};
