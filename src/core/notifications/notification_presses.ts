import { notifications } from '@/platform/notifications';

/** What a notification carries for its press. */
export type NotificationData = Readonly<Record<string, string>>;

/** Tells whether the press was its business. */
type PressListener = (data: NotificationData) => boolean;

const listeners = new Set<PressListener>();
let isListening = false;
let unclaimed: NotificationData | undefined;

interface Owner {
  accid: number;
  subid: number;
  username: string;
  company: string;
}

/** Part of the data of whatever is for one account alone: the phone still shows it after the user has gone to another. */
export const ownerData = ({ accid, subid, username, company }: Owner) => ({
  owner: `${accid}_${Math.max(0, subid)}`,
  ownerName: [company, subid > 0 && username].filter(Boolean).join(', ') || username,
});

let reader: { data: ReturnType<typeof ownerData>; tellOwner: (name: string) => void } | undefined;

/** Says who is signed in, and what tells them whose notification they have pressed if it isn't theirs. */
export function setReader(user: Owner | null, tellOwner: (name: string) => void) {
  reader = user ? { data: ownerData(user), tellOwner } : undefined;
  if (unclaimed) offer(unclaimed);
}

/** `ownerData` of who is signed in. */
export const readerData = () => reader?.data;

/**
 * Hears of pressed notifications. The phone reports each press only once, and may do so before whoever knows the screen
 * behind it has been loaded, so the last press that nobody claimed waits for the next listener.
 */
export function onNotificationPress(listener: PressListener): () => void {
  listeners.add(listener);
  if (!isListening) {
    isListening = true;
    notifications.onPress(offer);
  } else if (unclaimed) {
    offer(unclaimed);
  }
  return () => void listeners.delete(listener);
}

function offer(data: NotificationData) {
  unclaimed = data;
  const { owner, ownerName = '' } = data;
  // Before a sign-in nobody knows yet whether it is theirs.
  if (owner && !reader) return;
  if (owner && owner !== reader?.data.owner) reader?.tellOwner(ownerName);
  else if (![...listeners].map((listener) => listener(data)).includes(true)) return;
  unclaimed = undefined;
}
