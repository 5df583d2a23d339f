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
    const whole = cashFor(bills);
    // Now and then in two halves.
    const first = ownAge < 124 || chance(id, 652) < 0.04 ? Math.floor(whole / 2) : whole;
    const again = midnight(at, 24);
    if (at < now) seeds.push({ payment: payFor(bills, first, at, now, id), bills });
    if (first < whole && ownAge > 124 && again < now)
      seeds.push({ payment: payFor(bills, whole - first, again, now, id + 1), bills });
  }
  return seeds;
}

/** Large companies and offices keep the taxes and pay them to the State themselves. */
const heldBy = ({ id, vat }: Client) => ({ holdVat: vat > 0 && id % 7 === 0, holdIs: vat > 0 && id % 5 === 0 });

/** What reaches the bank when all of it is paid, without centimes. */
function cashFor(bills: readonly BillingDocument[]): number {
  let cash = 0;
  for (const bill of bills) {
    const { holdIs, holdVat } = heldBy(bill.client);
    cash += (dueOf(bill) * (1 + (holdVat ? 0 : bill.vat) - (holdIs ? IS_RATE : 0))) / (1 + bill.vat);
  }
  return Math.round(cash);
}

function payFor(bills: readonly BillingDocument[], amount: number, at: number, now: number, key: number): Payment {
  const client = bills[0]?.client as Client;
  const fate = chance(key, 653);
  const fresh = now - at < 6 * DAY && fate < 0.6;
  const status = fresh ? PENDING : fate > 0.995 ? REJECTED : fate > 0.99 ? CANCELLED : APPLIED;
  const invoices = bills.map(({ number }) => number).join(',');
  return { ...paid(client, at, amount, status, key), ...heldBy(client), invoices };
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
