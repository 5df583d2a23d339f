import { OPERATOR, OWNER, PARTNER } from '../../world/accounts';
import { midnight } from '../../world/clock';
import type { Client } from '../../world/clients';
import { DAY, HOUR } from '../../world/days';
import { between, chance, pick } from '../../world/random';
import { bankFor } from './banks';
import { dueOf, IS_RATE, settle } from './money';
import {
  APPLIED,
  CANCELLED,
  INVOICE,
  PENDING,
  REJECTED,
  type BillingDocument,
  type Payment,
  type PaymentStatus,
} from './records';

const FIRST_ID = 520_000;

/** How customers pay: most within weeks, some a few bills at once, a few never. */
type Habit = 'prompt' | 'slow' | 'never';
const habitOf = (id: number): Habit => (chance(id, 630) < 0.72 ? 'prompt' : chance(id, 631) < 0.9 ? 'slow' : 'never');

interface Seed {
  payment: Payment;
  bills: readonly BillingDocument[];
}

export function seedPayments(now: number, clients: readonly Client[], documents: readonly BillingDocument[]) {
  const seeds = [...forInvoices(now, documents), ...withoutInvoices(now, clients)];
  seeds.sort((a, b) => a.payment.at - b.payment.at);
  return seeds.map(({ payment, bills }, index) => {
    payment.id = FIRST_ID + index;
    if (payment.status !== APPLIED) return payment;
    settle(payment, bills);
    // The VAT of a month is declared in the course of the next.
    for (const bill of bills) bill.declared ||= bill.vat > 0 && now - payment.at > 40 * DAY;
    return payment;
  });
}

function forInvoices(now: number, documents: readonly BillingDocument[]): Seed[] {
  const seeds: Seed[] = [];
  const waiting = new Map<Client, BillingDocument[]>();
  for (const document of documents) {
    if (document.type !== INVOICE || !document.valid) continue;
    const { client, id } = document;
    // Of what was last sold to the account that everybody tries, one invoice is open and one paid in part.
    const ownAge = client.id === OWNER && !document.autogen ? (now - document.at) / DAY : Infinity;
    if (ownAge < 62) continue;
    const habit = habitOf(client.id);
    const bills = waiting.get(client) ?? [];
    bills.push(document);
    if (habit === 'never' || (habit === 'slow' && (id + client.id) % 3)) {
      waiting.set(client, bills);
      continue;
    }
    waiting.delete(client);
    const at = midnight(document.at, Math.ceil(between(2, habit === 'prompt' ? 30 : 60, id, 650))) + 10 * HOUR;
    // Now and then in two halves.
    const part = ownAge < 124 || chance(id, 652) < 0.04 ? 0.5 : 1;
    const again = midnight(at, 24);
    if (at < now) seeds.push({ payment: payFor(bills, part, at, now, id), bills });
    if (part < 1 && ownAge > 124 && again < now)
      seeds.push({ payment: payFor(bills, part, again, now, id + 1), bills });
  }
  return seeds;
}

function payFor(bills: readonly BillingDocument[], part: number, at: number, now: number, key: number): Payment {
  const client = bills[0]?.client as Client;
  const { id, vat } = client;
  // Large companies and offices keep the taxes and pay them to the State themselves.
  const holdVat = vat > 0 && id % 7 === 0;
  const holdIs = vat > 0 && id % 5 === 0;
  let due = 0;
  for (const bill of bills) due += dueOf(bill);
  const cash = (due * (1 + (holdVat ? 0 : vat) - (holdIs ? IS_RATE : 0))) / (1 + vat);
  const fate = chance(key, 653);
  const fresh = now - at < 6 * DAY && fate < 0.6;
  const status = fresh ? PENDING : fate > 0.995 ? REJECTED : fate > 0.99 ? CANCELLED : APPLIED;
  return {
    ...paid(client, at, Math.round(cash * part), status, key),
    invoices: bills.map(({ number }) => number).join(','),
    holdVat,
    holdIs,
  };
}

/** Money came in, and nobody has found out yet what for; or it was paid ahead. */
function withoutInvoices(now: number, clients: readonly Client[]): Seed[] {
  const payers = clients.filter(({ id, active }) => active && chance(id, 656) < 0.02);
  return payers.map((client) => {
    const { id, vehicles } = client;
    const at = midnight(now, -Math.floor(between(0, 25, id, 657))) + 9 * HOUR;
    const pending = now - at < 12 * DAY;
    const payment = paid(client, Math.min(at, now), vehicles * 10_000, pending ? PENDING : APPLIED, id);
    const type = pending ? 1 : pick([2, 3], id, 658);
    const descript = pending ? 'Versement sans référence' : type === 2 ? 'Dépôt de garantie' : 'Avance sur abonnement';
    return { payment: { ...payment, type, descript }, bills: [] };
  });
}

function paid(client: Client, at: number, amount: number, status: PaymentStatus, key: number): Payment {
  // Nobody carries millions to the counter, and no phone sends them.
  const byCompany = amount > 1_000_000 ? [1, 2, 2] : [1, 1, 2, 2, 2, 3, 4];
  const method = pick(client.corporate ? byCompany : [3, 3, 4, 4, 4, 5], key, 651);
  return {
    id: 0,
    client,
    at,
    amount,
    method,
    invoices: '',
    bankid: bankFor(client.partner === PARTNER ? PARTNER : OPERATOR, method, key),
    descript: '',
    type: 1,
    status,
    vat: client.vat,
    holdVat: false,
    holdIs: false,
  };
}
