/*
 * Checks how stage, photo count and refusal follow from the drafts, the server's list and the
 * outbox. The builders fill in only the fields that the tested functions read.
 */
import type { IncidentDraft, ServerIncident } from '../api/records';
import type { OutboxItem } from '../engine/outbox';
import { isRefused, photoCount, reportsByStage } from './stages';

const draft = (client_uuid: string, state: IncidentDraft['state'], photos: boolean[] = []) =>
  ({ client_uuid, state, attachments: photos.map((sent) => ({ sent })) }) as IncidentDraft;
const listed = (client_uuid: string, attachments = 0) => ({ client_uuid, attachments }) as ServerIncident;

test('a report that the server lists is not shown as sent as well, but as waiting while its photos are', () => {
  const drafts = [draft('a', 'DRAFT'), draft('b', 'QUEUED', [true, false]), draft('c', 'SENT'), draft('d', 'SENT')];
  const stages = reportsByStage(drafts, [listed('b'), listed('c')]);
  const ids = Object.entries(stages).map(([stage, reports]) => [stage, reports.map((one) => one.client_uuid).join()]);
  expect(Object.fromEntries(ids)).toEqual({ begun: 'a', queued: 'b', sent: 'd' });
  // For 'b' the list says 0 but one photo has been sent, so 1; for 'c' the list's 2 wins; 'x' has
  // no draft here and keeps its 1.
  expect([listed('b'), listed('c', 2), listed('x', 1)].map((one) => photoCount(one, drafts))).toEqual([1, 2, 1]);
});

test('a report is refused once nothing of it is tried again', () => {
  const item = (id: string, state: OutboxItem['state'], incident?: string) =>
    ({ id, state, payload: { incident } }) as unknown as OutboxItem;
  // 'b' has a dead photo and a pending one, so it is not refused yet. 'd' has no item at all,
  // which is no refusal either.
  const outbox = [item('a', 'DEAD'), item('p1', 'DEAD', 'b'), item('p2', 'PENDING', 'b'), item('p3', 'DEAD', 'c')];
  expect(['a', 'b', 'c', 'd'].filter((id) => isRefused(draft(id, 'QUEUED'), outbox))).toEqual(['a', 'c']);
});
