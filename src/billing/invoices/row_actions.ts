import type { RowAction } from '@/kit/lists/swipe_row';

import type { InvoiceHeader } from '../api/invoices';
import { MONEY } from '../kit';
import { INVOICE, PROPOSITION } from '../shared/labels';

type Doing = Record<'validate' | 'edit' | 'pdf' | 'slip' | 'rollback' | 'remove', () => void>;

/** What a document offers in its list. One whose state the server doesn't say neither waits nor is validated. */
export function rowActions({ type, valid }: Pick<InvoiceHeader, 'type' | 'valid'>, canWrite: boolean, on: Doing) {
  const isInvoice = type === INVOICE;
  const waits = valid === 0;
  const isValidated = isInvoice && valid === 1;
  const isProposition = type === PROPOSITION;
  const actions: (RowAction & { offered: boolean })[] = [
    {
      offered: canWrite && isInvoice && waits,
      label: 'Validate',
      glyph: 'checkmark-circle',
      color: MONEY.paid,
      onPress: on.validate,
    },
    { offered: canWrite && waits, label: 'Edit', glyph: 'pencil', color: MONEY.proposition, onPress: on.edit },
    {
      offered: isValidated || isProposition,
      label: 'PDF',
      glyph: 'download4',
      color: MONEY.incomeTax,
      onPress: on.pdf,
    },
    { offered: isValidated, label: 'Slip', glyph: 'boxhandtrucklogistics', color: MONEY.withheld, onPress: on.slip },
    {
      offered: canWrite && isValidated,
      label: 'Rollback',
      glyph: 'ccw',
      color: MONEY.toValidate,
      onPress: on.rollback,
    },
    {
      offered: canWrite && ((isInvoice && waits) || isProposition),
      label: 'Delete',
      glyph: 'tnvdelete',
      color: MONEY.owed,
      onPress: on.remove,
    },
  ];
  return actions.filter(({ offered }) => offered);
}
