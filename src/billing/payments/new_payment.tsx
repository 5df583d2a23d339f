import { useState } from 'react';

import { Alert, useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { useWrite } from '@/core/state/write';
import { formatDate } from '@/core/time/days';
import { ChipRow, DateField, Editor, FormField, NumberField, Text } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import type { BankAccount } from '../api/banks';
import { AMOUNT, readPaid } from '../shared/money';
import { PaidBy } from '../shared/paid_by';
import { paymentRecorder, SAVE_AGAIN } from '../shared/record_payment';

const TYPES = [
  { value: 1, label: 'Payment' },
  { value: 2, label: 'Deposit' },
  { value: 3, label: 'Advance' },
];

interface NewPaymentProps {
  customer: { id: number; label: string };
  unit: string;
  banks: readonly BankAccount[];
  onClose: () => void;
}

/** Records a payment of a customer that belongs to no invoice yet. */
export function NewPayment({ customer, unit, banks, onClose }: NewPaymentProps) {
  const t = useT();
  const { toast } = useAppAlert();
  const [record] = useState(() => paymentRecorder(customer.id));
  const [today] = useState(() => new Date());
  const { values, field, changed } = useDraft(customer.id, {
    ...{ payment_type: 1, amount: '', date: today, method: 1, descript: '' },
    // The first one, unless another is chosen: the banks may still be on their way.
    bankid: undefined as number | undefined,
  });
  const { write, busy } = useWrite();
  const bankid = values.bankid ?? banks[0]?.id ?? 0;

  const save = () => {
    const amount = readPaid(values.amount);
    if (amount === undefined) return Alert.alert(t('Payments'), t('Invalid amount.'));
    const { payment_type, method, descript } = values;
    const payment = { payment_type, amount, method, descript, bankid, date: formatDate(values.date) };
    write(() => record({ ...payment, userid: customer.id, invoices: '', hold_vat: false, hold_is: false }), {
      title: t('Payments'),
      refused: 'Failed',
      unreachable: SAVE_AGAIN,
      // The filter of the list behind may hide it.
      done: () => toast(t('Payment recorded.'), { type: 'success' }),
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
      onClose={onClose}
    >
      <FieldFrame label="Type">
        <ChipRow scroll={false} options={TYPES} {...field('payment_type')} />
      </FieldFrame>
      <NumberField label="Amount" {...AMOUNT} min={0} required unit={unit} {...field('amount')} />
      <DateField label="Date" past value={values.date} onChange={(date) => date && field('date').onChange(date)} />
      <PaidBy
        banks={banks}
        method={values.method}
        onMethod={field('method').onChange}
        bankid={bankid}
        onBank={field('bankid').onChange}
      />
      <FormField
        label="Notes"
        {...field('descript')}
        placeholder={t('Optional')}
        autoCapitalize="sentences"
        multiline
        lines={2}
      />
      <Text variant="caption" tone="quiet">
        {t('Created as Pending. Assign invoices via Edit, then Apply.')}
      </Text>
    </Editor>
  );
}
