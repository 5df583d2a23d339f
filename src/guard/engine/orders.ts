import type { GuardInstruction } from '../api/records';
import type { OutboxItem } from './outbox';
import { outboxNow } from './running';
import { uuidv4 } from './stamps';
import { getGuardState, set } from './state';
import { syncAtOnce, syncNow } from './sync';

/** The guard has read a post order. */
export async function acknowledgeInstruction({ id, version }: GuardInstruction): Promise<void> {
  const { instructions } = getGuardState();
  set({ instructions: instructions.map((one) => (one.id === id ? { ...one, acknowledged: true } : one)) });
  const client_uuid = uuidv4();
  await outboxNow()?.enqueue('instruction_ack', client_uuid, { id, version, client_uuid });
  void syncNow();
}

/** The server's list does not know yet what the guard has read without a network. */
export function withReceipts(orders: readonly GuardInstruction[]): readonly GuardInstruction[] {
  const waiting = outboxNow()
    ?.snapshot()
    .filter(({ kind, state }) => kind === 'instruction_ack' && state === 'PENDING');
  const isConfirmed = ({ id, version }: GuardInstruction) =>
    waiting?.some(({ payload }) => payload.id === id && payload.version === version);
  return orders.map((order) => (isConfirmed(order) ? { ...order, acknowledged: true } : order));
}

/** Sends a refused item once more, and with it what was refused of the same report or patrol for want of it. */
export async function retryOutboxItem(id: string): Promise<void> {
  const outbox = outboxNow();
  const items = outbox?.snapshot() ?? [];
  const whole = wholeOf(items.find((item) => item.id === id));
  const refused = items.filter((item) => item.state === 'DEAD' && wholeOf(item) === whole);
  await outbox?.retry(...refused.map((item) => item.id));
  await syncAtOnce();
}

/** The report or the patrol that an item is a part of, or the item itself. */
const wholeOf = (item?: OutboxItem) =>
  item?.kind === 'incident_create' ? item.id : (item?.payload.incident ?? item?.payload.run ?? item?.id);
