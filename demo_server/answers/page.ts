import type { Context } from '../context';

/** As many of the rows as were asked for. */
export function pageOf<Row>({ params }: Context, rows: readonly Row[]) {
  const start = Number(params.start) || 0;
  return { success: true, total: rows.length, rows: rows.slice(start, start + (Number(params.limit) || 500)) };
}
