import { networkStatus } from '@/core/server/network_status';
import { appState } from '@/platform/app_state';
import { storage } from '@/platform/storage';

import { makeGuardApi } from '../api/guard_api';
import { httpTransport } from '../api/http_transport';
import { createMockTransport } from '../demonstration/mock_transport';
import { guardStatus } from '../status';
import { breadcrumb, dropBreadcrumbs } from './breadcrumbs';
import { addLostPhoto } from './camera';
import { onDelivered, onRefused, sendFor } from './delivery';
import { dropLostPhotos } from './incidents';
import { Outbox } from './outbox';
import { refreshProfile, refreshRun } from './profile';
import { queueAgain } from './queue_again';
import { outboxNow, replaceRunning, whileRunning } from './running';
import {
  getGuardState,
  INITIAL_STATE,
  loadState,
  replaceState,
  set,
  storedDrafts,
  storedOutbox,
  storedState,
} from './state';
import { syncNow } from './sync';

const DEMO_FLAG = 'pv_demo_mode';
const SYNC_EVERY = 30_000;
const BREADCRUMB_EVERY = 60_000;

let ends: (() => void)[] = [];
/** Starts wait before they go on, and the one that was asked for last is the one that remains. */
let calls = 0;
let begun = 0;
/** Whom the last of them runs for, also while what the phone has kept is still being read. */
let runsFor: string | undefined;

export const isDemoModeEnabled = () =>
  storage.get(DEMO_FLAG).then(
    (flag) => flag === '1',
    () => false,
  );

/** Runs the guard's engine for an account; completes once the server has said, or not said, who the guard is. */
export async function startGuard(baseKey: string, force = false): Promise<void> {
  const call = ++calls;
  const demo = await isDemoModeEnabled();
  if (begun > call) return;
  const accountKey = demo ? `${baseKey}:demo` : baseKey;
  if (!force && runsFor === accountKey) return;
  stopGuard();
  begun = call;
  runsFor = accountKey;

  const current = whileRunning();
  const kept = await loadState(accountKey);
  if (!current()) return;
  // Whoever was no guard the last time is known before the engine has been loaded, and sees the fleet's tabs already.
  const recalled = !demo && getGuardState().accountKey === null && guardStatus.get() === 'not_guard';
  const status = kept.status ?? (recalled ? 'not_guard' : 'checking');
  replaceState({ ...INITIAL_STATE, ...kept, status, demo, accountKey, online: networkStatus.isConnected });

  const stored = storedOutbox(accountKey);
  const outbox = new Outbox({ stored, sender: sendFor(baseKey), onDelivered, onDead: onRefused, onQueued });
  replaceRunning({ api: makeGuardApi(demo ? createMockTransport() : httpTransport), outbox });
  const runs = whileRunning();
  ends.push(outbox.subscribe(() => set({ outbox: outbox.snapshot() })));
  await outbox.load();
  if (!runs()) return;
  if (demo) {
    // Its server is a new one, which knows nothing of what the last one was told.
    await stored.change(() => []);
    set({ run: null, sos: null, history: [], incidents: [], drafts: [] });
  } else {
    await dropLostPhotos();
    if (runs()) await queueAgain(outbox);
  }
  if (!runs()) return;
  follow();
  // The phone may have said meanwhile that it has no network.
  set({ outbox: outbox.snapshot(), online: networkStatus.isConnected });
  void addLostPhoto();
  await refreshProfile();
  if (runs()) void syncNow();
}

const onQueued = (isKept: boolean) => set({ isStorageFull: !isKept }, false);

/** Delivers, and asks who the guard is if the server could not say it: there may be no SOS button for want of that. */
function goOn() {
  if (['NETWORK', 'SERVER_ERROR'].includes(getGuardState().detectCode ?? '')) void refreshProfile();
  void refreshRun();
  void syncNow();
}

/** Goes on when the network or the user comes back, and delivers every now and then. */
function follow() {
  networkStatus.start();
  let last = appState.current();
  const sync = setInterval(() => void syncNow(), SYNC_EVERY);
  const positions = setInterval(() => {
    void breadcrumb();
    void refreshRun();
  }, BREADCRUMB_EVERY);
  ends.push(
    networkStatus.subscribe((online) => {
      set({ online });
      if (online) void outboxNow()?.wake().then(goOn);
    }),
    appState.subscribe((state) => {
      if (state === 'active' && last !== 'active') goOn();
      last = state;
    }),
    () => clearInterval(sync),
    () => clearInterval(positions),
  );
}

function stopGuard() {
  for (const end of ends) end();
  ends = [];
  dropBreadcrumbs();
  replaceRunning({ api: makeGuardApi(httpTransport) });
}

/** Nobody is signed in any more. What is stored waits for the account's next start. */
export function resetGuard() {
  begun = ++calls;
  runsFor = undefined;
  stopGuard();
  replaceState(INITIAL_STATE);
}

/** Runs the engine on made-up patrols, always new ones, or on the account's own again. */
export async function setDemoMode(isOn: boolean, baseKey: string): Promise<void> {
  await storage.set(DEMO_FLAG, isOn ? '1' : '0');
  const demoKey = `${baseKey}:demo`;
  const emptied = [
    storedState(demoKey).change(() => ({})),
    storedDrafts(demoKey).change(() => []),
    storedOutbox(demoKey).change(() => []),
  ];
  if ((await Promise.all(emptied)).includes(false)) throw new Error('The demonstration could not be emptied.');
  await startGuard(baseKey, true);
}
