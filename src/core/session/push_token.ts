import { device } from '@/platform/device';
import { notifications } from '@/platform/notifications';
import { push } from '@/platform/push';
import { storage } from '@/platform/storage';

import { whileCurrent } from '../state/current';
import { registerPushToken } from '../taxi/push_registration';

const FRESH_INSTALL_KEY = 'fcm_install_fresh_v1';
/** Milliseconds before each try. */
const WAITS = [0, 3000, 8000, 20_000, 45_000];

interface Registration {
  unsubscribe?: () => void;
  isRunning?: boolean;
  /** What the messaging service last said. */
  token?: string;
}

/** Stands from start-up to teardown; work begun under an older one ends by itself. */
let started: Registration | undefined;

/** Registers this device for the server's pushes to the signed-in user. Call it again when the user changes. */
export function initPushToken() {
  if (started) void acquireAndRegister(started);
  else void start();
}

/** Ends the pushes to this device. */
export async function teardownPushToken() {
  const ended = started;
  started = undefined;
  try {
    ended?.unsubscribe?.();
  } catch {
    // The subscription is forgotten all the same.
  }
  // Out of reach, it is deleted at the next start, whoever is signed in then.
  await push.deleteToken().catch(() => storage.remove(FRESH_INSTALL_KEY).catch(() => undefined));
}

async function start() {
  const mine: Registration = {};
  started = mine;
  try {
    await notifications.askPermission();
    await push.askPermission();
  } catch {
    // A token may be given without.
  }
  await forceFreshOncePerInstall();
  if (started !== mine) return;
  void acquireAndRegister(mine);
  try {
    mine.unsubscribe = push.onTokenRenewed((token) => {
      // The messaging service also announces a token that was merely asked for.
      if (token === mine.token) return;
      mine.token = token;
      void acquireAndRegister(mine);
    });
  } catch {
    // The next start-up registers a renewed token.
  }
}

/**
 * A reinstalled application may be handed a token that no longer works, and a sign-out without a network leaves one that
 * does. A deleted one is issued anew.
 */
export async function forceFreshOncePerInstall() {
  try {
    if (await storage.get(FRESH_INSTALL_KEY)) return;
    await push.deleteToken();
    await storage.set(FRESH_INSTALL_KEY, String(Date.now()));
  } catch {
    // Tried again at the next start.
  }
}

async function acquireAndRegister(mine: Registration) {
  if (mine.isRunning) return;
  mine.isRunning = true;
  const sent = await sendToken(mine);
  mine.isRunning = false;
  // A request that is out knows nothing of a token or an account that changes meanwhile.
  if (sent && mine === started && (!sent.isCurrent() || mine.token !== sent.token)) {
    void acquireAndRegister(mine);
  }
}

/** Tries until the server has answered, whatever it says. */
async function sendToken(mine: Registration) {
  for (const wait of WAITS) {
    if (wait) await new Promise((resolve) => setTimeout(resolve, wait));
    const token = await push.getToken().catch(() => '');
    if (mine !== started) return undefined;
    if (!token) continue;
    mine.token = token;
    const isCurrent = whileCurrent();
    try {
      await registerPushToken(token, { deviceInfo: `android ${device.apiLevel}` });
      return { token, isCurrent };
    } catch {
      // The server can't be reached.
    }
  }
  return undefined;
}
