import { report } from '@/core/report';

import type { GuardProfile, PatrolRun, ServerRun } from '../api/records';
import { BACKEND_ABSENT_CODES, PvApiError } from '../api/transport';
import { markIncidentSentIfDone } from './delivery';
import { closeSentDrafts, queueIncident } from './incidents';
import { withNews } from './news';
import { withReceipts } from './orders';
import { guardApiFor, outboxNow, whileRunning } from './running';
import { hasEndedHere, recentRuns, takeEnd, uuidOf } from './server_run';
import { getGuardState, set } from './state';

/** Reads who the guard is and whether the account is a guard's at all. Never fails. */
export async function refreshProfile(): Promise<void> {
  const current = whileRunning();
  const asked = Date.now();
  try {
    const profile = await guardApiFor().me();
    if (current()) takeProfile(profile, asked);
  } catch (failure) {
    if (current()) takeFailure(failure);
  }
}

function takeProfile(profile: GuardProfile, asked: number) {
  const answered = Date.now();
  const serverTime = Date.parse(profile.server_time);
  const clockSkewMs = Number.isNaN(serverTime) ? 0 : serverTime - Math.round((asked + answered) / 2);
  const sos = sosAfter(profile);
  set({ status: 'guard', profile, profileAt: answered, clockSkewMs, sos, detectCode: null, detectCid: null });
  const current = whileRunning();
  const goOn = () => {
    const { active_run: active } = profile;
    if (!active || !current() || hasEndedHere(active.client_uuid)) return;
    const { run } = getGuardState();
    if (run?.client_uuid === active.client_uuid) {
      if (run.ended_elsewhere) goOnWith(run, active);
    } else if (run?.state !== 'IN_PROGRESS') adoptServerRun(active);
  };
  // How its visits are judged stands in its template, which a new phone has yet to read.
  if (getGuardState().templates.some(({ id }) => id === profile.active_run?.template.id)) goOn();
  void refreshReferenceData().then(goOn);
}

/** An SOS is closed once the server has listed its alarm, and then no longer does. */
function sosAfter({ open_sos: open }: GuardProfile) {
  const { sos, profile: before } = getGuardState();
  const wasOpen = sos?.state === 'SENT' && sos.alarm_id !== undefined && before?.open_sos?.id === sos.alarm_id;
  return wasOpen && open?.id !== sos.alarm_id ? { ...sos, state: 'CLOSED' as const } : sos;
}

function unexpected(failure: unknown) {
  report('guard profile', failure);
  return { code: 'NETWORK', cid: undefined, transient: true };
}

function takeFailure(failure: unknown) {
  const { code, cid, transient } = failure instanceof PvApiError ? failure : unexpected(failure);
  const { status } = getGuardState();
  set({ detectCid: cid ?? null }, false);
  // A hotspot's sign-in page and a server that is too busy take no patrol and no SOS button from a guard on duty.
  const isUnsure = status === 'guard' && transient;
  if (!isUnsure && (code === 'NOT_A_GUARD' || BACKEND_ABSENT_CODES.includes(code) || code.startsWith('HTTP_'))) {
    set({ status: 'not_guard', profile: null, detectCode: code });
  } else set({ detectCode: code, ...(status === 'checking' && { status: 'not_guard' }) }, false);
}

/** The control centre has opened it again. */
const goOnWith = (run: PatrolRun, server: ServerRun) =>
  set({
    run: {
      ...run,
      server,
      state: 'IN_PROGRESS',
      completed_at: null,
      ended_elsewhere: undefined,
      told_of_end: undefined,
    },
  });

/** Goes on with a patrol that the server holds as in progress, begun on another phone or before a new installation. */
function adoptServerRun(server: ServerRun) {
  const known = getGuardState().templates.find(({ id }) => id === server.template.id);
  const template = known ?? {
    ...server.template,
    site: server.site,
    mode: 'FREE',
    min_gap_s: 0,
    window_start: null,
    window_end: null,
    min_duration_s: null,
    max_duration_s: null,
  };
  const run: PatrolRun = {
    client_uuid: server.client_uuid,
    template: { ...template, checkpoints: server.plan },
    started_at: server.started_at,
    state: 'IN_PROGRESS',
    completed_at: null,
    server,
    visits: server.visits.map(({ checkpoint_id, device_ts, conformity, anomalies }, index) => ({
      client_uuid: `server-${index}`,
      checkpoint_id,
      device_ts,
      method: 'GPS',
      offline: false,
      pre: { conformity, anomalies },
      server: { conformity, anomalies, status: 'ACCEPTED' },
    })),
  };
  set({ run });
}

/** Reads the lists that the guard works with; one that cannot be read stays as it was. Never fails. */
export async function refreshReferenceData(): Promise<void> {
  const current = whileRunning();
  const asked = getGuardState();
  const api = guardApiFor();
  const [templates, categories, instructions, history, incidents] = await Promise.all([
    orNone(api.templates()),
    orNone(api.categories()),
    orNone(api.instructions()),
    orNone(api.myRuns()),
    orNone(api.myIncidents()),
  ]);
  if (!current()) return;
  const now = getGuardState();
  const lists = {
    ...(templates && { templates }),
    ...(categories && { categories }),
    ...(instructions && {
      instructions: withNews(withReceipts(instructions), asked.instructions, now.instructions, ({ id }) => id),
    }),
    ...(history && { history: recentRuns(history, asked.history) }),
    ...(incidents && { incidents: withNews(incidents, asked.incidents, now.incidents, uuidOf) }),
  };
  if (Object.keys(lists).length > 0) set(lists);
  takeEnd(history ?? []);
  const outbox = outboxNow();
  for (const report of closeSentDrafts(outbox)) {
    void queueIncident(outbox, report).then(() => markIncidentSentIfDone(report.client_uuid));
  }
}

const orNone = <T>(list: Promise<T>) =>
  list.catch((failure: unknown) => {
    if (!(failure instanceof PvApiError)) report('guard lists', failure);
    return undefined;
  });

/** Among the last few the patrol under way is listed. */
const LAST_FEW = 5;

/** Asks whether the patrol under way goes on for the server as well. Never fails. */
export async function refreshRun(): Promise<void> {
  const { run, online } = getGuardState();
  if (run?.state !== 'IN_PROGRESS' || !run.server || !online) return;
  const current = whileRunning();
  const listed = await orNone(guardApiFor().myRuns(LAST_FEW));
  if (listed && current()) takeEnd(listed);
}
