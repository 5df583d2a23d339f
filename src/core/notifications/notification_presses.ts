import { notifications } from '@/platform/notifications';

/** What a notification carries for its press. */
export type NotificationData = Readonly<Record<string, string>>;

/** Tells whether the press was its business. */
type PressListener = (data: NotificationData) => boolean;

const listeners = new Set<PressListener>();
let isListening = false;
let unclaimed: NotificationData | undefined;

/**
 * Hears of pressed notifications. The phone reports each press only once, and may do so before whoever knows the screen
 * behind it has been loaded, so the last press that nobody claimed waits for the next listener.
 */
export function onNotificationPress(listener: PressListener): () => void {
  listeners.add(listener);
  if (!isListening) {
    isListening = true;
    notifications.onPress(offer);
  } else if (unclaimed && listener(unclaimed)) {
    unclaimed = undefined;
  }
  return () => void listeners.delete(listener);
}

function offer(data: NotificationData) {
  const claims = [...listeners].map((listener) => listener(data));
  unclaimed = claims.includes(true) ? undefined : data;
}
