/**
 * What the guard's application works with, under the names of the server's replies. Times are ISO-8601 texts in UTC;
 * those made on the phone are its own clock's.
 */

export interface Place {
  id: string;
  name: string;
}

/** Degrees, and metres of accuracy. */
export interface GpsFix {
  lat: number;
  lng: number;
  accuracy_m: number;
  device_ts: string;
}

export interface GuardProfile {
  person: { id: string; name: string; badge: string; role: string };
  tenant: { name: string; timezone: string; control_phone: string };
  phone_device_id: string;
  sites: (Place & { lat: number | null; lng: number | null; radius_m: number })[];
  /** "NEW" until the control centre takes it in hand. */
  open_sos: { id: string; state: string; raised_at: string } | null;
  active_run: ServerRun | null;
  pending_instructions: number;
  server_time: string;
}

export type ScanMethod = 'NFC' | 'QR' | 'GPS';

export interface Checkpoint {
  id: string;
  name: string;
  /** How it is meant to be taken; a code that fits counts either way. */
  kind: ScanMethod;
  /** Its place in the patrol, from 1. */
  position: number;
  lat: number | null;
  lng: number | null;
  radius_m: number;
  /** A question to be answered with yes or no on the spot. */
  task: string | null;
  /** SHA-256 of its code; "" when it has none. */
  code_hash: string;
}

export interface PatrolTemplate {
  id: string;
  name: string;
  site: Place;
  /** "ORDERED": by `position`. */
  mode: 'ORDERED' | 'FREE';
  /** Hours and minutes, as "19:00". */
  window_start: string | null;
  window_end: string | null;
  min_duration_s: number | null;
  max_duration_s: number | null;
  /** Between two scans; 0 for none. */
  min_gap_s: number;
  version: number;
  checkpoints: Checkpoint[];
}

export type RunState = 'IN_PROGRESS' | 'COMPLETED' | 'ABANDONED';

/** A verdict on a visit: a code such as "OK" or "TOO_FAST", and all that was wrong, the most serious first. */
export interface Verdict {
  conformity: string;
  anomalies: string[];
}

export interface PatrolVisit {
  client_uuid: string;
  /** Null for a code that belongs to no checkpoint of the patrol. */
  checkpoint_id: string | null;
  method: ScanMethod;
  device_ts: string;
  /** The phone's own verdict. */
  pre: Verdict;
  /** The server's, once it has come; it holds over the phone's. */
  server?: Verdict & { status: string };
  answer?: string;
  offline: boolean;
}

export interface PatrolRun {
  client_uuid: string;
  template: PatrolTemplate;
  started_at: string;
  state: RunState;
  completed_at: string | null;
  /** Why it was abandoned. */
  reason?: string;
  visits: PatrolVisit[];
  server: ServerRun | null;
}

/** A patrol as the server sees it. */
export interface ServerRun {
  id: string;
  client_uuid: string;
  template: Place & { version: number };
  site: Place;
  state: RunState;
  started_at: string;
  completed_at: string | null;
  expected: number;
  visited_ok: number;
  /** Per cent. */
  score: number | null;
  anomalies: string[];
  plan: Checkpoint[];
  visits: (Verdict & { checkpoint_id: string | null; device_ts: string })[];
}

/** A post order. */
export interface GuardInstruction {
  id: string;
  /** Null for all sites. */
  site: Place | null;
  title: string;
  body: string;
  version: number;
  updated_at: string;
  acknowledged: boolean;
}

export const SEVERITIES = ['CRITICAL', 'HIGH', 'MEDIUM', 'LOW', 'INFO'] as const;
export type Severity = (typeof SEVERITIES)[number];

export interface IncidentCategory {
  code: string;
  label: string;
  /** What an incident of this kind begins with. */
  severity: Severity;
}

export interface ServerIncident {
  id: string;
  client_uuid: string;
  category: string;
  severity: string;
  title: string;
  description: string;
  occurred_at: string;
  received_at: string;
  site: Place | null;
  /** "SUBMITTED", then "REVIEWED". */
  state: string;
  /** How many files came with it. */
  attachments: number;
  notes: { at: string; text: string; author: string }[];
}

export interface IncidentAttachment {
  client_uuid: string;
  /** Of the copy that the application keeps. */
  path: string;
  name: string;
  mime: string;
  kind: 'PHOTO' | 'VIDEO' | 'AUDIO' | 'DOC';
  device_ts: string;
  lat?: number;
  lng?: number;
  sent: boolean;
}

export interface IncidentDraft {
  client_uuid: string;
  /** "" until one is chosen. */
  category: string;
  severity: Severity;
  title: string;
  description: string;
  occurred_at: string;
  attachments: IncidentAttachment[];
  /** "DRAFT" can be changed, "QUEUED" waits for the server, "SENT" has arrived with all that could be delivered. */
  state: 'DRAFT' | 'QUEUED' | 'SENT';
  site_id?: string;
  /** The patrol during which it was written. */
  run?: string;
  lat?: number;
  lng?: number;
  server_id?: string;
}

export interface SosRecord {
  client_uuid: string;
  device_ts: string;
  /** "CLOSED" once the control centre, which had it open, has it open no more. */
  state: 'QUEUED' | 'SENT' | 'CLOSED';
  alarm_id?: string;
}
