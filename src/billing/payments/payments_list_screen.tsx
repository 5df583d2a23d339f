/*
 * Lists the payments of one customer or, without one, of everybody, and lets them be edited, added
 * or moved on as far as access allows. The state and the search go into the load, so changing
 * either asks for another list, while the choice between payments with and without invoices is
 * made here on loaded rows. The count, the total and the cards come from the rows that are left. A
 * confirmed step and a stored edit both alter the loaded list in place through `payments.change`,
 * without waiting for it to be read again.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBillingAccess } from '@/core/billing/billing';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useSearch } from '@/core/state/search';
import { cutAt } from '@/core/state/pages';
import { ChipRow, Empty, fmtAmount, fmtDay, ListPage, Segments, type PickerOption } from '@/kit';

import { listBanks } from '../api/banks';
import { listPayments, MOST_PAYMENTS, type PaymentRecord } from '../api/payments';
import { CURRENCY, MONEY } from '../kit';
import { PAYMENT_STATUSES, PENDING, stands } from '../shared/labels';
import { fmtMoney } from '../shared/money';
import { useShownCustomer } from '../shared/shown_customer';
import { useBillingLoad } from '../shared/use_billing';
import { NewPayment } from './new_payment';
import { isAttributed, paymentActions } from './payment_actions';
import { PaymentCard } from './payment_card';
import { PaymentEditor } from './payment_editor';
import { usePaymentSteps } from './use_payment_steps';

const STATES: readonly PickerOption<number | undefined>[] = [{ value: undefined, label: 'All' }, ...PAYMENT_STATUSES];

/** Whether a pending payment says which invoices it is for. */
const ATTRIBUTIONS: readonly PickerOption<boolean | undefined>[] = [
  { value: undefined, label: 'All' },
  { value: true, label: 'With invoices' },
  { value: false, label: 'Without invoices' },
];

/** The payments of a customer, or of all of them. */
export function PaymentsListScreen({ route }: ScreenProps<'PaymentsList'>) {
  const t = useT();
  const access = useBillingAccess();
  const customer = useShownCustomer(route.params);
  // Of one customer one looks for a payment, in whatever state; of all of them, for what there is to do.
  const [status, setStatus] = useState<number | undefined>(access.isReadOnly || customer.id ? undefined : PENDING);
  // Undefined keeps both kinds. The choice outlives a change of state, but counts only while
  // pending payments are shown.
  const [attributed, setAttributed] = useState<boolean>();
  const { wanted: query, field: search } = useSearch();
  // The row as it stood when editing began; having one here is also what shows the editor.
  const [edited, setEdited] = useState<PaymentRecord>();
  const [isAdding, setAdding] = useState(false);

  // `attributed` isn't among the values this load depends on, because it only narrows rows that
  // are already here.
  const payments = useBillingLoad(['payment', 'invoice', 'customer'], [customer.id, status, query], () =>
    listPayments({ customerId: customer.id, status, query }),
  );
  // The banks serve the two forms below. Who may not manage unattributed payments gives null in
  // place of the key.
  const banks = useBillingLoad(['bank'], access.canManageUnattributed ? 'banks' : null, listBanks);

  // One unit for the whole page: without a customer, or with an empty currency, it is `CURRENCY`.
  const unit = customer.currency || CURRENCY;
  const written = (amount: number | undefined) => fmtMoney(amount, unit);
  // Empty on the page of one customer, where the payer is known, so the name also drops out of
  // `nameOf`.
  const payerOf = (payment: PaymentRecord) => (customer.id ? '' : payment.customer);
  // Tells one payment from another in a line of text. Empty parts are left out: a payment of
  // everybody's list without invoices but with VAT withheld gives payer, amount, day and TVA.
  const nameOf = (payment: PaymentRecord) => {
    const { amount, date, invoices, hold_vat, hold_is } = payment;
    const withheld = [hold_vat && 'TVA', hold_is && 'IS'];
    return [payerOf(payment), written(amount), fmtDay(date), invoices, ...withheld].filter(Boolean).join(' · ');
  };
  const { take, isTaken } = usePaymentSteps(payments, { unit, nameOf });
  // The switch for this is shown for pending payments only; without the check on the state, a
  // choice made there would go on hiding rows in the other states unseen.
  const narrowed = status === PENDING && attributed !== undefined;
  const rows = narrowed ? payments.data?.filter((row) => isAttributed(row) === attributed) : payments.data;
  // With all states mixed, the total takes only payments that `stands` accepts, while the count
  // takes every row: three payments of 100, one of them not accepted, show 3 and a total of 200.
  const counted = status === undefined ? rows?.filter(stands) : rows;
  const sum = counted?.reduce((total, { amount = 0 }) => total + amount, 0);
  // Not found for "All", so the empty page then names no state.
  const state = PAYMENT_STATUSES.find(({ value }) => value === status);
  const form = { unit, banks };

  return (
    <ListPage
      title={t('Payments')}
      subtitle={customer.id ? customer.label : undefined}
      figures={[
        { label: 'Payments', value: fmtAmount(rows?.length ?? 0) },
        { label: 'Total', value: fmtMoney(sum, unit), color: MONEY.paid },
      ]}
      of={cutAt(payments, MOST_PAYMENTS)}
      filter={{
        chips: <ChipRow options={STATES} value={status} onChange={setStatus} />,
        rows,
        chosen: String(attributed),
      }}
      header={
        status === PENDING ? (
          <View style={styles.attribution}>
            <Segments options={ATTRIBUTIONS} value={attributed} onChange={setAttributed} />
          </View>
        ) : undefined
      }
      placeholder={t(customer.id ? 'Search payment...' : 'Search client...')}
      search={search}
      renderCard={(payment) => (
        <PaymentCard
          payment={payment}
          amount={written(payment.amount)}
          customer={payerOf(payment)}
          actions={paymentActions(payment, access)}
          busy={isTaken(payment)}
          onAction={(action) => (action === 'edit' ? setEdited(payment) : take(action, payment))}
        />
      )}
      empty={
        <Empty
          glyph="businessfinanceloanpaymentsalary"
          title={t('No payment.')}
          // There may be some in another state.
          subtitle={state && `${t('Status')}: ${t(state.label)}`}
        />
      }
      onAdd={customer.id && access.canManageUnattributed ? () => setAdding(true) : undefined}
    >
      {edited && (
        <PaymentEditor
          {...form}
          payment={edited}
          onStored={(changes) =>
            payments.change((rows) => rows.map((row) => (row.id === edited.id ? { ...row, ...changes } : row)))
          }
          onClose={() => setEdited(undefined)}
        />
      )}
      {isAdding && <NewPayment {...form} customer={customer} onClose={() => setAdding(false)} />}
    </ListPage>
  );
}

const styles = StyleSheet.create({ attribution: { paddingHorizontal: 12, paddingTop: 8 } });
