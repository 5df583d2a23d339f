import { helperUrl } from '@/core/server/files';

import type { ReportDefinition } from '../catalog/catalog';
import type { ReportFormValues } from '../route_params';

export type ReportFormat = 'pdf' | 'xlsx' | 'csv';

export interface Paging {
  start: number;
  limit: number;
}

interface QueryOptions {
  format?: ReportFormat | 'json';
  /** 0 asks for a reply to the application, 1 for a file. */
  target?: 0 | 1;
  /** False goes on with what the server has computed for this `repid`. */
  reload?: boolean;
  paging?: Paging;
  jsonWrap?: boolean;
  zoom?: number;
  repid?: number;
}

export type ReportQueryParams = Readonly<Record<string, string>>;

const SELECTION_KEYS = { V: 'vs', D: 'ds', T: 'ts', P: undefined } as const;

export function buildReportQueryParams(
  report: ReportDefinition,
  values: ReportFormValues,
  { format = 'pdf', target = 0, reload = true, paging, jsonWrap, zoom, repid }: QueryOptions = {},
): ReportQueryParams {
  const selection = SELECTION_KEYS[report.datasource];
  const { vs: _vehicles, ds: _drivers, ts: _trailers, ...options } = values;
  return asTexts({
    rep: report.className,
    reload,
    format,
    target,
    repds: report.datasource,
    ...(selection && { [selection]: String(values[selection] ?? '') || 'all' }),
    ...paging,
    json: jsonWrap === false ? false : undefined,
    zoom,
    query: '',
    page: 1,
    _dc: Date.now(),
    repid,
    ...asTexts(options),
  });
}

/** For a download, which goes around the client. The address holds the session's token: never show or log it. */
export const buildReportUrl = (report: ReportDefinition, values: ReportFormValues, options?: QueryOptions) =>
  helperUrl(buildReportQueryParams(report, values, options));

export const generateRepId = () => 1 + Math.floor(Math.random() * 9_999_999);

function asTexts(values: ReportFormValues): ReportQueryParams {
  const given = Object.entries(values).filter(([, value]) => value !== null && value !== undefined);
  return Object.fromEntries(given.map(([name, value]) => [name, String(value)]));
}
