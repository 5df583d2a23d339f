/** What the overview tells of many customers, or of one customer's own papers. */
import type { BillingCustomer } from '../../api/customers';
import type { InvoiceHeader } from '../../api/invoices';
import { INVOICE } from '../../shared/labels';

export interface CustomerFigures {
  clients: number;
  /** What they owe, less what some have paid too much. */
  balance: number;
  toValidate: number;
  vehicles: number;
  debtors: number;
  withoutPackage: number;
  personal: number;
  corporate: number;
  disabled: number;
  /** Who owes most, the largest debt first. */
  topDebtors: BillingCustomer[];
}

const TOP = 25;

export function sumCustomers(customers: readonly BillingCustomer[]): CustomerFigures {
  const sums = { balance: 0, toValidate: 0, vehicles: 0, withoutPackage: 0, personal: 0, corporate: 0, disabled: 0 };
  const debtors: BillingCustomer[] = [];
  for (const customer of customers) {
    const { balance = 0, vehicles = 0, tovalid, packageid, active, disabled, acctype } = customer;
    sums.balance += balance;
    sums.toValidate += tovalid;
    sums.vehicles += vehicles;
    if (!packageid) sums.withoutPackage += 1;
    sums[active === 0 || disabled === 1 ? 'disabled' : acctype === 1 ? 'corporate' : 'personal'] += 1;
    if (balance > 0) debtors.push(customer);
  }
  debtors.sort((one, other) => (other.balance ?? 0) - (one.balance ?? 0));
  return { ...sums, clients: customers.length, debtors: debtors.length, topDebtors: debtors.slice(0, TOP) };
}

export interface OwnFigures {
  documents: number;
  /** Invoices that nobody has validated yet are in neither amount. */
  toValidate: number;
  toPay: number;
  paid: number;
  /** Of the newest document: the server's date text, "" without one. */
  lastDate: string;
}

export function sumOwnInvoices(invoices: readonly InvoiceHeader[]): OwnFigures {
  const sums = { toValidate: 0, toPay: 0, paid: 0, lastDate: '' };
  for (const { type, valid, payments = 0, due = 0, date } of invoices) {
    if (date > sums.lastDate) sums.lastDate = date;
    if (type !== INVOICE) continue;
    if (valid === 0) sums.toValidate += 1;
    else {
      sums.paid += payments;
      sums.toPay += Math.max(0, due - payments);
    }
  }
  return { ...sums, documents: invoices.length };
}

/** How much of what was billed is paid, in whole percent; undefined where nothing was billed. */
export function paidRate({ toPay, paid }: Pick<OwnFigures, 'toPay' | 'paid'>) {
  const billed = toPay + paid;
  return billed > 0 ? Math.min(100, Math.round((paid * 100) / billed)) : undefined;
}
