/*
 * Shows one customer's documents and the way into them. The pages loaded by `usePages` feed three
 * readers: `summarise` for the figures, `invoiceStatus` for the chips, and `InvoiceCard` for the
 * rows. The same loaded object goes to `useDocumentActions`, so a row that is validated or removed
 * there changes the figures and the filter here without a new reading. Where no customer is known,
 * the screen gives way to a chooser.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBillingAccess } from '@/core/billing/billing';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { usePages } from '@/core/state/pages';
import { readAgain } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { ChipRow, Empty, ListPage } from '@/kit';

import { findCustomer } from '../api/customers';
import { INVOICE_PAGES, readInvoices, type InvoiceHeader } from '../api/invoices';
import { MONEY } from '../kit';
import { ChooseCustomer } from '../shared/choose_customer';
import { fmtMoney } from '../shared/money';
import { PaidRate } from '../shared/paid_rate';
import { useShownCustomer } from '../shared/shown_customer';
import { useRereading } from '../shared/use_billing';
import { AccountActions } from './account_actions';
import { InvoiceCard } from './invoice_card';
import { invoiceStatus, STATUSES, summarise, type StatusKey } from './status';
import { useDocumentActions } from './use_document_actions';

/**
 * Declared outside the component, so that renders share one array instead of making a new one.
 */
const TOPICS = ['invoice', 'payment', 'customer'] as const;

/** One customer's invoices, propositions and other documents. */
export function InvoicesListScreen({ route, navigation }: ScreenProps<'InvoicesList'>) {
  const t = useT();
  const { canWrite } = useBillingAccess();
  const { id: customerId, name, label, currency } = useShownCustomer(route.params);
  // An id that is missing or 0 turns the key into null, because hooks must run even when there is
  // no customer to read for.
  const invoices = usePages(customerId || null, (asked) => readInvoices(customerId, asked), INVOICE_PAGES);
  const all = invoices.data ?? [];
  // `whenSeen` becomes true once more rows are held than one page has; a list of exactly one page
  // leaves it false.
  useRereading(TOPICS, invoices, { onFocus: true, whenSeen: all.length > INVOICE_PAGES.size });
  // Undefined stands for the chip 'All', whose value in `STATUSES` is undefined too.
  const [status, setStatus] = useState<StatusKey>();
  const { actionsOf, isBusy } = useDocumentActions(invoices);
  const { write, busy: isFinding } = useWrite();
  // Stands below the hooks, since React needs the same hooks in the same order at each render,
  // also when the customer becomes known later.
  if (!customerId) return <ChooseCustomer title={t('Invoices')} />;

  // Taken from the rows loaded so far and not from the filtered ones: a chip leaves the figures as
  // they are, while a further page raises them. Two validated invoices of 1000, one with 250 paid,
  // give due 2000, paid 250, balance 1750 and rate 13.
  const { due, paid, balance, rate } = summarise(all);

  // A header without payments opens with 0, but an unknown `valid` is passed on as undefined, so
  // that the detail screen can tell it from 0.
  const open = ({ id, valid, payments = 0, paid: isPaid }: InvoiceHeader) =>
    navigation.navigate('InvoiceDetail', { id, valid, payments, paid: isPaid });
  /** He must be found first: an invoice without the customer's VAT would bill too little. */
  const add = () =>
    write(() => readAgain(() => findCustomer(customerId, name)), {
      title: label,
      refused: 'Server returned an error.',
      unreachable: 'Cannot contact server.',
      done(customer) {
        // The search takes time, in which the user may have gone elsewhere; without this check the
        // form would open on top of another screen.
        if (!navigation.isFocused()) return;
        const { vat, vat_reg, mobile: phone, email } = customer;
        // The currency in the record just read goes before the one the list was opened with, which
        // serves where the record has none.
        const unit = customer.currency || currency;
        navigation.navigate('InvoiceEdit', {
          customerId,
          customerName: name,
          type: 1,
          vat,
          vat_reg,
          unit,
          phone,
          email,
        });
      },
    });

  // `rows` is undefined while no chip is chosen or nothing is loaded, which differs from an empty
  // array: that means that no loaded document has the status. The rate is compared with undefined
  // and not tested for truth, so 0 percent is still drawn.
  return (
    <ListPage
      title={t('Invoices')}
      subtitle={invoices.data ? (shown, more) => `${label} · ${shown}/${all.length}${more}` : label}
      actions={canWrite && <AccountActions customerId={customerId} customerName={name} />}
      figures={[
        { label: 'Outstanding', value: fmtMoney(balance), color: MONEY.owed },
        { label: 'Paid', value: fmtMoney(paid), color: MONEY.paid },
        { label: 'Total due', value: fmtMoney(due) },
      ]}
      of={invoices}
      filter={{
        chips: <ChipRow options={STATUSES} value={status} onChange={setStatus} />,
        chosen: status,
        rows: status && invoices.data?.filter((document) => invoiceStatus(document).key === status),
      }}
      placeholder={t('Search invoice...')}
      about={customerId}
      searched={({ number, descript, customer_name }) => [number, descript, customer_name]}
      header={
        // A share of a part says nothing about all.
        rate === undefined || invoices.hasMore ? undefined : (
          <View style={styles.rate}>
            <PaidRate label="Payment rate" rate={rate} />
          </View>
        )
      }
      renderCard={(document) => (
        <InvoiceCard
          document={document}
          actions={actionsOf(document)}
          busy={isBusy(document)}
          onPress={() => open(document)}
        />
      )}
      heavy
      empty={<Empty glyph="document1" title={t('No invoice.')} />}
      onAdd={canWrite ? add : undefined}
      adding={isFinding}
    />
  );
}

const styles = StyleSheet.create({ rate: { paddingHorizontal: 14, paddingTop: 12 } });
