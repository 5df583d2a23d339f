import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { useSearch } from '@/core/state/search';
import { Empty, fmtAmount, ListPage, RecordCard, Text } from '@/kit';
import { screenFav } from '@/kit/menu/favourites';

import { listAirtimeCustomers } from '../../api/airtime/refills';
import { AIRTIME } from '../../kit';

const FAVOURITE = screenFav('AirtimeCustomers', { label: 'Airtime', glyph: 'simcard', color: AIRTIME.accent });

/** The accounts whose SIM cards are topped up. */
export function AirtimeCustomersScreen({ navigation }: ScreenProps<'AirtimeCustomers'>) {
  const t = useT();
  const { wanted, field } = useSearch();
  const customers = useLoad(['customers', wanted], () => listAirtimeCustomers(wanted));
  useReloadOnFocus(customers);
  const rows = customers.data ?? [];
  return (
    <ListPage
      title={t('Customers')}
      favourite={FAVOURITE}
      figures={[
        { label: 'Customers', value: rows.length, color: AIRTIME.accent },
        { label: 'Refills¦airtime', value: rows.reduce((sum, { total }) => sum + total, 0) },
        { label: 'Total', value: fmtAmount(rows.reduce((sum, { amount }) => sum + amount, 0)) },
      ]}
      of={customers}
      placeholder={t('Search a customer...')}
      search={field}
      renderCard={({ id, name, isCompany, total, amount }) => (
        <RecordCard
          title={name || `#${id}`}
          subtitle={`${total} ${t(total > 1 ? 'refills¦airtime' : 'refill¦airtime')}`}
          sign={{ glyph: isCompany ? 'users1' : 'user1', color: AIRTIME.accent }}
          marks={
            <Text weight="bold" tone="tint">
              {fmtAmount(amount)}
            </Text>
          }
          onPress={() => navigation.navigate('AirtimeDashboard', { customerid: id, name })}
        />
      )}
      empty={<Empty title={t('No refill')} subtitle={t('No airtime refill recorded for these accounts.')} />}
    />
  );
}
