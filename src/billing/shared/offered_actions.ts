import { INVOICE, PROPOSITION } from './labels';

export type DocumentAction = 'edit' | 'validate' | 'pay' | 'pdf' | 'slip' | 'convert' | 'rollback' | 'remove';

interface Standing {
  type: number;
  /** For its validation. */
  waits: boolean;
  isValidated: boolean;
  /** What is still to be paid, where that is known. */
  balance?: number;
}

/** What a document offers, in the order of its buttons: on its own page and, but for payments, in its list. */
export function actionsOf({ type, waits, isValidated, balance = 0 }: Standing, canWrite: boolean): DocumentAction[] {
  const isInvoice = type === INVOICE;
  const isProposition = type === PROPOSITION;
  const isFinal = isInvoice && isValidated;
  const offered: Record<DocumentAction, boolean> = {
    edit: canWrite && waits,
    validate: canWrite && isInvoice && waits,
    pay: canWrite && isFinal && balance > 0,
    pdf: isFinal || isProposition,
    slip: isFinal,
    convert: canWrite && (isFinal || isProposition),
    rollback: canWrite && isFinal,
    remove: canWrite && ((isInvoice && waits) || isProposition),
  };
  return (Object.keys(offered) as DocumentAction[]).filter((action) => offered[action]);
}
