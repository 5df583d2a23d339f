/** Photographed receipts. Each belongs to the invoice that was paid. */
import { NO_RIGHT, refused, type Answers } from '../../context';
import type { DemoFile } from '../../types';
import { perWorld } from '../../world/kept';
import type { BillingDocument } from '../invoicing/books';
import { deskOf } from '../invoicing/desk';

interface Receipt {
  /**
   * The document itself, not its number: `paymentsOf` finds an invoice's receipts by comparing
   * objects.
   */
  invoice: BillingDocument;
  file: DemoFile;
}

export const receiptsOf = perWorld((): Receipt[] => []);

const LARGEST = 10 * 1024 * 1024;

export const receiptAnswers: Answers = {
  'plug/BankJustificatifs/upload': (context) => {
    const { files, params, world } = context;
    const { banks, bills, documents } = deskOf(context);
    if (!bills) return NO_RIGHT;
    const invoice = documents.find(({ number }) => number === Number(params.invoice_number));
    if (!invoice) return refused('This invoice does not exist.');
    // The bank is optional. A missing, zero or unreadable id skips the check, and only a number
    // that names none of the person's banks is refused.
    if (Number(params.bankid) && !banks.some(({ id }) => id === Number(params.bankid)))
      return refused('This bank does not exist.');
    const { file } = files;
    // Covers both a request without a file and a file without content.
    if (!file?.content.length) return refused('The file is empty.');
    if (!/^image\/|^application\/pdf$/.test(file.type)) return refused('A receipt is a picture or a PDF.');
    // Exactly 10 485 760 bytes still pass.
    if (file.content.length > LARGEST) return refused('The file is larger than 10 MB.');
    receiptsOf(world).push({ invoice, file });
    return { success: true, message: '_OK_' };
  },
};
