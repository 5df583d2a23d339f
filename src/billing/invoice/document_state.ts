import type { TextKey } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';

import type { InvoiceDocument } from '../api/invoices';
import type { BillingRoutes } from '../route_params';
import { INVOICE, INVOICE_TYPE_LABELS } from '../shared/labels';
import { hasCents, toCents } from '../shared/money';
import { MONEY } from '../kit';

/** What the screen before saw in its own row, or was decided since: it counts where the document lacks the field. */
type Seen = Omit<BillingRoutes['InvoiceDetail'], 'id'>;

/** Less than two of the smallest coin is left over by rounding, and nobody asks for it. */
const nothingIn = (unit: string) => (hasCents(unit) ? 0.02 : 2);

export type DocumentState = ReturnType<typeof stateOf>;

/** How far a document has come. */
export function stateOf({ header, totals: { ttc }, paidSince }: InvoiceDocument, seen: Seen) {
  const { type } = header;
  const valid = header.valid ?? seen.valid;
  const payments = header.payments ?? seen.payments ?? 0;
  const left = toCents(ttc - payments);
  const isPaid = Boolean(header.paid ?? seen.paid) || (ttc > 0 && left < nothingIn(header.unit));
  return {
    type,
    isValidated: valid === 1,
    waits: valid === 0,
    payments: paidSince ? undefined : payments,
    /** What is still to be paid. */
    balance: paidSince ? undefined : type === INVOICE && !isPaid ? Math.max(0, left) : 0,
    ...(paidSince ? UNKNOWN : statusOf(type, valid, isPaid, payments)),
  };
}

/** Without a label as long as that is not known. */
interface Status {
  label: TextKey | '';
  color: string;
}

const UNKNOWN: Status = { label: '', color: TONES.gray };

function statusOf(type: number, valid: number | undefined, isPaid: boolean, payments: number): Status {
  if (type !== INVOICE) return { label: INVOICE_TYPE_LABELS[type] ?? '', color: MONEY.proposition };
  if (valid === 0) return { label: 'To validate', color: MONEY.toValidate };
  if (isPaid) return { label: 'Paid', color: MONEY.paid };
  return payments > 0 ? { label: 'Partial', color: MONEY.partial } : { label: 'Unpaid', color: MONEY.owed };
}
