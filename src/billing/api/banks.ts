/** The company's own bank accounts and their ledgers. */
import { ask } from '@/core/server/ask';
import { fields, flag, isOne, integer, list, number, record, rows, text, type Row } from '@/core/server/read';
import { inSession } from '@/core/server/replies';
import { readPages, type PageAsked } from '@/core/state/pages';
import { formatDate, readDate } from '@/core/time/days';

import { billingList, billingWrite, done, PACKAGE } from './requests';

export type BankAccount = ReturnType<typeof readBank>;
const readBank = fields({
  id: integer,
  name: text,
  /** The account's number at the bank. */
  rib: text,
  /** Whom to ask there. */
  manager: text,
  phone: text,
  /** Sub-users may write in its ledger too. */
  editable: isOne,
});

export type BankOperation = ReturnType<typeof readOperation>;
const readOperation = fields({
  id: integer,
  trans_date: (value) => dayOf(text(value)),
  value_date: text,
  check_label: text,
  description: text,
  debit: number,
  credit: number,
  /** Of the account after it; null where the server doesn't know, undefined where it sends none. */
  balance: (value) => (value === undefined ? undefined : number(value, null)),
});

export const listBanks = async (): Promise<BankAccount[]> =>
  (await billingList('Banks', 'list', { start: 0, limit: 200 })).rows.map(readBank);

/** Some servers give the time as well, which is never sent. */
function dayOf(given: string) {
  const date = readDate(given);
  return date ? formatDate(date) : given;
}

export interface BankPeriod {
  bankid: number;
  /** "" for no bound. */
  date1: string;
  date2: string;
}

/** How a ledger is read, the newest first. */
export const LEDGER_PAGES = { size: 500, keyOf: ({ id }: BankOperation) => id, whole: true };

export async function askBankOperations(period: BankPeriod, { start, limit }: PageAsked) {
  const page = await billingList('BankOperations', 'list', { ...period, start, limit });
  return { ...page, rows: page.rows.map(readOperation) };
}

export const listBankOperations = (period: BankPeriod) =>
  readPages((asked) => askBankOperations(period, asked), LEDGER_PAGES);

/** The account's balance at the end of a period; undefined where the server gives none. */
export async function getBankSummary(period: BankPeriod): Promise<number | undefined> {
  const reply = inSession(await ask({ plug: 'BankOperations', package: PACKAGE, task: 'summary', ...period }));
  const { success, rows: given, data } = record(reply);
  if (success === false) return undefined;
  const summary = Array.isArray(given) ? rows(reply)[0] : (data ?? reply);
  return number(record(summary).balance, undefined);
}

export type ExpenseCategory = ReturnType<typeof readCategory>;
const readCategory = fields({
  category: text,
  count: number,
  debit: number,
  /** Money that only changed places. */
  is_treasury: flag,
});

const readMonth = fields({ month: text, credit: number, debit: number, net: number });
const readPerson = fields({ person: text, credit: number, debit: number, count: number });
const readExpense = fields({ description: text, trans_date: text, person: text, debit: number });

const readReportFields = fields({
  bank_name: text,
  opening_balance: number,
  total_credit: number,
  total_debit: number,
  /** The part of the debits that only changed places. */
  treasury_out: number,
  net: number,
  closing_balance: number,
  count: number,
  by_month: (months) => list(months).map(readMonth),
  by_category: (categories) => list(categories).map(readCategory),
  by_person: (persons) => list(persons).map(readPerson),
  top_expenses: (expenses) => list(expenses).map(readExpense),
});

/** One bank over a period, as the server works it out. */
export type BankSynthesisReport = ReturnType<typeof readReport>;
function readReport(row: Row) {
  const report = readReportFields(row);
  return { ...report, real_expense: number(row.real_expense, report.total_debit - report.treasury_out) };
}

/** Null where the server has no such report. One that is disturbed says as little: then what is `shown` stays. */
export async function getBankSynthesis(
  period: BankPeriod,
  shown: BankSynthesisReport | null = null,
): Promise<BankSynthesisReport | null> {
  const reply = record(
    inSession(await ask({ plug: 'BankOperations', package: PACKAGE, task: 'synthesis', ...period })),
  );
  return Object.keys(reply).length && reply.success !== false ? readReport(reply) : shown;
}

export type EditedOperation = Omit<BankOperation, 'id' | 'balance'> & { bankid: number };

const TOPICS = ['bank', 'payment'] as const;

export const createBankOperation = (operation: EditedOperation) =>
  billingWrite({ plug: 'BankOperations', task: 'new', ...operation }, TOPICS, done);

export const updateBankOperation = (operation: EditedOperation & { id: number }) =>
  billingWrite({ plug: 'BankOperations', task: 'update', ...operation }, TOPICS, done);

export const deleteBankOperation = (id: number, bankid: number) =>
  billingWrite({ plug: 'BankOperations', task: 'delete', id, bankid }, TOPICS, done);
