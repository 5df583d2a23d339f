import { networkStatus } from '@/core/server/network_status';
import { text, type Row } from '@/core/server/read';

import type { PatrolRun, PatrolTemplate, PatrolVisit, ScanMethod, ServerRun } from '../api/records';
import { preEvaluate, visitedOk, type CheckpointScan } from '../checkpoints/judgement';
import { breadcrumb, flushBreadcrumb } from './breadcrumbs';
import { currentFix, placeOf, spotOf } from './fix';
import type { Outbox } from './outbox';
import { outboxNow, whileRunning } from './running';
import { completeId, hasEndedHere, withRecent } from './server_run';
import { deviceNow, uuidv4 } from './stamps';
import { getGuardState, set } from './state';
import { syncNow } from './sync';

/** Nothing when the server has it, or is about to. */
export async function queuePatrolStart(
  outbox: Outbox | undefined,
  run: PatrolRun,
  place: ReturnType<typeof placeOf> = {},
) {
  if (run.server) return;
  const { client_uuid, template, started_at: device_ts } = run;
  await outbox?.enqueue('patrol_start', client_uuid, { client_uuid, template_id: template.id, device_ts, ...place });
}

export async function queuePatrolEnd(outbox: Outbox | undefined, ended: PatrolRun) {
  const { client_uuid: run, completed_at: device_ts, state: outcome, reason } = ended;
  await outbox?.enqueue('patrol_complete', completeId(run), { run, device_ts, outcome, reason });
}

const newRun = (client_uuid: string, template: PatrolTemplate, started_at: string): PatrolRun => ({
  client_uuid,
  template,
  started_at,
  state: 'IN_PROGRESS',
  completed_at: null,
  visits: [],
  server: null,
});

/** Begins a patrol, or gives the one in progress. */
export async function startPatrol(template: PatrolTemplate): Promise<PatrolRun> {
  const { run: last } = getGuardState();
  if (last?.state === 'IN_PROGRESS') return last;
  const run = newRun(uuidv4(), template, deviceNow());
  const outbox = outboxNow();
  // Stored before it can be sent, so that a restart finds it as the server does.
  const [fix] = await Promise.all([currentFix(5000), set({ run })]);
  await queuePatrolStart(outbox, run, placeOf(fix));
  void breadcrumb(fix);
  void syncNow();
  return run;
}

type ToldVisit = CheckpointScan & Pick<PatrolVisit, 'client_uuid' | 'offline' | 'answer'>;

function judged({ template, visits }: PatrolRun, told: ToldVisit) {
  const { checkpoint, ...pre } = preEvaluate(template, visits, told);
  const { client_uuid, method, device_ts, offline, answer } = told;
  const visit: PatrolVisit = {
    client_uuid,
    checkpoint_id: checkpoint?.id ?? null,
    method,
    device_ts,
    pre,
    answer,
    offline,
  };
  return { visit, checkpoint };
}

/** Shows a patrol whose start was queued, but that the phone could not store before the application was closed. */
export function takeBackPatrol({ client_uuid, template_id, device_ts }: Row) {
  const { run, templates } = getGuardState();
  const uuid = text(client_uuid);
  const template = templates.find(({ id }) => id === template_id);
  if (!template || run?.state === 'IN_PROGRESS' || hasEndedHere(uuid)) return;
  set({ run: newRun(uuid, template, text(device_ts)) });
}

/** Shows a scan that was queued just before the application was closed, and that its patrol lacks. */
export function takeBackVisit(payload: Row) {
  const { run } = getGuardState();
  const told = payload as unknown as ToldVisit;
  if (!run || payload.run !== run.client_uuid) return;
  if (run.visits.some(({ client_uuid }) => client_uuid === told.client_uuid)) return;
  set({ run: { ...run, visits: [...run.visits, judged(run, told).visit] } });
}

interface RecordedVisit {
  visit: PatrolVisit;
  /** Null for a code that is none of this patrol's. */
  checkpointName: string | null;
}

/** What was being scanned when the patrol was ended elsewhere is for the server to judge: it is never dropped here. */
const takesScans = (run: PatrolRun | null) => run?.state === 'IN_PROGRESS' || Boolean(run?.ended_elsewhere);

/** Records a scan, also one that fits no checkpoint; null when the patrol has ended meanwhile. */
export async function recordVisit(
  method: ScanMethod,
  code: string,
  answer?: string,
  /** Only where a scan is made up: it is where the phone is. */
  madeUpSpot?: ReturnType<typeof spotOf>,
): Promise<RecordedVisit | null> {
  const started = getGuardState().run;
  if (!started || !takesScans(started)) return null;
  const current = whileRunning();
  const outbox = outboxNow();
  const spot = madeUpSpot ?? spotOf(await currentFix(5000));
  // A guard who has signed out meanwhile finds the scan at his next start, which also sends it.
  const run = current() ? getGuardState().run : started;
  if (run?.client_uuid !== started.client_uuid || !takesScans(run)) return null;

  const offline = !networkStatus.isConnected;
  const told = { client_uuid: uuidv4(), run: started.client_uuid, method, code, device_ts: deviceNow(), ...spot };
  const { visit, checkpoint } = judged(run, { ...told, offline, answer });
  // Stored only once it is queued: its code stands in the queue alone, and what the phone shows must be on its way.
  if (current()) set({ run: { ...run, visits: [...run.visits, visit] } }, false);
  // A start that still waits for its position must not be overtaken: the server would know no such patrol.
  await queuePatrolStart(outbox, run);
  await outbox?.enqueue('patrol_visit', visit.client_uuid, { ...told, offline, answer });
  set({ run: getGuardState().run });
  void syncNow();
  return { visit, checkpointName: checkpoint?.name ?? null };
}

export async function finishPatrol(state: 'COMPLETED' | 'ABANDONED', reason?: string): Promise<void> {
  const { run, history } = getGuardState();
  if (run?.state !== 'IN_PROGRESS') return;
  const ended: PatrolRun = { ...run, state, completed_at: deviceNow(), reason };
  const outbox = outboxNow();
  // Listed at once: the server may hear of it much later, and the guard may leave it without closing it.
  await set({ run: ended, history: withRecent(summaryOf(ended), history) });
  await queuePatrolStart(outbox, run);
  await flushBreadcrumb(outbox);
  await queuePatrolEnd(outbox, ended);
  void syncNow();
}

/** Takes a patrol that has ended off the screen. */
export function dismissFinishedRun() {
  const { run, history } = getGuardState();
  if (!run || run.state === 'IN_PROGRESS') return;
  const isKnown = run.server && run.server.state !== 'IN_PROGRESS';
  const entry = isKnown && run.server ? run.server : summaryOf(run);
  set({ run: null, history: withRecent(entry, history) });
}

/** Until the server's own record has come. */
function summaryOf({ client_uuid, template, state, started_at, completed_at, visits }: PatrolRun): ServerRun {
  const { id, name, version, site, checkpoints } = template;
  return {
    id: client_uuid,
    client_uuid,
    template: { id, name, version },
    site,
    state,
    started_at,
    completed_at,
    expected: checkpoints.length,
    visited_ok: visitedOk(checkpoints, visits),
    score: null,
    anomalies: [],
    plan: checkpoints,
    visits: [],
  };
}
