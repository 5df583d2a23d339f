import { keptFiles } from '@/platform/kept_files';

import type { IncidentAttachment, IncidentDraft } from '../api/records';
import { metresAway } from '../checkpoints/judgement';
import { currentFix, placeOf } from './fix';
import type { Outbox } from './outbox';
import { outboxNow, whileRunning } from './running';
import { uuidOf, withFirst } from './server_run';
import { deviceNow, uuidv4 } from './stamps';
import { getGuardState, set, type GuardState } from './state';
import { syncNow } from './sync';

const FOLDER = 'patrova';

function patrolUnderWay({ run } = getGuardState()) {
  return run?.state === 'IN_PROGRESS' ? run : undefined;
}

/** A new report, which is kept from its first change on. */
export function newIncidentDraft(): IncidentDraft {
  const patrol = patrolUnderWay();
  return {
    client_uuid: uuidv4(),
    category: '',
    severity: 'MEDIUM',
    title: '',
    description: '',
    occurred_at: deviceNow(),
    attachments: [],
    state: 'DRAFT',
    site_id: patrol?.template.site.id,
    run: patrol?.client_uuid,
  };
}

type Spot = Pick<IncidentDraft, 'lat' | 'lng'>;

/** Where the guard is: at the site of his patrol, else at the one around this spot, else at his first. */
function siteAt(spot: Spot, guard: GuardState): string | undefined {
  const sites = guard.profile?.sites ?? [];
  const around = sites.find((site) => (metresAway(site, spot) ?? Infinity) <= site.radius_m);
  return patrolUnderWay(guard)?.template.site.id || (around ?? sites[0])?.id;
}

/** Completes once it is stored. Changes that come after the report was sent are dropped. */
export async function saveDraft(draft: IncidentDraft): Promise<void> {
  const { drafts } = getGuardState();
  const held = drafts.find(({ client_uuid }) => client_uuid === draft.client_uuid);
  if (draft.state === 'DRAFT' && held && held.state !== 'DRAFT') return;
  await set({ drafts: withFirst(draft, drafts) });
}

export async function deleteDraft(uuid: string) {
  const { drafts } = getGuardState();
  const draft = drafts.find(({ client_uuid }) => client_uuid === uuid);
  if (draft?.state !== 'DRAFT') return;
  await set({ drafts: drafts.filter((other) => other !== draft) });
  draft.attachments.forEach(dropAttachment);
}

/** Deletes the copy of a file that is no longer wanted. */
export const dropAttachment = ({ path }: IncidentAttachment) => void keptFiles.remove(path).catch(() => undefined);

const KINDS = { video: 'VIDEO', audio: 'AUDIO', image: 'PHOTO' } as const;

/** Copies a file to where it waits to be sent; fails when that is not possible. Where it was taken is added later. */
export async function importAttachment(uri: string, mime: string, fileName: string): Promise<IncidentAttachment> {
  const client_uuid = uuidv4();
  const ending = fileName.split('.').at(-1)?.toLowerCase() || 'jpg';
  const name = `${client_uuid}.${ending.replace(/[^a-z0-9]/g, '_')}`;
  const path = await keptFiles.keep(uri, FOLDER, name);
  const kind = KINDS[mime.split('/')[0] as keyof typeof KINDS] ?? 'DOC';
  return { client_uuid, path, name, mime, device_ts: deviceNow(), kind, sent: false };
}

/** Queues the report and its files, but for what has arrived or waits already. */
export async function queueIncident(outbox: Outbox | undefined, draft: IncidentDraft): Promise<void> {
  const { client_uuid, category, severity, title, description, occurred_at, site_id, lat, lng, run } = draft;
  const told = { client_uuid, category, severity, title, description, occurred_at, site_id, lat, lng, run };
  const waiting = draft.attachments.filter(({ sent }) => !sent);
  await Promise.all([
    !draft.server_id && outbox?.enqueue('incident_create', client_uuid, told),
    ...waiting.map(({ path, name, mime, ...file }) =>
      outbox?.enqueue('incident_attach', file.client_uuid, {
        incident: client_uuid,
        client_uuid: file.client_uuid,
        kind: file.kind,
        device_ts: file.device_ts,
        lat: file.lat,
        lng: file.lng,
        file: { path, name, mime },
      }),
    ),
  ]);
}

/** After a start: photos without a file were taken out of their drafts when the phone had no room to store that. */
export async function dropLostPhotos(): Promise<void> {
  const current = whileRunning();
  const photos = getGuardState().drafts.flatMap(({ state, attachments }) => (state === 'DRAFT' ? attachments : []));
  const addresses = await Promise.all(photos.map(({ path }) => keptFiles.addressOf(path).catch(() => 'unknown')));
  const lost = new Set(photos.filter((_, at) => addresses[at] === undefined).map(uuidOf));
  if (lost.size === 0 || !current()) return;
  const without = (draft: IncidentDraft) => ({
    ...draft,
    attachments: draft.attachments.filter(({ client_uuid }) => !lost.has(client_uuid)),
  });
  void set({ drafts: getGuardState().drafts.map(without) });
}

/**
 * What was sent when the phone had no room to store that is a draft no more: it would be changed and sent again, and the
 * server keeps what it was told first. Gives those reports, whose photos may still have to be queued.
 */
export function closeSentDrafts(outbox: Outbox | undefined): readonly IncidentDraft[] {
  const { drafts, incidents } = getGuardState();
  const arrived = new Set(incidents.map(uuidOf));
  const closed = drafts
    .filter(({ state, client_uuid: id }) => state === 'DRAFT' && (outbox?.has(id) || arrived.has(id)))
    .map((draft): IncidentDraft => ({ ...draft, state: 'QUEUED' }));
  for (const draft of closed) void saveDraft(draft);
  return closed;
}

export async function submitIncident(draft: IncidentDraft): Promise<void> {
  const current = whileRunning();
  const outbox = outboxNow();
  const guard = getGuardState();
  const spot: Spot = draft.lat === undefined ? placeOf(await currentFix(4000)) : draft;
  const queued: IncidentDraft = { ...draft, ...spot, site_id: draft.site_id || siteAt(spot, guard), state: 'QUEUED' };
  // Stored before it can be sent: what the server has must not be a draft again after a restart. If its guard has signed
  // out meanwhile, his next start closes the draft.
  if (current()) await saveDraft(queued);
  await queueIncident(outbox, queued);
  void syncNow();
}
