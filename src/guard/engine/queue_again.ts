import { markIncidentSentIfDone } from './delivery';
import { closeSentDrafts, queueIncident } from './incidents';
import type { Outbox } from './outbox';
import { queuePatrolEnd, queuePatrolStart, takeBackPatrol, takeBackVisit } from './patrol';
import { queueSos } from './sos';
import { getGuardState } from './state';

/**
 * Queues what the phone says is on its way but the outbox lacks: the application was closed between the one and the
 * other. The server knows repeats. A patrol's start and a scan are queued too, and shown again.
 */
export async function queueAgain(outbox: Outbox): Promise<void> {
  for (const { kind, payload } of outbox.snapshot()) {
    if (kind === 'patrol_start') takeBackPatrol(payload);
    if (kind === 'patrol_visit') takeBackVisit(payload);
  }
  closeSentDrafts(outbox);
  const { sos, run, drafts } = getGuardState();
  const isOpenThere = (run?.server?.state ?? 'IN_PROGRESS') === 'IN_PROGRESS';
  const reports = drafts.filter(({ state }) => state === 'QUEUED');
  // All in one go: what arrives while the phone stores one of them must not be queued once more.
  await Promise.all([
    sos?.state === 'QUEUED' && queueSos(outbox, sos),
    run && queuePatrolStart(outbox, run),
    run && run.state !== 'IN_PROGRESS' && isOpenThere && queuePatrolEnd(outbox, run),
    ...reports.map((draft) => queueIncident(outbox, draft)),
  ]);
  for (const { client_uuid } of reports) markIncidentSentIfDone(client_uuid);
}
