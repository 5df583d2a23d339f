/** Documents as files, and the receipts that belong to payments. */
import { report } from '@/core/report';
import { helperUrl, upload, type FormFile } from '@/core/server/files';
import { direct, RequestFailed } from '@/core/server/http';
import { confirmed, hasSessionEnded, Refused, SESSION_ENDED } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import { oneAtATime } from '@/core/state/turns';
import { formatDate } from '@/core/time/days';
import { files } from '@/platform/files';
import { shareLocalFile } from '@/platform/share';

import { PROPOSITION } from '../shared/labels';
import type { InvoiceHeader } from './invoices';
import { PACKAGE, tellScreens } from './requests';

type Printed = Pick<InvoiceHeader, 'id' | 'number' | 'type'>;

/** How the server draws a document. */
const [AS_PROPOSITION, AS_DELIVERY_NOTE, AS_INVOICE] = [0, 2, 3];

const pdfUrl = (id: number, repmode: number) => {
  const today = formatDate(new Date()).split('-').reverse().join('/');
  return helperUrl({
    plug: 'InvoicePreview',
    package: 'Invoices',
    id,
    repmode,
    format: 'pdf',
    target: 1,
    isPluginReport: true,
    date1: today,
    time1: '00:00:00',
    date2: today,
    time2: '23:59:59',
    vs: '',
    zoom: 1.5,
    xpage: 1,
  });
};

/** A document or a photo over a bad network takes long; a dead connection must end. */
const PATIENCE = 120_000;

/** Its PDF and its delivery note have one name, and so must not be shared side by side. */
const inTurn = oneAtATime();

const shareDocument = ({ id, number }: Printed, repmode: number) => {
  const current = whileCurrent();
  return inTurn(async () => {
    try {
      const { data } = await direct(pdfUrl(id, repmode), { responseType: 'arraybuffer', timeout: PATIENCE });
      const content = new Uint8Array(data as ArrayBuffer);
      const beginning = String.fromCharCode(...content.subarray(0, 100));
      if (!beginning.startsWith('%PDF-')) throw new Refused(beginning.includes(SESSION_ENDED) ? SESSION_ENDED : '');
      const filename = `invoice-${(number || String(id)).replace(/[^A-Za-z0-9._-]/g, '_')}.pdf`;
      await shareLocalFile(await files.write(content, filename), { filename, mimeType: 'application/pdf' }, current);
    } catch (failure) {
      report('document', failure);
      // What else went wrong is told in no words for the user.
      const isKnown = hasSessionEnded(failure) || (failure instanceof RequestFailed && !failure.status);
      throw isKnown ? failure : new Refused('');
    }
  });
};

export const sharePdf = (document: Printed) =>
  shareDocument(document, document.type === PROPOSITION ? AS_PROPOSITION : AS_INVOICE);

export const shareDeliveryNote = (document: Printed) => shareDocument(document, AS_DELIVERY_NOTE);

interface Receipt {
  file: FormFile;
  invoiceNumber: string;
  /** 0 for none. */
  bankid: number;
  description: string;
}

/** Keeps the photo of a receipt with the invoice's payment. */
export async function uploadPaymentJustificatif({ file, invoiceNumber, bankid, description }: Receipt) {
  const parts = { file, invoice_number: invoiceNumber, bankid: bankid || undefined, description };
  const params = { plug: 'BankJustificatifs', package: PACKAGE, task: 'upload' };
  const { data } = await upload(params, parts, { timeout: PATIENCE });
  if (typeof data === 'string') throw new Refused('Upload failed (invalid response)');
  confirmed(data);
  tellScreens('payment', 'bank');
}
