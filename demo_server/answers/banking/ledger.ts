/** A bank's ledger: the customers' payments and the company's own movements as one list, and what follows from it. */
import { dayText, midnight } from '../../world/clock';
import { nameOf } from '../../world/clients';
import type { World } from '../../world/world';
import { APPLIED, ledgerOf, type Bank, type Payment } from '../invoicing/books';
import { round } from '../invoicing/money';
import { movementsOf, type Movement } from './movements';

export interface Entry {
  id: number;
  at: number;
  valueDay: string;
  label: string;
  description: string;
  debit: number;
  credit: number;
  /** What the bank held after it. */
  balance: number;
  /** Set for the company's own; a customer's payment has none. */
  movement?: Movement;
}

/** Payments are counted apart from movements, and both stand in one ledger. */
const PAYMENT_IDS = 10_000_000;

/** A cheque takes two days to reach the account, a transfer one. */
const DAYS_TO_CLEAR: Readonly<Record<number, number>> = { 1: 2, 2: 1 };

function ofPayment({ amount, at, client, descript, id, invoices, method }: Payment): Entry {
  const days = DAYS_TO_CLEAR[method];
  const numbers = invoices && `${invoices.includes(',') ? 'Factures' : 'Facture'} ${invoices.replaceAll(',', ', ')}`;
  return {
    id: PAYMENT_IDS + id,
    at,
    credit: amount,
    debit: 0,
    balance: 0,
    label: nameOf(client),
    valueDay: days ? dayText(midnight(at, days)) : '',
    description: [numbers, descript].filter(Boolean).join(' · '),
  };
}

function ofMovement(movement: Movement, { id: bank }: Bank): Entry {
  const { id, amount, at, description, from, label, valueDay } = movement;
  const [debit, credit] = from === bank ? [amount, 0] : [0, amount];
  return { id, at, valueDay, label, description, debit, credit, balance: 0, movement };
}

/** All that ever happened in a bank, oldest first. */
export function entriesOf(world: World, bank: Bank): Entry[] {
  const entries: Entry[] = [];
  for (const payment of ledgerOf(world).payments)
    if (payment.bankid === bank.id && payment.status === APPLIED) entries.push(ofPayment(payment));
  for (const movement of movementsOf(world))
    if (movement.from === bank.id || movement.to === bank.id) entries.push(ofMovement(movement, bank));
  entries.sort((a, b) => a.at - b.at || a.id - b.id);
  let balance = bank.opening;
  for (const entry of entries) entry.balance = balance = round(balance + entry.credit - entry.debit);
  return entries;
}

export interface Statement {
  /** What the bank held before the period, and after it. */
  opening: number;
  closing: number;
  /** Oldest first. */
  entries: Entry[];
}

/** `from` and `until` are moments; the period ends just before the second. */
export function statementOf(world: World, bank: Bank, from: number, until: number): Statement {
  const all = entriesOf(world, bank);
  const first = all.findIndex(({ at }) => at >= from);
  const begins = first < 0 ? all.length : first;
  const entries = all.slice(begins).filter(({ at }) => at < until);
  const opening = all[begins - 1]?.balance ?? bank.opening;
  return { opening, closing: entries.at(-1)?.balance ?? opening, entries };
}
