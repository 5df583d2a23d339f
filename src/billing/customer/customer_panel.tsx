import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Block, Figure, fmtAmount, fmtDay, InfoRow, TONES } from '@/kit';

import type { BillingCustomer } from '../api/customers';
import { MONEY } from '../kit';
import { CustomerMarks, customerSign } from '../shared/customer_look';
import { fmtMoney } from '../shared/money';
import { Contacts } from './contacts';

interface CustomerPanelProps {
  /** Undefined while he is not known. */
  customer: BillingCustomer | undefined;
  loading: boolean;
  currency: string;
}

/** What he is, owes and has; dashes for what is not known. */
export function CustomerPanel({ customer, loading, currency }: CustomerPanelProps) {
  const t = useT();
  const { acctype, country, balance, vehicles, totalinv, pkgname, last_invoice } = customer ?? {};
  const kind = customer ? t(acctype === 1 ? 'Corporate' : 'Personal') : '—';
  return (
    <Block
      title={kind}
      subtitle={[country, loading && '…'].filter(Boolean).join(' · ')}
      sign={customer ? customerSign(customer) : { glyph: 'user', color: MONEY.proposition }}
      pill={customer?.active === 0 ? { title: t('Disabled'), color: TONES.gray } : undefined}
    >
      <View style={styles.figures}>
        <Figure
          name={`${t('Balance')} ${currency}`.trim()}
          value={fmtMoney(balance)}
          color={balance === undefined ? undefined : balance > 0 ? MONEY.owed : MONEY.paid}
        />
        <Figure label="Vehicles" value={fmtAmount(vehicles)} />
        <Figure label="Invoices" value={fmtAmount(totalinv)} />
      </View>
      {pkgname || last_invoice ? (
        <View>
          {pkgname ? <InfoRow label="Package" value={pkgname} /> : null}
          {last_invoice ? <InfoRow label="Last invoice" value={fmtDay(last_invoice)} /> : null}
        </View>
      ) : null}
      {customer && <CustomerMarks customer={customer} />}
      {customer && <Contacts mobile={customer.mobile} email={customer.email} />}
    </Block>
  );
}

const styles = StyleSheet.create({ figures: { flexDirection: 'row' } });
