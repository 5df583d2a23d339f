/** What the root takes from the areas, and can come a moment after the first picture. */
import { useEffect, useState, type ComponentType } from 'react';

/** Leaves the first seconds to what is seen then. */
const LATER = 1500;
/** The prompt asks for updates as soon as it stands. */
const UPDATES_AFTER = 4000;

/** Notifications and the realtime socket, for which the first picture alone need not wait. */
export const WebSocketConnector = later(
  () => import('@/core/socket/socket_connector').then((module) => module.WebSocketConnector),
  0,
);
export const ChatProvider = later(() => import('@/messaging/chat_provider').then((module) => module.ChatProvider));
export const CallOverlay = later(() => import('@/messaging/calls/call_overlay').then((module) => module.CallOverlay));
export const ReminderGuard = later(() =>
  import('@/tasks/reminders/reminder_guard').then((module) => module.ReminderGuard),
);
export const UpdatePrompt = later(
  () => import('../updater/update_modal').then((module) => module.UpdateModal),
  UPDATES_AFTER,
);

/** A part that draws nothing at first anyway; on a bad network it is asked for until it comes. */
function later(load: () => Promise<ComponentType>, after = LATER) {
  return function Later() {
    const [part, setPart] = useState<{ Part: ComponentType }>();
    useEffect(() => {
      let wanted = true;
      const fetch = () =>
        load().then(
          (Part) => wanted && setPart({ Part }),
          () => {
            if (wanted) timer = setTimeout(fetch, 10_000);
          },
        );
      let timer = setTimeout(fetch, after);
      return () => {
        wanted = false;
        clearTimeout(timer);
      };
    }, []);
    return part ? <part.Part /> : null;
  };
}
