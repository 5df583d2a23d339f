import { api } from '@/core/server/http';
import { flag, list, number, record, text } from '@/core/server/read';
import { Refused } from '@/core/server/replies';

import type { ReportDefinition } from '../catalog/catalog';
import type { ReportFormValues } from '../route_params';
import { decodeUnicodeEscapes, inlineReportImages } from './report_pages';
import { buildReportQueryParams, type Paging, type ReportQueryParams } from './report_query';
import { acceptedJson, explainLongAddress, SERVER_ERROR } from './report_replies';

export const PAGES_PER_BATCH = 10;
export const ROWS_PER_SLICE = 200;
export const PAGE_ZOOM = 1.5;
/** A large fleet's month takes the server long. */
const RUN_TIMEOUT = 120_000;

export interface RunOptions {
  /** The same in all requests of one viewer; see `generateRepId`. */
  repid: number;
  /** Has the server compute the report anew. */
  firstCall: boolean;
}

export interface ReportPageBatch {
  /** Pages of the whole report. */
  total: number;
  /** `content` is the server's HTML, and may hold whatever somebody has typed into a name. */
  rows: readonly { content: string }[];
}

export type CellValue = string | number | boolean | null;

export interface ReportTable {
  columns: readonly string[];
  rows: readonly (readonly CellValue[])[];
  /** Rows of the whole report. */
  total: number;
}

export async function executeReportHtml(
  report: ReportDefinition,
  values: ReportFormValues,
  paging: Paging = { start: 0, limit: PAGES_PER_BATCH },
  zoom = PAGE_ZOOM,
  run?: RunOptions,
): Promise<ReportPageBatch> {
  const reply = await runReport(
    buildReportQueryParams(report, values, { format: 'pdf', paging, zoom, repid: run?.repid, reload: run?.firstCall }),
  );
  // Taken for no pages, an error would read as a period without data, or as the report's end.
  if (!Array.isArray(reply.rows)) throw new Refused(SERVER_ERROR);
  const rows = await Promise.all(
    reply.rows.map(async (page) => ({
      content: await inlineReportImages(decodeUnicodeEscapes(text(record(page).content))),
    })),
  );
  return { rows, total: number(reply.totalCount ?? reply.total ?? paging.start + rows.length) };
}

export async function executeReportJson(
  report: ReportDefinition,
  values: ReportFormValues,
  paging: Paging = { start: 0, limit: ROWS_PER_SLICE },
  run?: RunOptions,
): Promise<ReportTable> {
  const options = { format: 'json', jsonWrap: false, paging, repid: run?.repid, reload: run?.firstCall } as const;
  const reply = await runReport(buildReportQueryParams(report, values, options));
  const total = number(reply.total);
  if (!flag(reply.success) || (total > 0 && !Array.isArray(reply.rows))) throw new Refused(SERVER_ERROR);
  return {
    columns: list(reply.columns).map((key) => text(key)),
    rows: list(reply.rows).map((row) => list(row).map(cellOf)),
    total,
  };
}

async function runReport(params: ReportQueryParams) {
  const { data } = await api.get('', { params, timeout: RUN_TIMEOUT }).catch(explainLongAddress);
  return record(acceptedJson(data));
}

function cellOf(value: unknown): CellValue {
  if (typeof value === 'string' || typeof value === 'number' || typeof value === 'boolean') return value;
  if (value === null || value === undefined) return null;
  return Array.isArray(value) ? value.map(cellOf).join(',') : JSON.stringify(value);
}
