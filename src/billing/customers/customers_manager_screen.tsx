import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { usePages } from '@/core/state/pages';
import { useSearch } from '@/core/state/search';
import { ChipRow, Empty, fmtAmount, ListPage, Segments, Text, useTones, type PickerOption } from '@/kit';

import { customerDisplayName, type CustomerQuery } from '../api/customers';
import { useRereading } from '../shared/use_billing';
import { CustomerCard } from './customer_card';
import { FILTERS, isShown, pageSize, readCustomers, type CustomerFilter } from './filters';

const TYPES: readonly PickerOption<CustomerQuery['acctype']>[] = [
  { value: 2, label: 'All' },
  { value: 0, label: 'Personal' },
  { value: 1, label: 'Corporate' },
];

const TYPING_PAUSE = 300;

/** Everybody who is billed: the way to all that is done for one of them. */
export function CustomersManagerScreen({ navigation }: ScreenProps<'CustomersManager'>) {
  const t = useT();
  const { colors } = useTones();
  const { wanted: query, field: search } = useSearch(TYPING_PAUSE);
  const [acctype, setType] = useState<CustomerQuery['acctype']>(2);
  const [filter, setFilter] = useState<CustomerFilter>();
  const customers = usePages(
    [query, acctype, filter],
    ({ start }) => readCustomers(filter, { query, acctype, start }),
    { size: pageSize(filter), keyOf: ({ id }) => id },
  );
  const read = customers.data ?? [];
  const rows = read.filter((customer) => isShown(filter, customer));
  // Each page is a request: all that were scrolled through are read again only for whoever looks at them.
  useRereading(['customer', 'invoice', 'payment'], customers, { whenSeen: read.length > pageSize(filter) });

  // Of the rows that were read so far.
  const more = customers.hasMore ? '+' : '';
  const isCounted = filter !== 'debtors' && customers.total !== undefined;
  const count = isCounted ? fmtAmount(customers.total) : fmtAmount(rows.length) + more;
  const toValidate = rows.reduce((sum, { tovalid }) => sum + tovalid, 0);
  const owed = rows.reduce((sum, { balance = 0 }) => sum + balance, 0);
  const sums = [
    toValidate > 0 && `${toValidate}${more} ${t('to validate')}`,
    owed > 0 && `${fmtAmount(owed)}${more} ${t('to collect')}`,
  ].filter(Boolean);

  return (
    <ListPage
      title={t('Customers Manager')}
      subtitle={() => `${count} ${t('accounts')}`}
      of={customers}
      filter={{
        chips: (
          <>
            <View style={[styles.types, { backgroundColor: colors.surface }]}>
              <Segments options={TYPES} value={acctype} onChange={setType} />
            </View>
            <ChipRow
              options={FILTERS}
              value={filter}
              onChange={(chosen) => setFilter(chosen === filter ? undefined : chosen)}
            />
          </>
        ),
        rows,
      }}
      placeholder={t('Search customer...')}
      search={search}
      header={
        sums.length ? (
          <Text variant="caption" weight="semibold" tone="quiet" style={styles.sums}>
            {sums.join(' · ')}
          </Text>
        ) : undefined
      }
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

const styles = StyleSheet.create({
  types: { paddingHorizontal: 12, paddingTop: 8 },
  sums: { marginHorizontal: 14, marginTop: 10 },
});
