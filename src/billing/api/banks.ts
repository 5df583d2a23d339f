/** The company's own bank accounts and their ledgers. */
import { ask } from '@/core/server/ask';
import { flag, integer, list, number, record, rows, text, type Row } from '@/core/server/read';
import { formatDate, readDate } from '@/core/time/days';

import { billingList, billingWrite, done, PACKAGE } from './requests';

export interface BankAccount {
  id: number;
  name: string;
  /** The account's number at the bank. */
  rib: string;
  /** Whom to ask there. */
  manager: string;
  phone: string;
  /** Sub-users may write in its ledger too. */
  editable: boolean;
}

export interface BankOperation {
  id: number;
  trans_date: string;
  value_date: string;
  check_label: string;
  description: string;
  debit: number;
  credit: number;
  /** Of the account after it; null where the server doesn't know, undefined where it sends none. */
  balance: number | null | undefined;
}

export const listBanks = async (): Promise<BankAccount[]> =>
  (await billingList('Banks', 'list', { start: 0, limit: 200 })).rows.map((row) => ({
    id: integer(row.id),
    name: text(row.name),
    rib: text(row.rib),
    manager: text(row.manager),
    phone: text(row.phone),
    editable: number(row.editable) === 1,
  }));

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

/** Of a longer period only the newest are read at once. */
export const MOST_OPERATIONS = 500;

export const listBankOperations = async (period: BankPeriod, start = 0): Promise<BankOperation[]> =>
  (await billingList('BankOperations', 'list', { ...period, start, limit: MOST_OPERATIONS })).rows.map((row) => ({
    id: integer(row.id),
    trans_date: dayOf(text(row.trans_date)),
    value_date: text(row.value_date),
    check_label: text(row.check_label),
    description: text(row.description),
    debit: number(row.debit),
    credit: number(row.credit),
    balance: row.balance === undefined ? undefined : number(row.balance, null),
  }));

/** The account's balance at the end of a period; undefined where the server gives none. */
export async function getBankSummary(period: BankPeriod): Promise<number | undefined> {
  const reply = await ask({ plug: 'BankOperations', package: PACKAGE, task: 'summary', ...period });
  const { success, rows: given, data } = record(reply);
  if (success === false) return undefined;
  const summary = Array.isArray(given) ? rows(reply)[0] : (data ?? reply);
  return number(record(summary).balance, undefined);
}

interface Flow {
  credit: number;
  debit: number;
}

export interface ExpenseCategory {
  category: string;
  count: number;
  debit: number;
  /** Money that only changed places. */
  is_treasury: boolean;
}

/** One bank over a period, as the server works it out. */
export interface BankSynthesisReport {
  bank_name: string;
  opening_balance: number;
  total_credit: number;
  total_debit: number;
  /** The part of the debits that only changed places. */
  treasury_out: number;
  real_expense: number;
  net: number;
  closing_balance: number;
  count: number;
  by_month: (Flow & { month: string; net: number })[];
  by_category: ExpenseCategory[];
  by_person: (Flow & { person: string; count: number })[];
  top_expenses: { description: string; trans_date: string; person: string; debit: number }[];
}

const flow = (row: Row): Flow => ({ credit: number(row.credit), debit: number(row.debit) });
const entries = <Entry>(given: unknown, read: (row: Row) => Entry) => list(given).map((entry) => read(record(entry)));

/** Null where the server has no such report. */
export async function getBankSynthesis(period: BankPeriod): Promise<BankSynthesisReport | null> {
  const reply = await ask({ plug: 'BankOperations', package: PACKAGE, task: 'synthesis', ...period });
  const report = record(reply);
  if (!Object.keys(report).length || report.success === false) return null;
  const [total_debit, treasury_out] = [number(report.total_debit), number(report.treasury_out)];
  return {
    bank_name: text(report.bank_name),
    opening_balance: number(report.opening_balance),
    total_credit: number(report.total_credit),
    total_debit,
    treasury_out,
    real_expense: number(report.real_expense, total_debit - treasury_out),
    net: number(report.net),
    closing_balance: number(report.closing_balance),
    count: number(report.count),
    by_month: entries(report.by_month, (row) => ({ ...flow(row), month: text(row.month), net: number(row.net) })),
    by_category: entries(report.by_category, (row) => ({
      category: text(row.category),
      count: number(row.count),
      debit: number(row.debit),
      is_treasury: flag(row.is_treasury),
    })),
    by_person: entries(report.by_person, (row) => ({
      ...flow(row),
      person: text(row.person),
      count: number(row.count),
    })),
    top_expenses: entries(report.top_expenses, (row) => ({
      description: text(row.description),
      trans_date: text(row.trans_date),
      person: text(row.person),
      debit: number(row.debit),
    })),
  };
}

export type EditedOperation = Omit<BankOperation, 'id' | 'balance'> & { bankid: number };

const TOPICS = ['bank', 'payment'] as const;

export const createBankOperation = (operation: EditedOperation) =>
  billingWrite({ plug: 'BankOperations', task: 'new', ...operation }, TOPICS, done);

export const updateBankOperation = (operation: EditedOperation & { id: number }) =>
  billingWrite({ plug: 'BankOperations', task: 'update', ...operation }, TOPICS, done);

export const deleteBankOperation = (id: number, bankid: number) =>
  billingWrite({ plug: 'BankOperations', task: 'delete', id, bankid }, TOPICS, done);
