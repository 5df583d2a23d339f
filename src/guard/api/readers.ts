/** Readers of the guard's records, for the server's replies and for what the phone has kept. */
import { flag, isRecord, list, number, record, text, type Row } from '@/core/server/read';

import {
  SEVERITIES,
  type Checkpoint,
  type GuardInstruction,
  type GuardProfile,
  type IncidentAttachment,
  type IncidentCategory,
  type IncidentDraft,
  type PatrolRun,
  type PatrolTemplate,
  type PatrolVisit,
  type Place,
  type RunState,
  type ScanMethod,
  type ServerIncident,
  type ServerRun,
  type SosRecord,
  type Verdict,
} from './records';

export const records = (value: unknown) => list(value).filter(isRecord);
const texts = (value: unknown) => list(value).map((one) => text(one));
/** A text that may be missing. */
const optional = (value: unknown) => text(value) || undefined;
const orNull = (value: unknown) => text(value) || null;

function oneOf<T extends string>(known: readonly T[], value: unknown, otherwise: T): T {
  return known.find((one) => one === value) ?? otherwise;
}

const METHODS: readonly ScanMethod[] = ['NFC', 'QR', 'GPS'];
const RUN_STATES: readonly RunState[] = ['IN_PROGRESS', 'COMPLETED', 'ABANDONED'];
const readSeverity = (value: unknown) => oneOf(SEVERITIES, value, 'MEDIUM');

function readPlace(value: unknown): Place {
  const row = record(value);
  return { id: text(row.id), name: text(row.name) };
}

const placeOrNull = (value: unknown) => (isRecord(value) ? readPlace(value) : null);

export function readProfile(value: unknown): GuardProfile {
  const row = record(value);
  const person = record(row.person);
  const tenant = record(row.tenant);
  const sos = record(row.open_sos);
  return {
    person: { id: text(person.id), name: text(person.name), badge: text(person.badge), role: text(person.role) },
    tenant: { name: text(tenant.name), timezone: text(tenant.timezone), control_phone: text(tenant.control_phone) },
    phone_device_id: text(row.phone_device_id),
    sites: records(row.sites).map((site) => ({
      ...readPlace(site),
      lat: number(site.lat, null),
      lng: number(site.lng, null),
      radius_m: number(site.radius_m),
    })),
    open_sos: isRecord(row.open_sos)
      ? { id: text(sos.id), state: text(sos.state), raised_at: text(sos.raised_at) }
      : null,
    active_run: isRecord(row.active_run) ? readServerRun(row.active_run) : null,
    pending_instructions: number(row.pending_instructions),
    server_time: text(row.server_time),
  };
}

function readCheckpoint(row: Row): Checkpoint {
  return {
    ...readPlace(row),
    kind: oneOf(METHODS, row.kind, 'QR'),
    position: number(row.position),
    lat: number(row.lat, null),
    lng: number(row.lng, null),
    radius_m: number(row.radius_m),
    task: orNull(row.task),
    code_hash: text(row.code_hash),
  };
}

export function readTemplate(value: unknown): PatrolTemplate {
  const row = record(value);
  return {
    ...readPlace(row),
    site: readPlace(row.site),
    mode: row.mode === 'ORDERED' ? 'ORDERED' : 'FREE',
    window_start: orNull(row.window_start),
    window_end: orNull(row.window_end),
    min_duration_s: number(row.min_duration_s, null),
    max_duration_s: number(row.max_duration_s, null),
    min_gap_s: number(row.min_gap_s),
    version: number(row.version),
    checkpoints: records(row.checkpoints).map(readCheckpoint),
  };
}

function readVerdict(value: unknown): Verdict {
  const row = record(value);
  return { conformity: text(row.conformity), anomalies: texts(row.anomalies) };
}

export function readServerRun(value: unknown): ServerRun {
  const row = record(value);
  return {
    id: text(row.id),
    client_uuid: text(row.client_uuid),
    template: { ...readPlace(row.template), version: number(record(row.template).version) },
    site: readPlace(row.site),
    state: oneOf(RUN_STATES, row.state, 'IN_PROGRESS'),
    started_at: text(row.started_at),
    completed_at: orNull(row.completed_at),
    expected: number(row.expected),
    visited_ok: number(row.visited_ok),
    score: number(row.score, null),
    anomalies: texts(row.anomalies),
    plan: records(row.plan).map(readCheckpoint),
    visits: records(row.visits).map((visit) => ({
      ...readVerdict(visit),
      checkpoint_id: orNull(visit.checkpoint_id),
      device_ts: text(visit.device_ts),
    })),
  };
}

export function readInstruction(value: unknown): GuardInstruction {
  const row = record(value);
  return {
    id: text(row.id),
    site: placeOrNull(row.site),
    title: text(row.title),
    body: text(row.body),
    version: number(row.version),
    updated_at: text(row.updated_at),
    acknowledged: flag(row.acknowledged),
  };
}

export const readCategory = (row: Row): IncidentCategory => ({
  code: text(row.code),
  label: text(row.label),
  severity: readSeverity(row.severity),
});

export function readIncident(value: unknown): ServerIncident {
  const row = record(value);
  return {
    id: text(row.id),
    client_uuid: text(row.client_uuid),
    category: text(row.category),
    severity: text(row.severity),
    title: text(row.title),
    description: text(row.description),
    occurred_at: text(row.occurred_at),
    received_at: text(row.received_at),
    site: placeOrNull(row.site),
    state: text(row.state),
    // The server lists them; the phone has kept their number.
    attachments: Array.isArray(row.attachments) ? row.attachments.length : number(row.attachments),
    notes: records(row.notes).map((note) => ({
      at: text(note.at),
      text: text(note.text),
      author: text(note.author),
    })),
  };
}

function readVisit(row: Row): PatrolVisit {
  return {
    client_uuid: text(row.client_uuid),
    checkpoint_id: orNull(row.checkpoint_id),
    method: oneOf(METHODS, row.method, 'QR'),
    device_ts: text(row.device_ts),
    pre: readVerdict(row.pre),
    server: isRecord(row.server) ? { ...readVerdict(row.server), status: text(row.server.status) } : undefined,
    answer: optional(row.answer),
    offline: flag(row.offline),
  };
}

export function readRun(row: Row): PatrolRun {
  return {
    client_uuid: text(row.client_uuid),
    template: readTemplate(row.template),
    started_at: text(row.started_at),
    state: oneOf(RUN_STATES, row.state, 'IN_PROGRESS'),
    completed_at: orNull(row.completed_at),
    reason: optional(row.reason),
    visits: records(row.visits).map(readVisit),
    server: isRecord(row.server) ? readServerRun(row.server) : null,
  };
}

export const readPosition = (row: Row) => ({ lat: number(row.lat, undefined), lng: number(row.lng, undefined) });

function readAttachment(row: Row): IncidentAttachment {
  return {
    client_uuid: text(row.client_uuid),
    path: text(row.path),
    name: text(row.name),
    mime: text(row.mime),
    kind: oneOf(['PHOTO', 'VIDEO', 'AUDIO', 'DOC'], row.kind, 'DOC'),
    device_ts: text(row.device_ts),
    ...readPosition(row),
    sent: flag(row.sent),
  };
}

export function readDraft(row: Row): IncidentDraft {
  return {
    client_uuid: text(row.client_uuid),
    category: text(row.category),
    severity: readSeverity(row.severity),
    title: text(row.title),
    description: text(row.description),
    occurred_at: text(row.occurred_at),
    attachments: records(row.attachments).map(readAttachment),
    state: oneOf(['DRAFT', 'QUEUED', 'SENT'], row.state, 'DRAFT'),
    site_id: optional(row.site_id),
    run: optional(row.run),
    ...readPosition(row),
    server_id: optional(row.server_id),
  };
}

export const readSos = (row: Row): SosRecord => ({
  client_uuid: text(row.client_uuid),
  device_ts: text(row.device_ts),
  state: row.state === 'SENT' || row.state === 'CLOSED' ? row.state : 'QUEUED',
  alarm_id: optional(row.alarm_id),
});
