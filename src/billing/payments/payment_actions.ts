import type { BillingAccess } from '@/core/billing/billing';

import { invoiceNumbers, type PaymentRecord } from '../api/payments';
import { APPLIED, CANCELLED, PENDING } from '../shared/labels';

/** What moves a payment to another state, or away. */
export type PaymentStep = 'apply' | 'reject' | 'reverse' | 'delete';

export const isAttributed = ({ invoices }: Pick<PaymentRecord, 'invoices'>) => invoiceNumbers(invoices).length > 0;

/** What the user may do with a payment, in the order of its buttons. */
export function paymentActions(
  payment: Pick<PaymentRecord, 'status' | 'invoices'>,
  { canWrite, canManageUnattributed }: Pick<BillingAccess, 'canWrite' | 'canManageUnattributed'>,
): readonly ('edit' | PaymentStep)[] {
  const named = isAttributed(payment);
  if (payment.status === APPLIED) return canWrite ? ['reverse'] : [];
  if (!canWrite && (named || !canManageUnattributed)) return [];
  if (payment.status === PENDING) return named ? ['edit', 'apply', 'reject', 'delete'] : ['edit', 'reject', 'delete'];
  return payment.status === CANCELLED ? ['delete'] : [];
}
