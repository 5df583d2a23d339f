import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { OldNotice, Screen } from '@/kit';
import { MenuCard } from '@/kit/menu/menu_card';

import { customerDisplayName, findCustomer } from '../api/customers';
import { BILLING_ACCENT, MONEY } from '../kit';
import { ChooseCustomer } from '../shared/choose_customer';
import { useBillingLoad } from '../shared/use_billing';
import { CustomerPanel } from './customer_panel';

const TOPICS = ['customer', 'invoice', 'payment', 'cyclic'] as const;

/** What is known of one customer, and the way to all that is kept about him. */
export function CustomerDetailScreen({ route, navigation }: ScreenProps<'CustomerDetail'>) {
  const t = useT();
  const { customerId = 0, customerName = '', currency: given = '' } = route.params ?? {};
  const found = useBillingLoad(TOPICS, customerId ? [customerId, customerName] : null, () =>
    findCustomer(customerId, customerName),
  );
  if (!customerId) return <ChooseCustomer title={t('Customer')} />;

  const customer = found.data;
  const name = customer ? customerDisplayName(customer) : customerName;
  const currency = customer?.currency || given;
  const about = { customerId, customerName: name, currency };
  return (
    <Screen
      title={name || `#${customerId}`}
      onRefresh={found.reload}
      refreshing={found.loading}
      bar={found.failed && !found.loading && <OldNotice failed={found.failed} onRetry={found.reload} />}
    >
      <CustomerPanel customer={customer} loading={found.loading} currency={currency} />
      <MenuCard
        title={t('MANAGE')}
        rows={[
          {
            glyph: 'bankingbudgetbusinesscalccalculatecalculation',
            color: BILLING_ACCENT,
            title: t('Invoices'),
            onPress: () => navigation.navigate('InvoicesList', about),
          },
          {
            glyph: 'businessfinanceloanpaymentsalary',
            color: MONEY.paid,
            title: t('Payments'),
            onPress: () => navigation.navigate('PaymentsList', about),
          },
          {
            glyph: 'cycle',
            color: '#9B59B6',
            title: t('Cyclic settings'),
            onPress: () => navigation.navigate('CyclicSettings', about),
          },
          {
            glyph: 'bubbles',
            color: MONEY.incomeTax,
            title: t('Commercial actions'),
            onPress: () => navigation.navigate('CommercialActions', about),
          },
        ]}
      />
    </Screen>
  );
}
