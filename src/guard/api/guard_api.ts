import type { Fields } from '@/core/server/http';
import { isRecord, list, type Row } from '@/core/server/read';

import {
  readCategory,
  readIncident,
  readInstruction,
  readProfile,
  readServerRun,
  readTemplate,
  type GuardInstruction,
  type GuardProfile,
  type IncidentCategory,
  type PatrolTemplate,
  type ServerIncident,
  type ServerRun,
} from './records';
import { PvApiError, type GuardTransport } from './transport';

/** The guard's tasks. Each of those that tell the server something carries the id by which it knows a repeat. */
export interface GuardApi {
  me(): Promise<GuardProfile>;
  instructions(siteId?: string): Promise<GuardInstruction[]>;
  templates(siteId?: string): Promise<PatrolTemplate[]>;
  myRuns(limit?: number): Promise<ServerRun[]>;
  categories(): Promise<IncidentCategory[]>;
  myIncidents(limit?: number): Promise<ServerIncident[]>;
  /** What the following give is read by whoever delivers them. */
  sos(payload: Fields): Promise<unknown>;
  positions(items: readonly unknown[]): Promise<unknown>;
  ackInstruction(payload: Fields): Promise<unknown>;
  start(payload: Fields): Promise<unknown>;
  visits(items: readonly unknown[]): Promise<unknown>;
  complete(payload: Fields): Promise<unknown>;
  createIncident(payload: Fields): Promise<unknown>;
  attach(payload: Fields, file: { path: string; name: string; mime: string }): Promise<unknown>;
}

/** A hotspot may answer anything with some JSON. That makes nobody a guard, and brings no help. */
function surely(data: unknown): Row {
  if (isRecord(data)) return data;
  throw new PvApiError('INVALID_RESPONSE', 'Invalid server response', true);
}

export function makeGuardApi({ get, post, upload }: GuardTransport): GuardApi {
  const rows = async <T>(read: (row: Row) => T, task: string, params?: Fields) =>
    list((await get(task, params)).rows)
      .filter(isRecord)
      .map(read);
  const tell = async (task: string, fields: Fields) => (await post(task, fields)).data;
  return {
    me: async () => readProfile(surely((await get('guard.me')).data)),
    instructions: (site_id) => rows(readInstruction, 'guard.instructions', { site_id }),
    templates: (site_id) => rows(readTemplate, 'patrols.templates', { site_id }),
    myRuns: (limit = 30) => rows(readServerRun, 'patrols.mine', { limit }),
    categories: () => rows(readCategory, 'incidents.categories'),
    myIncidents: (limit = 50) => rows(readIncident, 'incidents.mine', { limit }),
    sos: async (payload) => surely(await tell('guard.sos', payload)),
    positions: (items) => tell('guard.positions', { items: JSON.stringify(items) }),
    ackInstruction: (payload) => tell('guard.instructions.ack', payload),
    start: (payload) => tell('patrols.start', payload),
    visits: (items) => tell('patrols.visits', { items: JSON.stringify(items) }),
    complete: (payload) => tell('patrols.complete', payload),
    createIncident: (payload) => tell('incidents.create', payload),
    attach: async (params, { path, name, mime }) =>
      (await upload('incidents.attach', { params, filePath: path, filename: name, mime })).data,
  };
}
