import type { SosRecord } from '../api/records';
import { currentFix, spotOf } from './fix';
import type { Outbox } from './outbox';
import { refreshProfile } from './profile';
import { outboxNow } from './running';
import { deviceNow, uuidv4 } from './stamps';
import { getGuardState, set } from './state';
import { syncNow } from './sync';

export const queueSos = (outbox: Outbox, { client_uuid, device_ts }: SosRecord, spot: ReturnType<typeof spotOf> = {}) =>
  outbox.enqueue('sos', client_uuid, { client_uuid, device_ts, ...spot });

/** The SOS that still waits for its position, which takes a few seconds. */
let locating: SosRecord | undefined;

/** Calls for help. While one is still on its way, that one is sent again at once and no second one is raised. */
export async function raiseSos(): Promise<SosRecord | null> {
  const { sos: last } = getGuardState();
  const outbox = outboxNow();
  if (last && last === locating) return last;
  if (last?.state === 'QUEUED') {
    if (outbox) await queueSos(outbox, last);
    await outbox?.retry(last.client_uuid);
  } else {
    const sos: SosRecord = { client_uuid: uuidv4(), device_ts: deviceNow(), state: 'QUEUED' };
    locating = sos;
    set({ sos });
    const spot = spotOf(await currentFix(4000));
    if (locating === sos) locating = undefined;
    if (outbox) await queueSos(outbox, sos, spot);
  }
  await outbox?.flushUrgent();
  void syncNow();
  void refreshProfile();
  return getGuardState().sos;
}
