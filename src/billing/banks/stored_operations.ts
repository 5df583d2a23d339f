/** How the operations of a ledger are found again, wherever in it they stand, and new ones booked once. */
import { gotNoAnswer } from '@/core/server/replies';
import { registerCache } from '@/core/state/caches';
import { isSame, plain } from '@/core/state/likeness';
import { findInPages } from '@/core/state/pages';
import { firstRead, thisAccount } from '@/core/state/soon';
import { inTurn } from '@/core/state/turns';

import {
  askBankOperations,
  createBankOperation,
  LEDGER_PAGES,
  listBankOperations,
  type BankOperation,
  type EditedOperation,
} from '../api/banks';
import { toCents } from '../shared/money';

const onDay = ({ bankid, trans_date }: Pick<EditedOperation, 'bankid' | 'trans_date'>) =>
  listBankOperations({ bankid, date1: trans_date, date2: trans_date });

/** Reads an operation again: mostly it is where it was. Undefined when it is in no part of the ledger any more. */
export async function findOperation(
  bankid: number,
  { id, trans_date }: BankOperation,
): Promise<BankOperation | undefined> {
  const isIt = (operation: BankOperation) => operation.id === id;
  const ever = { bankid, date1: '', date2: '' };
  return (
    (await onDay({ bankid, trans_date })).find(isIt) ??
    findInPages((asked) => askBankOperations(ever, asked), LEDGER_PAGES, isIt)
  );
}

interface Attempt {
  operation: EditedOperation;
  /** What stood on its day before it was sent. */
  before: ReadonlySet<number>;
}

/** A request may arrive long after its sender has given up, so none is forgotten. */
const booked = new Set<Attempt>();
registerCache(() => booked.clear());

/** What has come to the bank's ledger since, on the days of those that were booked from here. */
export async function newOperations(bankid: number): Promise<BankOperation[]> {
  const attempts = [...booked].filter(({ operation }) => operation.bankid === bankid);
  const since = async ({ operation, before }: Attempt) => (await onDay(operation)).filter(({ id }) => !before.has(id));
  return (await Promise.all(attempts.map(since))).flat();
}

/**
 * Books an operation. Where the same one stands in the ledger already, be it from another form or a colleague, `again` is
 * asked whether this is a further one; it fails for a no.
 */
export function bookOperation(operation: EditedOperation, again: (found: readonly BankOperation[]) => Promise<void>) {
  const stays = thisAccount();
  // One that was left while it is on its way must have come before the next one looks for it.
  return inTurn(`ledger ${operation.bankid}`, () => {
    stays();
    return bookNow(operation, again);
  });
}

async function bookNow(operation: EditedOperation, again: (found: readonly BankOperation[]) => Promise<void>) {
  const there = await firstRead(onDay(operation));
  const found = there.filter((one) => contentOf(one) === contentOf(operation));
  if (found.length) await again(found);
  for (const attempt of booked) if (isSame(attempt.operation, operation)) booked.delete(attempt);
  const before = new Set(there.map(({ id }) => id));
  const attempt = { operation, before };
  booked.add(attempt);
  try {
    await createBankOperation(operation);
  } catch (failure) {
    if (!gotNoAnswer(failure)) booked.delete(attempt);
    throw failure;
  }
}

const contentOf = ({ credit, debit, check_label, description }: Omit<EditedOperation, 'bankid'>) =>
  [toCents(credit), toCents(debit), plain(check_label), plain(description)].join('|');
