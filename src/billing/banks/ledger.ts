/** What a bank's ledger shows of the operations that were read. */
import { finder } from '@/core/text/finder';

import type { BankOperation } from '../api/banks';
import { MONEY } from '../kit';
import { fmtMoney } from '../shared/money';

export type Flow = 'credit' | 'debit';

/** Texts for `t`. */
export const FLOWS = {
  credit: { label: 'Credit', color: MONEY.paid, sign: '+' },
  debit: { label: 'Debit', color: MONEY.owed, sign: '−' },
} as const;

export const flowOf = ({ credit }: Pick<BankOperation, 'credit'>): Flow => (credit > 0 ? 'credit' : 'debit');

/** What tells an operation from the others of its list. */
export function nameOf(operation: BankOperation) {
  const flow = flowOf(operation);
  const amount = `${FLOWS[flow].sign}${fmtMoney(operation[flow])}`;
  return [operation.check_label || operation.description, amount].filter(Boolean).join(', ');
}

export function findOperations(operations: readonly BankOperation[], flow: Flow | undefined, search: string) {
  const isFound = finder(search);
  return operations.filter(
    (operation) => (!flow || operation[flow] > 0) && isFound(operation.check_label, operation.description),
  );
}

/** The balance is that after the first operation shown; without any, that at the end of the period. */
export function sumOperations(shown: readonly BankOperation[], closing: number | undefined) {
  const sum = (flow: Flow) => shown.reduce((total, operation) => total + operation[flow], 0);
  return { credits: sum('credit'), debits: sum('debit'), balance: shown[0]?.balance ?? closing };
}
