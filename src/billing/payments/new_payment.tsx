import { useState } from 'react';

import { Alert, useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import type { Loaded } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { formatDate } from '@/core/time/days';
import { fleetNow } from '@/core/time/fleet_clock';
import { ChipRow, DateField, Editor, Text, type PickerOption } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import type { BankAccount } from '../api/banks';
import { fmtMoney, readPaid } from '../shared/money';
import { AmountField, PaymentFields, useBankOf } from '../shared/payment_fields';
import { agreeToSecond } from '../shared/payment_questions';
import { paymentRecorder, recordPayment, SAVE_AGAIN } from '../shared/record_payment';

const TYPES: readonly PickerOption<number>[] = [
  { value: 1, label: 'Payment' },
  { value: 2, label: 'Deposit' },
  { value: 3, label: 'Advance' },
];

interface NewPaymentProps {
  customer: { id: number; label: string };
  unit: string;
  banks: Loaded<BankAccount[]>;
  onClose: () => void;
}

/** Records a payment of a customer that belongs to no invoice yet. */
export function NewPayment({ customer, unit, banks, onClose }: NewPaymentProps) {
  const t = useT();
  const { toast } = useAppAlert();
  const [record] = useState(() => paymentRecorder(customer.id));
  const [today] = useState(fleetNow);
  const { values, field, set, changed } = useDraft(customer.id, {
    payment_type: 1,
    amount: '',
    date: today,
    method: 1,
    descript: '',
    bankid: undefined as number | undefined,
  });
  const { write, busy } = useWrite();
  const { bankid, keep } = useBankOf(values.method, banks, values.bankid);

  const save = () => {
    const amount = readPaid(values.amount);
    if (amount === undefined) return Alert.alert(t('Payments'), t('Invalid amount.'));
    const { payment_type, method, descript } = values;
    const payment = {
      payment_type,
      amount,
      method,
      descript,
      bankid,
      date: formatDate(values.date),
      userid: customer.id,
      invoices: '',
      hold_vat: false,
      hold_is: false,
    };
    write((agree) => recordPayment(record, payment, agreeToSecond(t, agree, unit)), {
      about: [customer.label, fmtMoney(amount, unit)].join(' · '),
      title: t('Payments'),
      refused: 'Failed',
      unreachable: SAVE_AGAIN,
      // The filter of the list behind may hide it.
      done() {
        keep();
        toast(t('Payment recorded.'), { type: 'success' });
      },
      back: onClose,
    });
  };

  return (
    <Editor
      title={t('New payment')}
      subtitle={customer.label}
      changed={changed}
      saving={busy}
      onSave={save}
      missing={banks.loading ? t('Loading') : undefined}
      onClose={onClose}
    >
      <FieldFrame label="Type">
        <ChipRow scroll={false} options={TYPES} {...field('payment_type')} />
      </FieldFrame>
      <AmountField unit={unit} {...field('amount')} />
      <DateField label="Date" past value={values.date} onChange={(date) => date && set('date', date)} />
      <PaymentFields
        {...{ banks, method: field('method'), notes: field('descript') }}
        bank={{ ...field('bankid'), value: bankid }}
      />
      <Text variant="caption" tone="quiet">
        {t('Created as Pending. Assign invoices via Edit, then Apply.')}
      </Text>
    </Editor>
  );
}
