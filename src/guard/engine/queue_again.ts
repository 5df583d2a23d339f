import { markIncidentSentIfDone } from './delivery';
import { queueIncident } from './incidents';
import type { Outbox } from './outbox';
import { queuePatrolEnd, queuePatrolStart, takeBackVisit } from './patrol';
import { queueSos } from './sos';
import { getGuardState } from './state';

/**
 * Queues what the phone says is on its way but the outbox lacks: the application was closed between the one and the
 * other. The server knows repeats. A scan is queued first, and shown again.
 */
export async function queueAgain(outbox: Outbox): Promise<void> {
  for (const { kind, payload } of outbox.snapshot()) if (kind === 'patrol_visit') takeBackVisit(payload);
  const { sos, run, drafts } = getGuardState();
  if (sos?.state === 'QUEUED') await queueSos(outbox, sos);
  if (run) {
    await queuePatrolStart(outbox, run);
    const isOpenThere = (run.server?.state ?? 'IN_PROGRESS') === 'IN_PROGRESS';
    if (run.state !== 'IN_PROGRESS' && isOpenThere) await queuePatrolEnd(outbox, run);
  }
  for (const draft of drafts) {
    if (draft.state !== 'QUEUED') continue;
    await queueIncident(outbox, draft);
    markIncidentSentIfDone(draft.client_uuid);
  }
}
