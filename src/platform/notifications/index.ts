import * as Notifications from 'expo-notifications';

import { askInTurn } from '../permissions/in_turn';
import type { Importance, LocalNotification, LocalNotifications } from './types';

const { AndroidImportance, AndroidNotificationPriority, AndroidNotificationVisibility } = Notifications;

const channelImportance: Record<Importance, Notifications.AndroidImportance> = {
  low: AndroidImportance.LOW,
  default: AndroidImportance.DEFAULT,
  high: AndroidImportance.HIGH,
};

const priority: Record<Importance, string> = {
  low: AndroidNotificationPriority.LOW,
  default: AndroidNotificationPriority.DEFAULT,
  high: AndroidNotificationPriority.HIGH,
};

Notifications.setNotificationHandler({
  handleNotification: async ({ request }) => {
    // In the foreground the realtime socket brings the same news, so a pushed message would show them twice.
    const pushed = request.trigger !== null && 'type' in request.trigger && request.trigger.type === 'push';
    return { shouldShowBanner: !pushed, shouldShowList: !pushed, shouldPlaySound: !pushed, shouldSetBadge: false };
  },
});

const contentOf = ({ id, title, subtitle, body, data, color, importance = 'default' }: LocalNotification) => ({
  identifier: id,
  content: { title, subtitle, body, data, color, priority: priority[importance] },
});

let lastHandled: string | undefined;

/** The library repeats the press that started the application, as an event and as the last press. */
function takeOnce({ notification }: Notifications.NotificationResponse) {
  const press = `${notification.request.identifier} ${notification.date}`;
  Notifications.clearLastNotificationResponse();
  if (press === lastHandled) {
    return undefined;
  }
  lastHandled = press;
  const texts = Object.entries(notification.request.content.data ?? {}).filter(
    (entry): entry is [string, string] => typeof entry[1] === 'string',
  );
  return texts.length > 0 ? Object.fromEntries(texts) : undefined;
}

/** Once in a run: several ask at the start, and a second refusal is the last that Android takes. */
let answer: Promise<boolean> | undefined;
const ask = async () => (await Notifications.requestPermissionsAsync()).granted;

export const notifications: LocalNotifications = {
  async createChannel({ id, name, importance, sound, vibration, vibrationPattern, isPrivate }) {
    await Notifications.setNotificationChannelAsync(id, {
      name,
      importance: channelImportance[importance],
      // A text would be the name of a file; without the field the phone's own sound is taken.
      ...(sound ? {} : { sound: null }),
      enableVibrate: vibration,
      ...(vibration && vibrationPattern ? { vibrationPattern } : {}),
      ...(isPrivate ? { lockscreenVisibility: AndroidNotificationVisibility.PRIVATE } : {}),
    });
  },
  async show(notification) {
    await Notifications.scheduleNotificationAsync({
      ...contentOf(notification),
      trigger: { channelId: notification.channelId },
    });
  },
  cancel: (id) => Notifications.dismissNotificationAsync(id),
  async schedule(notification, date) {
    const { channelId } = notification;
    const trigger = { type: Notifications.SchedulableTriggerInputTypes.DATE, date, channelId } as const;
    await Notifications.scheduleNotificationAsync({ ...contentOf(notification), trigger });
  },
  scheduled: async () => (await Notifications.getAllScheduledNotificationsAsync()).map(({ identifier }) => identifier),
  unschedule: (id) => Notifications.cancelScheduledNotificationAsync(id),
  async askPermission() {
    // The question alone takes the application out of the foreground, even where Android knows the answer.
    return (await Notifications.getPermissionsAsync()).granted || (answer ??= askInTurn(ask));
  },
  onPress(listener) {
    const hand = (response: Notifications.NotificationResponse) => {
      const data = takeOnce(response);
      if (data) {
        listener(data);
      }
    };
    const subscription = Notifications.addNotificationResponseReceivedListener(hand);
    const earlier = Notifications.getLastNotificationResponse();
    if (earlier) {
      hand(earlier);
    }
    return () => subscription.remove();
  },
};
