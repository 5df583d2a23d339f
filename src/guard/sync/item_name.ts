/*
 * Finds a readable name for an outbox item by looking up its payload's identifiers in the guard's
 * runs, drafts and instructions. The name is undefined when the thing is no longer there or the
 * kind is not handled, so callers must do without it.
 */
import { text } from '@/core/server/read';

import { matchCheckpoint, type CheckpointScan } from '../checkpoints/judgement';
import type { OutboxItem } from '../engine/outbox';
import type { GuardState } from '../engine/state';

type Work = Pick<GuardState, 'run' | 'history' | 'drafts' | 'instructions'>;

/** What an item is about, so that one can be told from the next: a checkpoint, a patrol, a report, an order. */
export function itemName({ kind, id, payload }: OutboxItem, work: Work): string | undefined {
  // A photo names its report in the payload; otherwise the item's own id is used.
  const report = payload.incident ?? id;
  switch (kind) {
    case 'incident_create':
      return text(payload.title);
    case 'incident_attach':
      return work.drafts.find(({ client_uuid }) => client_uuid === report)?.title;
    case 'instruction_ack':
      return work.instructions.find((order) => order.id === payload.id)?.title;
    case 'patrol_start':
      return patrolOf(id, work)?.name;
    case 'patrol_complete':
      return patrolOf(payload.run, work)?.name;
    case 'patrol_visit': {
      const patrol = patrolOf(payload.run, work);
      const scan = payload as unknown as CheckpointScan;
      // A scan that matches no checkpoint still gets the patrol's name.
      return patrol && (matchCheckpoint(patrol.checkpoints, scan).checkpoint?.name ?? patrol.name);
    }
  }
}

function patrolOf(uuid: unknown, { run, history }: Work) {
  if (run?.client_uuid === uuid) return run?.template;
  const past = history.find(({ client_uuid }) => client_uuid === uuid);
  // A past run's checkpoints come from its `plan`, not from its template.
  return past && { name: past.template.name, checkpoints: past.plan };
}
