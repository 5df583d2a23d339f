import { direct, RequestFailed } from '@/core/server/http';
import { refusal, Refused } from '@/core/server/replies';
import { files } from '@/platform/files';

import type { ReportDefinition } from '../catalog/catalog';
import type { ReportFormValues } from '../route_params';
import { buildReportUrl, type ReportFormat } from './report_query';
import { coerceJson, explainLongAddress, SERVER_ERROR } from './report_replies';

export interface ReportFile {
  /** Its uri in the cache folder. */
  path: string;
  mimeType: string;
  filename: string;
}

const FORMATS: Record<ReportFormat, { mimeType: string; fits: (beginning: string) => boolean }> = {
  pdf: { mimeType: 'application/pdf', fits: (beginning) => beginning.startsWith('%PDF') },
  xlsx: {
    mimeType: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
    fits: (beginning) => beginning.startsWith('PK'),
  },
  csv: { mimeType: 'text/csv', fits: mayBeCsv },
};

const LOOKED_AT = 512;

/** The whole report as a file. What the server sends in its place, an error page or a refusal, is not kept. */
export async function downloadReportFile(
  report: ReportDefinition,
  values: ReportFormValues,
  format: ReportFormat,
  baseName: string,
): Promise<ReportFile> {
  const filename = `${baseName}.${format}`;
  const { mimeType, fits } = FORMATS[format];
  // Not `files.download`: on a phone it gives up after a silent minute, and the server may compute for longer.
  const url = buildReportUrl(report, values, { format, target: 1 });
  const { data } = await direct(url, { responseType: 'arraybuffer' })
    .catch(explainLongAddress)
    .catch((failure: unknown) => {
      throw failure instanceof RequestFailed && failure.status ? refusalIn(failure.data) : failure;
    });
  if (!fits(beginningOf(data))) throw refusalIn(data);
  return { path: await files.write(bytesOf(data), filename), mimeType, filename };
}

const bytesOf = (body: unknown) => (body ? new Uint8Array(body as ArrayBuffer) : new Uint8Array());

const beginningOf = (body: unknown) => new TextDecoder().decode(bytesOf(body).subarray(0, LOOKED_AT));

/** With the server's reason where it gives one, such as that the report is too large. */
const refusalIn = (body: unknown) => new Refused(refusal(coerceJson(beginningOf(body))) || SERVER_ERROR);

/** CSV has no signature, so it is known by what it is not: nothing, markup, JSON (after a notice too) or a mark. */
function mayBeCsv(beginning: string) {
  const shown = beginning.trim();
  return !/^$|^[<{]|^\[\s*[[{"\]]|<(html|body)\b|\{\s*"\w+"\s*:/i.test(shown) && refusal(shown) === undefined;
}
