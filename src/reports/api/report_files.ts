import { refusal, Refused } from '@/core/server/replies';
import { files } from '@/platform/files';
import { DownloadRefused } from '@/platform/files/types';

import type { ReportDefinition } from '../catalog/catalog';
import type { ReportFormValues } from '../routes';
import { buildReportUrl, type ReportFormat } from './report_query';
import { SERVER_ERROR } from './report_replies';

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
  const path = await files
    .download(buildReportUrl(report, values, { format, target: 1 }), filename)
    .catch((failure: unknown) => {
      throw failure instanceof DownloadRefused ? new Refused(SERVER_ERROR) : failure;
    });
  if (fits(String.fromCharCode(...(await files.read(path, 0, LOOKED_AT))))) return { path, mimeType, filename };
  await files.remove(path);
  throw new Refused(SERVER_ERROR);
}

/** CSV has no signature, so it is known by what it is not: nothing, markup, JSON (after a notice too) or a mark. */
function mayBeCsv(beginning: string) {
  const shown = beginning.replace(/^\xef\xbb\xbf/, '').trim();
  return !/^$|^[<{]|^\[\s*[[{"\]]|<(html|body)\b|\{\s*"\w+"\s*:/i.test(shown) && refusal(shown) === undefined;
}
