import { failureText } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import { files } from '@/platform/files';
import { makePdf } from '@/platform/pdf';
import { shareLocalFile } from '@/platform/share';

import type { Payslip } from '../api/payroll';

/** Numbers such as "2025/03" come from the server, and must name no folder. */
const fileNameOf = ({ bulletin_number, id }: Payslip) =>
  `payslip_${bulletin_number || id}`.replace(/[^\w.-]/g, '_') + '.pdf';

/** As a PDF file; in a browser the print window takes it. */
export async function sharePayslip(payslip: Payslip) {
  const current = whileCurrent();
  try {
    const printed = await makePdf(payslip.html);
    if (!printed) return;
    const filename = fileNameOf(payslip);
    // Whoever receives it sees the file's own name.
    const named = await files.write(new Uint8Array(await files.read(printed, 0, await files.size(printed))), filename);
    await files.remove(printed);
    // Whoever holds the phone by now is not offered the former account's payslip.
    await (current() ? shareLocalFile(named, { filename, mimeType: 'application/pdf' }) : files.remove(named));
  } catch (failure) {
    if (failureText(failure) && !/cancel/i.test(failureText(failure))) throw failure;
  }
}
