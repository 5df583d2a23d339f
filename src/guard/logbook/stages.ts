import type { IncidentCategory, IncidentDraft, ServerIncident } from '../api/records';
import type { OutboxItem } from '../engine/outbox';

/** The reports of this phone by how far they have come; what the server lists already is not "sent" as well. */
export function reportsByStage(drafts: readonly IncidentDraft[], incidents: readonly ServerIncident[]) {
  const listed = new Set(incidents.map(({ client_uuid }) => client_uuid));
  return {
    begun: drafts.filter(({ state }) => state === 'DRAFT'),
    queued: drafts.filter(({ state }) => state === 'QUEUED'),
    sent: drafts.filter(({ state, client_uuid }) => state === 'SENT' && !listed.has(client_uuid)),
  };
}

export const categoryLabel = (category: string, categories: readonly IncidentCategory[]) =>
  categories.find(({ code }) => code === category)?.label || category;

/** The list was read before the photos arrived that this phone has delivered since. */
export const photoCount = ({ client_uuid, attachments }: ServerIncident, drafts: readonly IncidentDraft[]) =>
  Math.max(
    attachments,
    drafts.find((draft) => draft.client_uuid === client_uuid)?.attachments.filter(({ sent }) => sent).length ?? 0,
  );

/** Nothing more of it will be sent by itself. */
export function isRefused({ client_uuid }: IncidentDraft, outbox: readonly OutboxItem[]) {
  const own = outbox.filter(({ id, payload }) => id === client_uuid || payload.incident === client_uuid);
  return own.length > 0 && own.every(({ state }) => state === 'DEAD');
}
