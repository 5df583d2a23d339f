import type { GpsFix } from '../api/records';
import { currentFix } from './fix';
import type { Outbox } from './outbox';
import { outboxNow, whileRunning } from './running';
import { uuidv4 } from './stamps';
import { getGuardState } from './state';

const SENT_TOGETHER = 5;

/** Where the guard was during the patrol, until enough of it is together to be sent. */
let buffer: GpsFix[] = [];

export function dropBreadcrumbs() {
  buffer = [];
}

/** Notes where the guard is while a patrol is in progress: the fix given, or the phone's position. */
export async function breadcrumb(known?: GpsFix | null): Promise<void> {
  if (getGuardState().run?.state !== 'IN_PROGRESS') return;
  const current = whileRunning();
  const fix = known ?? (await currentFix(8000, false));
  if (!fix || !current()) return;
  buffer.push(fix);
  if (buffer.length >= SENT_TOGETHER) void flushBreadcrumb(outboxNow());
}

export async function flushBreadcrumb(outbox: Outbox | undefined): Promise<void> {
  if (!outbox || buffer.length === 0) return;
  const items = buffer;
  buffer = [];
  await outbox.enqueue('positions', `pos-${uuidv4()}`, { items });
}
