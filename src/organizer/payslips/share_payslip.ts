import { Refused } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import { files } from '@/platform/files';
import { keptFiles } from '@/platform/kept_files';
import { makePdf } from '@/platform/pdf';
import { shareLocalFile } from '@/platform/share';

import type { Payslip } from '../api/payroll';

/** Numbers such as "2025/03" come from the server, and must name no folder. */
const fileNameOf = ({ bulletin_number, id }: Payslip) =>
  `payslip_${bulletin_number || id}`.replace(/[^\w.-]/g, '_') + '.pdf';

/** As a PDF file, which stays among the application's documents; in a browser the print window takes it. */
export async function sharePayslip(payslip: Payslip) {
  const current = whileCurrent();
  const printed = await makePdf(payslip.html);
  if (!printed) return;
  const filename = fileNameOf(payslip);
  // Whoever receives it sees the name that it is kept under.
  const path = await keptFiles.keep(printed, 'Documents', filename).finally(() => files.remove(printed));
  // Whoever holds the phone by now is not offered the former account's payslip.
  if (!current()) return keptFiles.remove(path);
  const uri = await keptFiles.addressOf(path);
  if (!uri) throw new Refused('Export failed');
  await shareLocalFile(uri, { filename, mimeType: 'application/pdf' }, current);
}
