import { fields, number, numberOrNull } from '@/core/server/read';
import { createStore, useStore } from '@/core/state/store';
import { storedByKey } from '@/core/state/stored_record';

import {
  eachOf,
  orNull,
  readCategory,
  readDraft,
  readIncident,
  readInstruction,
  readProfile,
  readRun,
  readServerRun,
  readSos,
  readTemplate,
  records,
  type GuardInstruction,
  type GuardProfile,
  type IncidentCategory,
  type IncidentDraft,
  type PatrolRun,
  type PatrolTemplate,
  type ServerIncident,
  type ServerRun,
  type SosRecord,
} from '../api/records';
import { guardStatus, type GuardStatus } from '../status';
import { readOutbox, type OutboxItem } from './outbox';

/** What the phone keeps for each account, so that the guard's work goes on after a restart without a network. */
interface KeptState {
  status: GuardStatus;
  profile: GuardProfile | null;
  /** When it was received, in milliseconds. */
  profileAt: number | null;
  /** The patrols that may be started. */
  templates: readonly PatrolTemplate[];
  categories: readonly IncidentCategory[];
  /** Post orders. */
  instructions: readonly GuardInstruction[];
  /** The patrol in progress, or one that has ended and is still on screen. */
  run: PatrolRun | null;
  /** Recent patrols, as the incidents the newest first. */
  history: readonly ServerRun[];
  incidents: readonly ServerIncident[];
  /** Incidents written on this phone, the last saved first. */
  drafts: readonly IncidentDraft[];
  sos: SosRecord | null;
  /** The server's clock minus the phone's. It is shown, and changes no recorded time. */
  clockSkewMs: number;
}

export interface GuardState extends KeptState {
  /** The patrols are made up. */
  demo: boolean;
  /** Whose state it is; with ":demo" behind it for the made-up one. */
  accountKey: string | null;
  outbox: readonly OutboxItem[];
  /** The phone could not store what was queued last. */
  isStorageFull: boolean;
  online: boolean;
  lastSyncAt: number | null;
  syncing: boolean;
  /** Why the account's profile could not be read the last time, and the support's number for that. */
  detectCode: string | null;
  detectCid: string | null;
}

const NOTHING_KEPT: KeptState = {
  status: 'idle',
  profile: null,
  profileAt: null,
  clockSkewMs: 0,
  templates: [],
  categories: [],
  instructions: [],
  run: null,
  history: [],
  incidents: [],
  drafts: [],
  sos: null,
};

export const INITIAL_STATE: GuardState = {
  ...NOTHING_KEPT,
  demo: false,
  accountKey: null,
  outbox: [],
  isStorageFull: false,
  online: true,
  lastSyncAt: null,
  syncing: false,
  detectCode: null,
  detectCid: null,
};

/** What the account's status was when it was last told; the other two say only that it is not known. */
const readStatus = (value: unknown) => (value === 'guard' || value === 'not_guard' ? value : undefined);

const readKept = fields({
  status: readStatus,
  profile: orNull(readProfile),
  profileAt: numberOrNull,
  templates: eachOf(readTemplate),
  categories: eachOf(readCategory),
  instructions: eachOf(readInstruction),
  run: orNull(readRun),
  history: eachOf(readServerRun),
  incidents: eachOf(readIncident),
  drafts: eachOf(readDraft),
  sos: orNull(readSos),
  clockSkewMs: number,
});

const stateAt = storedByKey<Partial<KeptState>>({ read: readKept, missing: {}, keepsUnreadable: true });
/** By themselves: a report is stored at each letter, and the rest would be too much for that. */
const draftsAt = storedByKey<readonly IncidentDraft[] | null>({
  read: (stored) => (Array.isArray(stored) ? records(stored).map(readDraft) : undefined),
  missing: null,
  keepsUnreadable: true,
});
const outboxAt = storedByKey<readonly OutboxItem[]>({ read: readOutbox, missing: [], keepsUnreadable: true });
export const storedState = (accountKey: string) => stateAt(`pv_state_${accountKey}`);
export const storedDrafts = (accountKey: string) => draftsAt(`pv_drafts_${accountKey}`);
export const storedOutbox = (accountKey: string) => outboxAt(`pv_outbox_${accountKey}`);

/** In milliseconds. A patrol under way and unsent reports are worth a moment's wait. */
const READS_AGAIN_AFTER = [100, 300, 600];

export async function loadState(accountKey: string): Promise<Partial<KeptState>> {
  const stored = [storedState(accountKey), storedDrafts(accountKey)] as const;
  const load = () => Promise.all([stored[0].load(), stored[1].load()]);
  let [kept, drafts] = await load();
  for (const wait of READS_AGAIN_AFTER) {
    if (stored.every((one) => one.isRead())) break;
    await new Promise((done) => setTimeout(done, wait));
    [kept, drafts] = await load();
  }
  return drafts ? { ...kept, drafts } : kept;
}

const state = createStore(INITIAL_STATE);

export const getGuardState = state.get;
export const useGuard = () => useStore(state);

/** Replaces the whole state, and stores nothing. */
export function replaceState(next: GuardState) {
  state.set(next);
  guardStatus.set(next.status);
}

/** Changes the state at once, and what of it the phone keeps a moment later. Gives whether that could be stored. */
export function set(patch: Partial<GuardState>, persist = true): Promise<boolean> {
  replaceState({ ...state.get(), ...patch });
  const { accountKey } = state.get();
  if (!persist || !accountKey) return Promise.resolve(false);
  const { drafts, ...others } = patch;
  const kept = Object.fromEntries(Object.entries(others).filter(([name]) => name in NOTHING_KEPT));
  const stores = [
    !drafts || storedDrafts(accountKey).change(() => drafts),
    Object.keys(kept).length === 0 || storedState(accountKey).change((before) => ({ ...before, ...kept })),
  ];
  return Promise.all(stores).then((stored) => !stored.includes(false));
}
