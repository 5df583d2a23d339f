import { notifications } from '@/platform/notifications';

const CHANNEL_ID = 'taxi_ride_chat';

let activeRide: number | undefined;
let hasChannel = false;

/** The ride whose chat is open on screen; its messages raise no notification. */
export function setActiveChatRide(rideId: number | undefined) {
  activeRide = rideId;
}

export function getActiveChatRide() {
  return activeRide;
}

export function isChatActive(rideId: number) {
  return activeRide === rideId;
}

/** Never fails. A newer message of the same ride takes the place of the older one. */
export async function showIncomingChatMessage(rideId: number, title: string, body: string) {
  if (isChatActive(rideId)) return;
  try {
    await ensureChannel();
    await notifications.askPermission().catch(() => undefined);
    await notifications.show({
      id: notificationId(rideId),
      title: title || 'Nouveau message',
      body,
      data: { rideId: String(rideId), type: 'RIDE_CHAT' },
      channelId: CHANNEL_ID,
    });
  } catch {
    // The message stands in the ride's chat all the same.
  }
}

export async function dismissChatMessage(rideId: number) {
  await notifications.cancel(notificationId(rideId)).catch(() => undefined);
}

function notificationId(rideId: number) {
  return `chat_${rideId}`;
}

async function ensureChannel() {
  if (hasChannel) return;
  await notifications.createChannel({
    id: CHANNEL_ID,
    name: 'Messages chauffeur',
    importance: 'default',
    sound: true,
    vibration: true,
    vibrationPattern: [200, 200],
    isPrivate: true,
  });
  hasChannel = true;
}
