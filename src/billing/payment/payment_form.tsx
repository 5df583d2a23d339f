import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { fill, useT } from '@/core/i18n';
import { whileCurrent } from '@/core/state/current';
import { useDraft } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { useWrite, type Agree } from '@/core/state/write';
import { formatDate } from '@/core/time/days';
import { fleetNow } from '@/core/time/fleet_clock';
import { amountText, CheckBox, DateField, Editor, Text } from '@/kit';
import { Notice } from '@/kit/states/notice';
import type { PickedFile } from '@/platform/photo_picker/types';

import { listBanks } from '../api/banks';
import type { InvoiceHeader } from '../api/invoices';
import type { NewPayment } from '../api/payments';
import { asOneChange } from '../api/requests';
import { fmtMoney, readPaid } from '../shared/money';
import { AmountField, PaymentFields, useBankOf } from '../shared/payment_fields';
import { agreeToExcess, agreeToSecond } from '../shared/payment_questions';
import { paymentRecorder, recordInvoicePayment, SAVE_AGAIN, waitingPayments } from '../shared/record_payment';
import { amountToPay, dueFrom } from '../shared/withholding';
import { receiptOf, sendReceipt } from './receipt';
import { ReceiptField } from './receipt_field';
import { useBalance } from './use_balance';
import { usePaymentOutcome } from './use_payment_outcome';

interface PaymentFormProps {
  invoice: Pick<InvoiceHeader, 'number' | 'userid' | 'unit' | 'vat' | 'due'>;
  /** What was still to be paid when the form was opened, and how to read that again: see `useBalance`. */
  balance: number;
  readBalance: () => Promise<number | undefined>;
  onPaid: () => void;
  onClose: () => void;
}

/** Records a payment of one invoice, which it settles. */
export function PaymentForm({ invoice, balance: opened, readBalance, onPaid, onClose }: PaymentFormProps) {
  const { number, userid, unit, vat, due } = invoice;
  const t = useT();
  const tellOutcome = usePaymentOutcome();
  const isOpen = useRef(true);
  useEffect(() => () => void (isOpen.current = false), []);
  const [record] = useState(() => paymentRecorder(userid));
  const earlier = useLoad(userid, () => waitingPayments(userid));
  const banks = useLoad('banks', listBanks);
  const { balance, news, check } = useBalance(opened, readBalance, unit);
  const [today] = useState(fleetNow);
  const { values, field, set, changed } = useDraft(number, {
    amount: undefined as string | undefined,
    date: today,
    hold_vat: false,
    hold_is: false,
    method: 1,
    bankid: undefined as number | undefined,
    notes: '',
    receipt: undefined as PickedFile | undefined,
  });
  const { write, busy } = useWrite();
  const { hold_vat, hold_is, method, notes, receipt } = values;
  const { bankid, keep } = useBankOf(method, banks, values.bankid);
  const typed = values.amount ?? amountText(amountToPay(unit, balance, vat, values));

  const hold = (name: 'hold_vat' | 'hold_is') => (isHeld: boolean) => {
    set(name, isHeld);
    set('amount', undefined);
  };

  const save = () => {
    const amount = readPaid(typed);
    if (amount === undefined) return Alert.alert(t('Invoices'), t('Invalid amount.'));
    const payment: NewPayment = {
      userid,
      invoices: number,
      amount,
      date: formatDate(values.date),
      method,
      bankid,
      descript: notes,
      payment_type: 1,
      hold_vat,
      hold_is,
    };
    const about = `${t('Payment')} ${number}`;
    const description = [about, notes].filter(Boolean).join(': ');
    const paper = receipt && receiptOf(receipt, { invoiceNumber: number, bankid, description });
    const pay = async (agree: Agree) => {
      const current = whileCurrent();
      const notApplied = await recordInvoicePayment(record, payment, agreeToSecond(t, agree, unit), check);
      if (current()) return { notApplied, notUploaded: paper && (await sendReceipt(paper)), receipt: paper };
      // Nothing more is sent once somebody else is signed in, and then the write tells no outcome.
      const missing = notApplied
        ? 'Payment recorded but not applied: {0}'
        : paper && 'Payment recorded but receipt upload failed: {0}';
      if (missing) Alert.alert(t('Invoices'), fill(t(missing), number));
      return {};
    };
    const checkAndPay = async (agree: Agree) => {
      await agreeToExcess(t, agree, { title: 'Record payment', amount, due: dueFrom(balance, vat, values), unit });
      return asOneChange(() => pay(agree));
    };
    write(checkAndPay, {
      about,
      title: t('Invoices'),
      refused: 'Update failed.',
      unreachable: SAVE_AGAIN,
      done(outcome) {
        keep();
        onPaid();
        // Left while it was being saved, it would close the one that has been opened since.
        if (isOpen.current) onClose();
        tellOutcome({ about: isOpen.current ? undefined : about, ...outcome });
      },
    });
  };

  const base = balance === due ? `${t('Total')} ${t(vat > 0 ? 'TTC' : 'HT')}` : t('Balance');
  const recorded = earlier.data?.filter(({ invoices }) => invoices.split(/[\s,;]+/).includes(number)) ?? [];
  return (
    <Editor
      title={t('Record payment')}
      subtitle={`${number} · ${base}: ${fmtMoney(balance, unit)}`}
      changed={changed}
      saving={busy}
      onSave={save}
      missing={banks.loading ? t('Loading') : undefined}
      onClose={onClose}
    >
      {news && <Notice>{news}</Notice>}
      {recorded.length > 0 && (
        <Notice>
          {fill(
            t('Already recorded for this invoice, and waiting under Payments to be applied: {0}'),
            recorded.map(({ amount }) => fmtMoney(amount, unit)).join(', '),
          )}
        </Notice>
      )}
      <AmountField unit={unit} {...field('amount')} value={typed} />
      <DateField label="Date" past value={values.date} onChange={(date) => date && set('date', date)} />
      <View>
        {vat > 0 && <CheckBox title={t('VAT withheld')} value={hold_vat} onChange={hold('hold_vat')} />}
        <CheckBox title={t('IS withheld (2.2%)')} value={hold_is} onChange={hold('hold_is')} />
      </View>
      {(hold_vat || hold_is) && (
        <Text variant="caption" tone="quiet">
          {t('Invoice settled in full; withheld taxes are paid to the State by the customer.')}
        </Text>
      )}
      <PaymentFields
        {...{ banks, method: field('method'), notes: field('notes') }}
        bank={{ ...field('bankid'), value: bankid }}
      />
      <ReceiptField {...field('receipt')} />
    </Editor>
  );
}
