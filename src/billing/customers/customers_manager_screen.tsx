import { useState } from 'react';

import { useBillingRefresh } from '@/core/billing/billing';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { usePages } from '@/core/state/pages';
import { useSearch } from '@/core/state/search';
import { ChipRow, Empty, fmtAmount, Segments } from '@/kit';
import { ListPage } from '@/kit/records/list_page';

import { customerDisplayName, type CustomerQuery } from '../api/customers';
import { CustomerCard } from './customer_card';
import { FILTERS, pageSize, readCustomers, type CustomerFilter } from './filters';

const TYPES: readonly { value: NonNullable<CustomerQuery['acctype']>; label: string }[] = [
  { value: 2, label: 'All' },
  { value: 0, label: 'Personal' },
  { value: 1, label: 'Corporate' },
];

const TYPING_PAUSE = 300;

/** Everybody who is billed: the way to all that is done for one of them. */
export function CustomersManagerScreen({ navigation }: ScreenProps<'CustomersManager'>) {
  const t = useT();
  const { wanted: query, field: search } = useSearch(TYPING_PAUSE);
  const [acctype, setType] = useState<CustomerQuery['acctype']>(2);
  const [filter, setFilter] = useState<CustomerFilter>();
  const customers = usePages(
    [query, acctype, filter],
    ({ start }) => readCustomers(filter, { query, acctype, start }),
    { size: pageSize(filter), keyOf: ({ id }) => id },
  );
  useBillingRefresh(['customer', 'invoice', 'payment'], customers.reloadQuietly);

  const inBrief = () => {
    const rows = customers.data ?? [];
    const toValidate = rows.reduce((sum, { tovalid }) => sum + tovalid, 0);
    const owed = rows.reduce((sum, { balance = 0 }) => sum + balance, 0);
    return [
      `${fmtAmount(customers.total)} ${t('accounts')}`,
      toValidate > 0 && `${toValidate} ${t('to validate')}`,
      owed > 0 && `${fmtAmount(owed)} ${t('TTC')}`,
    ]
      .filter(Boolean)
      .join(' · ');
  };

  return (
    <ListPage
      title={t('Customers Manager')}
      subtitle={inBrief}
      of={customers}
      filter={{
        chips: (
          <>
            <Segments options={TYPES} value={acctype} onChange={setType} />
            <ChipRow
              options={FILTERS}
              value={filter}
              onChange={(chosen) => setFilter(chosen === filter ? undefined : chosen)}
            />
          </>
        ),
      }}
      placeholder={t('Search customer...')}
      search={search}
      renderCard={(customer) => (
        <CustomerCard
          customer={customer}
          onPress={() =>
            navigation.navigate('CustomerDetail', {
              customerId: customer.id,
              customerName: customerDisplayName(customer),
              currency: customer.currency,
            })
          }
        />
      )}
      empty={<Empty glyph="user" title={t('No customer.')} />}
    />
  );
}
