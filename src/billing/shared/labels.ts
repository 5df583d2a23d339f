/** What the server's codes are called: texts for `t`. */
import type { TextKey } from '@/core/i18n';
import { table } from '@/core/text/table';
import { TONES } from '@/core/theme/tones';

import { MONEY } from '../kit';

export const [PROPOSITION, INVOICE] = [0, 1] as const;

export const INVOICE_TYPE_LABELS = table({ 0: 'Proposition', 1: 'Invoice', 2: 'Delivery', 3: 'Deposit' } as const);

export const INVOICE_LINE_MODE_LABELS = table({
  P: 'by piece',
  M: 'by month',
  V: 'by vehicle',
  I: 'installation',
} as const);

export const INVOICE_LINE_USAGE_LABELS = table({ M: 'month', P: 'piece', I: 'installation', V: 'vehicle' } as const);

export const [CASH, MOBILE_MONEY] = [3, 4] as const;

/** How a payment was made. */
export const METHODS = [
  { value: 1, label: 'Check', color: MONEY.incomeTax },
  { value: 2, label: 'Transfer', color: MONEY.proposition },
  { value: CASH, label: 'Cash', color: MONEY.paid },
  { value: MOBILE_MONEY, label: 'Mobile Money', color: MONEY.partial },
  { value: 5, label: 'Credit Card', color: MONEY.owed },
] as const;

export const PAYMENT_METHOD_LABELS = table<TextKey>(
  Object.fromEntries(METHODS.map(({ value, label }) => [value, label])),
);

export const [PENDING, APPLIED, REJECTED, CANCELLED] = [0, 1, 2, 3] as const;

/** Whether a payment in this state is money that came, or will be. */
export const stands = ({ status }: { status?: number }) => status !== REJECTED && status !== CANCELLED;

/** The states of a payment. */
export const PAYMENT_STATUSES = [
  { value: PENDING, label: 'Pending', color: MONEY.partial },
  { value: APPLIED, label: 'Applied', color: MONEY.paid },
  { value: REJECTED, label: 'Rejected', color: MONEY.owed },
  { value: CANCELLED, label: 'Cancelled¦a payment', color: TONES.gray },
] as const;
