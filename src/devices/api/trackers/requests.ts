/** How the plug-ins that manage trackers are asked. */
import { ask } from '@/core/server/ask';
import { api, type Fields } from '@/core/server/http';
import { readPage } from '@/core/server/plug_ins';
import { isRecord, number, record, rows, text, type Row } from '@/core/server/read';
import { accepted, carriedOut } from '@/core/server/replies';

export type TrackerPlug = 'Vehicles' | 'VehicleEdit' | 'DeviceSettingsProfiles' | 'DeviceSettingsCatalog';

/** The reply of a read; a refused one fails, as does a text. */
export async function readTrackers(plug: TrackerPlug, task: string, params: Fields = {}): Promise<Row> {
  // Pickers take a list whole; one that is scrolled names its own limit.
  const reply = await ask({ plug, package: 'vehicles', task, start: 0, limit: 10_000, ...params });
  readPage(reply);
  return record(reply);
}

/** Of all pages. A whole page that the server doesn't count says nothing of the others. */
export function totalOf(reply: Row, limit: number) {
  const { length } = rows(reply);
  return number(reply.totalCount ?? reply.total, length < limit ? length : undefined);
}

/** Whatever else arrives twice would add a record, or reconfigure a tracker, twice. */
const REPEATABLE = /^(update|items_update|delete|items_delete)$/;

/** Nobody looks afterwards what became of these, and the server may say nothing of it. */
const UNSEEN = /^(apply|duplicate)$/;

/** Gives the id of a new record, 0 where the server names none; a refusal fails with the server's message. */
export async function writeTrackers(plug: TrackerPlug, task: string, fields: Fields): Promise<number> {
  const once = !REPEATABLE.test(task);
  const { data } = await api.post('', { task, ...fields }, { params: { plug, package: 'vehicles' }, once });
  const reply = (UNSEEN.test(task) ? accepted : carriedOut)(data);
  return isRecord(reply) ? number(reply.id) : 0;
}

/** Servers give a list of names as texts, or as records that hold them. */
export const namesOf = (reply: Row, ...keys: string[]): string[] => {
  const given = Array.isArray(reply.rows) ? (reply.rows as readonly unknown[]) : [];
  const nameOf = (row: unknown) =>
    isRecord(row) ? (keys.map((key) => text(row[key])).find((name) => name !== '') ?? '') : text(row);
  return given.map(nameOf).filter((name) => name !== '');
};
