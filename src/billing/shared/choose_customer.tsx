import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { Empty, Screen } from '@/kit';

/** A page about one customer that was opened without any. */
export function ChooseCustomer({ title }: { title: string }) {
  const t = useT();
  return (
    <Screen title={title}>
      <Empty
        glyph="user"
        title={t('Select a customer')}
        subtitle={t('Invoices are scoped per customer. Open the Customers Manager to pick one.')}
        action={t('Customers Manager')}
        onAction={() => navigate('CustomersManager')}
      />
    </Screen>
  );
}
