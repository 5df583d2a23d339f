import type { Page } from '@/core/state/pages';

import { getVehiclePositions, VEHICLES_AT_ONCE, type VehicleRecord } from '../api/vehicles';

/** What the server gives at once of a list of vehicles: for most fleets all of it. */
export interface ListStart extends Page<VehicleRecord> {
  gid: number | undefined;
  query: string;
}

export async function readStart(gid: number | undefined, query = ''): Promise<ListStart> {
  const { rows, total = 0 } = await getVehiclePositions(gid, query);
  // Some servers say 0, or count fewer than they give.
  return { gid, query, rows, total: total >= rows.length ? total : undefined };
}

/** Whether the list has vehicles that are not among these. A server that gives fewer at once gives a round number. */
export const hasMoreThan = (vehicles: readonly VehicleRecord[], { rows, total = Infinity }: ListStart) =>
  rows.length > 0 && rows.length % 100 === 0 && vehicles.length < total;

export const isCut = (start: ListStart) => hasMoreThan(start.rows, start);

/** How many vehicles the list has, of which these are known. */
export const countOf = (start: ListStart, { length }: readonly VehicleRecord[]) =>
  isCut(start) ? (start.total ?? length) : length;

/** While the rest is on its way, the vehicles known from it stay. */
export function withKnown(start: ListStart, known: readonly VehicleRecord[]) {
  if (!isCut(start)) return start.rows;
  const read = new Set(start.rows.map(({ vindex }) => vindex));
  return [...start.rows, ...known.filter(({ vindex }) => !read.has(vindex))];
}

/** The whole list. Once it isn't wanted any more, no further page is asked for. */
export async function readWhole(start: ListStart, isWanted: () => boolean): Promise<readonly VehicleRecord[]> {
  if (!isCut(start)) return start.rows;
  // Few fleets need it, and every start of the application would load it.
  const { readPages } = await import('@/core/state/pages');
  const read = async (asked: { start: number }): Promise<Page<VehicleRecord>> => {
    if (!asked.start) return start;
    return isWanted() ? getVehiclePositions(start.gid, start.query, asked) : { rows: [] };
  };
  return readPages(read, { size: VEHICLES_AT_ONCE, keyOf: ({ vindex }) => vindex });
}
