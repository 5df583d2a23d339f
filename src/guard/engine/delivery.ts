/** How each kind of queued action reaches the server, and what its arrival changes on the phone. */
import { report } from '@/core/report';
import { isRecord, record, text, type Row } from '@/core/server/read';
import type { Fields } from '@/core/server/http';
import { table } from '@/core/text/table';
import { keptFiles } from '@/platform/kept_files';

import {
  readIncident,
  readInstruction,
  readServerRun,
  readServerVerdict,
  records,
  type IncidentDraft,
  type PatrolVisit,
  type ServerRun,
} from '../api/records';
import { PvApiError } from '../api/transport';
import { guardKeyOfRequests } from '../shared/guard_key';
import { failed, type DeliveryResult, type OutboxItem } from './outbox';
import { guardApiFor, outboxNow, whileRunning } from './running';
import { takeServerRun, withFirst, withRecent } from './server_run';
import { deviceNow } from './stamps';
import { getGuardState, set } from './state';

/** The outbox's sender for the account of this key; requests of another one carry none of its items. */
export const sendFor = (baseKey: string) => async (batch: readonly OutboxItem[]) =>
  guardKeyOfRequests() === baseKey ? sendBatch(batch) : batch.map(() => failed('NETWORK', 'Another account'));

async function sendBatch(batch: readonly OutboxItem[]): Promise<DeliveryResult[]> {
  const [first] = batch;
  // Scans alone travel together. Of another kind the first item is sent and one result comes back,
  // so such a batch has to hold a single item.
  if (first?.kind === 'patrol_visit') return sendVisits(batch);
  const send = first && SENDERS[first.kind];
  // An empty batch ends here too and gives no results. The false says that trying again will not
  // help.
  if (!send) return batch.map(({ kind }) => failed('UNKNOWN_KIND', kind, false));
  try {
    return [{ ok: true, data: await send(first.payload) }];
  } catch (failure) {
    // Failures become results instead of being thrown, so the outbox can decide about each item.
    return [readFailure(failure)];
  }
}

const SENDERS = table<(payload: Row) => Promise<unknown>>({
  sos: (payload) => guardApiFor().sos(payload as Fields),
  positions: ({ items }) => guardApiFor().positions(items as unknown[]),
  instruction_ack: (payload) => guardApiFor().ackInstruction(payload as Fields),
  patrol_start: (payload) => guardApiFor().start(payload as Fields),
  patrol_complete: (payload) => guardApiFor().complete(payload as Fields),
  incident_create: (payload) => guardApiFor().createIncident(payload as Fields),
  // The file is described apart from the other fields, because it goes to the request as its own
  // argument. Its stored parts are read as text, since the payload comes back from storage without
  // types.
  incident_attach({ file, ...payload }) {
    const { path, name, mime } = record(file);
    return guardApiFor().attach(payload as Fields, { path: text(path), name: text(name), mime: text(mime) });
  },
});

function readFailure(failure: unknown): DeliveryResult {
  // An error of the interface says itself whether it may pass. Whatever else was thrown is
  // reported and then treated like a lost network.
  if (failure instanceof PvApiError) return failed(failure.code, failure.message, failure.transient);
  report('guard delivery', failure);
  return failed('NETWORK', String(failure));
}

async function sendVisits(batch: readonly OutboxItem[]): Promise<DeliveryResult[]> {
  // Taken before the request, so that afterwards it can tell whether the same engine still runs.
  // If not, the answer leaves the state alone, but the outbox still learns what became of its
  // items.
  const current = whileRunning();
  let answer: Row;
  try {
    answer = record(await guardApiFor().visits(batch.map(({ payload }) => payload)));
  } catch (failure) {
    // Without an answer nothing is known about any single scan, so each one gets the same failure.
    return batch.map(() => readFailure(failure));
  }
  // Results are found by id, so the server may answer in another order or leave some out. Of three
  // scans with two results, the third fails with NO_RESULT and the others are unaffected.
  const results = new Map(records(answer.results).map((result) => [text(result.client_uuid), result]));
  if (current()) applyVisitResults(results, records(answer.runs).map(readServerRun));
  return batch.map(({ id }) => {
    const result = results.get(id);
    if (!result) return failed('NO_RESULT', 'Missing result');
    if (isTaken(result)) return { ok: true, data: result };
    if (result.status === 'RUN_NOT_FOUND') return failed('RUN_NOT_FOUND', 'Run not found');
    return failed('REJECTED', 'Visit rejected', false);
  });
}

/**
 * A repeat counts as taken: it means that an earlier try arrived and its answer was lost. Treating
 * it as a failure would keep the scan on the phone.
 */
const isTaken = ({ status }: Row) => status === 'ACCEPTED' || status === 'DUPLICATE_REQUEST';

function applyVisitResults(results: ReadonlyMap<string, Row>, runs: readonly ServerRun[]) {
  const { run } = getGuardState();
  if (!run) return;
  // Scans of a patrol that is no longer shown match nothing here. A scan that was not taken stays
  // without a verdict.
  const visits = run.visits.map((visit): PatrolVisit => {
    const result = results.get(visit.client_uuid);
    if (!result || !isTaken(result)) return visit;
    return {
      ...visit,
      checkpoint_id: isRecord(result.checkpoint) ? text(result.checkpoint.id) : visit.checkpoint_id,
      server: readServerVerdict(result),
    };
  });
  // The verdicts are set before the server's runs are taken over. The other way round, this copy
  // of the earlier run would undo what they changed.
  set({ run: { ...run, visits } });
  runs.forEach(takeServerRun);
}

/**
 * What it gives is done once the phone has stored that the item is gone. A file also waits until its report is stored:
 * else it would be looked for after a restart.
 */
export function onDelivered({ kind, id, payload }: OutboxItem, data: unknown): (() => void) | void {
  const { sos, history, instructions, incidents } = getGuardState();
  switch (kind) {
    case 'sos':
      // The guard may have raised another SOS since, and the answer to the old one must not mark
      // that as sent.
      if (sos?.client_uuid === id) {
        set({ sos: { ...sos, state: 'SENT', sent_at: deviceNow(), alarm_id: text(record(data).alarm_id) } });
      }
      return;
    case 'patrol_start':
    case 'patrol_complete': {
      if (!isRecord(data)) return;
      const server = readServerRun(data);
      takeServerRun(server);
      // Only a patrol that the server calls ended enters the history; an answer that still says
      // IN_PROGRESS leaves the list as it was.
      if (kind === 'patrol_complete' && server.state !== 'IN_PROGRESS') set({ history: withRecent(server, history) });
      return;
    }
    case 'instruction_ack': {
      if (!isRecord(data)) return;
      const read = readInstruction(data);
      set({ instructions: instructions.map((one) => (one.id === read.id ? read : one)) });
      return;
    }
    case 'incident_create':
      // The server's id is noted before the draft may become SENT. An answer without an id gives
      // an empty text, which is stored as undefined.
      changeDraft(id, (draft) => ({ ...draft, server_id: text(record(data).id) || undefined }));
      if (isRecord(data)) set({ incidents: withFirst(readIncident(data), incidents) });
      markIncidentSentIfDone(id);
      return;
    case 'incident_attach': {
      const incident = text(payload.incident);
      const kept = changeDraft(incident, (draft) => ({
        ...draft,
        attachments: draft.attachments.map((one) => (one.client_uuid === id ? { ...one, sent: true } : one)),
      }));
      markIncidentSentIfDone(incident);
      const path = text(record(payload.file).path);
      return async () => {
        // If the change to the draft could not be stored, the file stays. A removal that fails is
        // ignored, as the photo has already arrived.
        if (await kept) await keptFiles.remove(path).catch(() => undefined);
      };
    }
  }
}

export function onRefused({ kind, payload }: OutboxItem) {
  // The refused photo may have been the last thing its report was waiting for.
  if (kind === 'incident_attach') markIncidentSentIfDone(text(payload.incident));
}

/**
 * It passes on what set returns, so that a caller can wait until the change is stored.
 */
const changeDraft = (uuid: string, next: (draft: IncidentDraft) => IncidentDraft) =>
  set({ drafts: getGuardState().drafts.map((draft) => (draft.client_uuid === uuid ? next(draft) : draft)) });

/** Refused photos do not hold their incident back; one that was refused itself has not been sent. */
export function markIncidentSentIfDone(uuid: string) {
  // The report's own item counts in whatever state, a photo only while it is PENDING. With the
  // report gone and one photo DEAD the draft becomes SENT; with the report DEAD it stays QUEUED. A
  // delivered item must have left the snapshot before this is asked.
  const waits = outboxNow()
    ?.snapshot()
    .some(
      ({ state, kind, id, payload }) =>
        id === uuid || (state === 'PENDING' && kind === 'incident_attach' && payload.incident === uuid),
    );
  if (!waits) changeDraft(uuid, (draft) => (draft.state === 'QUEUED' ? { ...draft, state: 'SENT' } : draft));
}
