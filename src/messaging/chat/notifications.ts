import { onNotificationPress, ownerData } from '@/core/notifications/notification_presses';
import { notifications } from '@/platform/notifications';

import type { ConversationKey } from './records';
import { self } from './store';

const CHANNEL_ID = 'chat_messages';
const TYPE = 'CHAT';

let hasChannel = false;

function ownData() {
  const { userid, subuserid, username, cmpname } = self();
  return ownerData({ accid: userid, subid: subuserid, username, company: cmpname });
}

/** Two accounts on one phone may know the same people. */
const notificationId = (key: ConversationKey) => `chat_${ownData().owner}_${key}`;

/** One for each conversation: a newer message takes the place of the older one. Never fails. */
export async function notifyChatMessage(key: ConversationKey, title: string, body: string): Promise<void> {
  const [id, data] = [notificationId(key), { type: TYPE, key, ...ownData() }];
  try {
    await ensureChannel();
    await notifications.askPermission().catch(() => undefined);
    await notifications.show({
      id,
      title: title || 'Nouveau message',
      body,
      data,
      channelId: CHANNEL_ID,
      importance: 'high',
    });
  } catch {
    // The message stands in its conversation all the same.
  }
}

export async function clearChatNotification(key: ConversationKey): Promise<void> {
  await notifications.cancel(notificationId(key)).catch(() => undefined);
}

/** Also hears of the press that started the application. */
export const onChatNotificationPress = (open: (key: ConversationKey) => void) =>
  onNotificationPress(({ type, key }) => {
    const isOurs = type === TYPE && Boolean(key);
    if (isOurs) open(key!);
    return isOurs;
  });

async function ensureChannel() {
  if (hasChannel) return;
  await notifications.createChannel({
    id: CHANNEL_ID,
    name: 'Messages',
    importance: 'high',
    sound: true,
    vibration: true,
    vibrationPattern: [200, 200],
    isPrivate: true,
  });
  hasChannel = true;
}
