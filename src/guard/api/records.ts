/**
 * What the guard's application works with, under the names of the server's replies, and how it is read from them and
 * from what the phone has kept. Times are ISO-8601 texts in UTC; those made on the phone are its own clock's.
 */
import {
  fields,
  flag,
  givenText,
  ifRecord,
  isRecord,
  list,
  number,
  numberOrNull,
  oneOf,
  optionalNumber,
  text,
  textOrNull,
  texts,
  type Row,
} from '@/core/server/read';

export const records = (value: unknown) => list(value).filter(isRecord);
export const eachOf =
  <One>(read: (row: Row) => One) =>
  (value: unknown) =>
    records(value).map((row) => read(row));

export const orNull =
  <One>(read: (row: Row) => One) =>
  (value: unknown) =>
    isRecord(value) ? read(value) : null;

const readPlace = fields({ id: text, name: text });

/** Degrees, and metres of accuracy. */
export interface GpsFix {
  lat: number;
  lng: number;
  accuracy_m: number;
  device_ts: string;
}

export type ScanMethod = 'NFC' | 'QR' | 'GPS';
const readMethod = oneOf<ScanMethod>(['NFC', 'QR', 'GPS'], 'QR');

export type Checkpoint = ReturnType<typeof readCheckpoint>;
const readCheckpoint = fields({
  id: text,
  name: text,
  /** How it is meant to be taken; a code that fits counts either way. */
  kind: readMethod,
  /** Its place in the patrol, from 1. */
  position: number,
  lat: numberOrNull,
  lng: numberOrNull,
  radius_m: number,
  /** A question to be answered with yes or no on the spot. */
  task: textOrNull,
  /** SHA-256 of its code; "" when it has none. */
  code_hash: text,
});

export type PatrolTemplate = ReturnType<typeof readTemplate>;
export const readTemplate = fields({
  id: text,
  name: text,
  site: readPlace,
  /** "ORDERED": by `position`. */
  mode: oneOf(['ORDERED', 'FREE'], 'FREE'),
  /** Hours and minutes, as "19:00". */
  window_start: textOrNull,
  window_end: textOrNull,
  min_duration_s: numberOrNull,
  max_duration_s: numberOrNull,
  /** Between two scans; 0 for none. */
  min_gap_s: number,
  version: number,
  checkpoints: eachOf(readCheckpoint),
});

export type RunState = 'IN_PROGRESS' | 'COMPLETED' | 'ABANDONED';
const readRunState = oneOf<RunState>(['IN_PROGRESS', 'COMPLETED', 'ABANDONED'], 'IN_PROGRESS');

/** A verdict on a visit: a code such as "OK" or "TOO_FAST", and all that was wrong, the most serious first. */
export type Verdict = ReturnType<typeof readVerdict>;
const readVerdict = fields({ conformity: text, anomalies: texts });

/** A patrol as the server sees it. */
export type ServerRun = ReturnType<typeof readServerRun>;
export const readServerRun = fields({
  id: text,
  client_uuid: text,
  template: fields({ id: text, name: text, version: number }),
  site: readPlace,
  state: readRunState,
  started_at: text,
  completed_at: textOrNull,
  expected: number,
  visited_ok: number,
  /** Per cent. */
  score: numberOrNull,
  anomalies: texts,
  plan: eachOf(readCheckpoint),
  visits: eachOf(fields({ conformity: text, anomalies: texts, checkpoint_id: textOrNull, device_ts: text })),
});

export type GuardProfile = ReturnType<typeof readProfile>;
export const readProfile = fields({
  person: fields({ id: text, name: text, badge: text, role: text }),
  tenant: fields({ name: text, timezone: text, control_phone: text }),
  phone_device_id: text,
  sites: eachOf(fields({ id: text, name: text, lat: numberOrNull, lng: numberOrNull, radius_m: number })),
  /** "NEW" until the control centre takes it in hand. */
  open_sos: orNull(fields({ id: text, state: text, raised_at: text })),
  active_run: orNull(readServerRun),
  pending_instructions: number,
  server_time: text,
});

export const readServerVerdict = fields({ conformity: text, anomalies: texts, status: text });

export type PatrolVisit = ReturnType<typeof readVisit>;
const readVisit = fields({
  client_uuid: text,
  /** Null for a code that belongs to no checkpoint of the patrol. */
  checkpoint_id: textOrNull,
  method: readMethod,
  device_ts: text,
  /** The phone's own verdict. */
  pre: readVerdict,
  /** The server's, once it has come; it holds over the phone's. */
  server: ifRecord(readServerVerdict),
  answer: givenText,
  offline: flag,
});

export type PatrolRun = ReturnType<typeof readRun>;
export const readRun = fields({
  client_uuid: text,
  template: readTemplate,
  started_at: text,
  state: readRunState,
  completed_at: textOrNull,
  /** Why it was abandoned. */
  reason: givenText,
  /** By the control centre, or on another phone. */
  ended_elsewhere: (value) => flag(value) || undefined,
  /** The guard knows that. */
  told_of_end: (value) => flag(value) || undefined,
  visits: eachOf(readVisit),
  server: orNull(readServerRun),
});

/** A post order. */
export type GuardInstruction = ReturnType<typeof readInstruction>;
export const readInstruction = fields({
  id: text,
  /** Null for all sites. */
  site: orNull(readPlace),
  title: text,
  body: text,
  version: number,
  updated_at: text,
  acknowledged: flag,
});

export const SEVERITIES = ['CRITICAL', 'HIGH', 'MEDIUM', 'LOW', 'INFO'] as const;
export type Severity = (typeof SEVERITIES)[number];
const readSeverity = oneOf(SEVERITIES, 'MEDIUM');

export type IncidentCategory = ReturnType<typeof readCategory>;
export const readCategory = fields({
  code: text,
  label: text,
  /** What an incident of this kind begins with. */
  severity: readSeverity,
});

export type ServerIncident = ReturnType<typeof readIncident>;
export const readIncident = fields({
  id: text,
  client_uuid: text,
  category: text,
  severity: text,
  title: text,
  description: text,
  occurred_at: text,
  received_at: text,
  site: orNull(readPlace),
  /** "SUBMITTED", then "REVIEWED". */
  state: text,
  /** How many files came with it: the server lists them, the phone has kept their number. */
  attachments: (value) => (Array.isArray(value) ? value.length : number(value)),
  notes: eachOf(fields({ at: text, text, author: text })),
});

export type IncidentAttachment = ReturnType<typeof readAttachment>;
const readAttachment = fields({
  client_uuid: text,
  /** Of the copy that the application keeps. */
  path: text,
  name: text,
  mime: text,
  kind: oneOf(['PHOTO', 'VIDEO', 'AUDIO', 'DOC'], 'DOC'),
  device_ts: text,
  lat: optionalNumber,
  lng: optionalNumber,
  sent: flag,
});

export type IncidentDraft = ReturnType<typeof readDraft>;
export const readDraft = fields({
  client_uuid: text,
  /** "" until one is chosen. */
  category: text,
  severity: readSeverity,
  title: text,
  description: text,
  occurred_at: text,
  attachments: eachOf(readAttachment),
  /** "DRAFT" can be changed, "QUEUED" waits for the server, "SENT" has arrived with all that could be delivered. */
  state: oneOf(['DRAFT', 'QUEUED', 'SENT'], 'DRAFT'),
  site_id: givenText,
  /** The patrol during which it was written. */
  run: givenText,
  lat: optionalNumber,
  lng: optionalNumber,
  server_id: givenText,
});

export type SosRecord = ReturnType<typeof readSos>;
export const readSos = fields({
  client_uuid: text,
  /** When the button was pressed. */
  device_ts: text,
  /** When it had arrived, which can be hours later; by the phone's clock, too. */
  sent_at: givenText,
  /** "CLOSED" once the control centre, which had it open, has it open no more. */
  state: oneOf(['QUEUED', 'SENT', 'CLOSED'], 'QUEUED'),
  alarm_id: givenText,
});
