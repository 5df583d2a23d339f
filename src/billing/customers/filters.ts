import { TONES } from '@/core/theme/tones';

import { listCustomers, type CustomerQuery } from '../api/customers';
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

/** The debtors come as one page, those who owe most first. */
export const pageSize = (filter?: CustomerFilter) => (filter === 'debtors' ? 200 : 50);

export async function readCustomers(
  filter: CustomerFilter | undefined,
  asked: Pick<CustomerQuery, 'query' | 'acctype' | 'start'>,
) {
  const isDebtors = filter === 'debtors';
  const page = await listCustomers({
    ...asked,
    limit: pageSize(filter),
    ...(isDebtors ? { sort: 'balance', dir: 'DESC' } : { sort: 'cmpname', dir: 'ASC' }),
    active: filter === 'disabled' ? 0 : 1,
    tovalid: filter === 'tovalid' ? 1 : 0,
    isnew: filter === 'isnew' ? 1 : 0,
    payments: filter === 'pending' ? 1 : 0,
  });
  if (!isDebtors) return page;
  const rows = page.rows.filter(({ balance = 0, tovalid }) => balance > 0 || tovalid > 0);
  return { rows, total: rows.length };
}
