import { TONES } from '@/core/theme/tones';

import { listCustomers, type BillingCustomer, type CustomerQuery } from '../api/customers';
import { MONEY } from '../kit';

export type CustomerFilter = (typeof FILTERS)[number]['value'];

/** Texts for `t`. */
export const FILTERS = [
  { value: 'debtors', label: 'Debtors', color: MONEY.owed },
  { value: 'tovalid', label: 'To validate', color: MONEY.toValidate },
  { value: 'isnew', label: 'New¦new customers', color: TONES.yellow },
  { value: 'pending', label: 'Pending', color: MONEY.proposition },
  { value: 'disabled', label: 'Disabled', color: TONES.gray },
] as const;

/** The debtors come in larger pages, those who owe most first. */
export const pageSize = (filter?: CustomerFilter) => (filter === 'debtors' ? 200 : 50);

export async function readCustomers(
  filter: CustomerFilter | undefined,
  { start = 0, ...asked }: Pick<CustomerQuery, 'query' | 'acctype' | 'start'>,
) {
  const isDebtors = filter === 'debtors';
  const page = await listCustomers({
    ...asked,
    start,
    limit: pageSize(filter),
    ...(isDebtors ? { sort: 'balance', dir: 'DESC' } : { sort: 'cmpname', dir: 'ASC' }),
    active: filter === 'disabled' ? 0 : 1,
    tovalid: filter === 'tovalid' ? 1 : 0,
    isnew: filter === 'isnew' ? 1 : 0,
    payments: filter === 'pending' ? 1 : 0,
  });
  if (!isDebtors) return page;
  // Behind one who owes nothing there are no more debtors.
  const isLast = !owes(page.rows.at(-1));
  return { rows: page.rows, total: isLast ? start + page.rows.length : undefined };
}

const owes = (customer?: BillingCustomer) => (customer?.balance ?? 0) > 0;

/** The last page of debtors goes on with those who owe nothing; of these it shows whose invoices wait for validation. */
export const isShown = (filter: CustomerFilter | undefined, customer: BillingCustomer) =>
  filter !== 'debtors' || owes(customer) || customer.tovalid > 0;
