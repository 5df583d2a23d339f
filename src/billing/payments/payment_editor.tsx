import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { useLoad, type Loaded } from '@/core/state/load';
import { conflictsOver, type Together } from '@/core/state/merging';
import { changeRecord } from '@/core/state/record_writes';
import { agreeToUndo, useWrite, type Agree } from '@/core/state/write';
import { amountText, Button, CheckBox, Editor, fmtDay, LoadedList, SectionTitle, Text } from '@/kit';

import type { BankAccount } from '../api/banks';
import { invoiceNumbers, listUnpaidInvoices, updatePayment, type PaymentRecord } from '../api/payments';
import { fmtMoney, readPaid } from '../shared/money';
import { AmountField, PaymentFields } from '../shared/payment_fields';
import { agreeToExcess } from '../shared/payment_questions';
import { amountToPay, dueFrom } from '../shared/withholding';
import { editedPayment } from './edited_payment';
import { findUnmoved } from './find_unmoved';
import { InvoiceRow, invoicesToChoose, sumOfChosen } from './invoice_choice';

type Edited = ReturnType<typeof editedPayment>;

/** What has come in goes by what was kept back. */
const TOGETHER: readonly Together<Edited>[] = [{ kinds: ['hold_vat', 'hold_is'], fields: ['amount'] }];

interface PaymentEditorProps {
  payment: PaymentRecord;
  unit: string;
  banks: Loaded<BankAccount[]>;
  onStored: (changes: Partial<PaymentRecord>) => void;
  onClose: () => void;
}

/** Changes a pending payment: above all, it says which invoices it is for. */
export function PaymentEditor({ payment, unit, banks, onStored, onClose }: PaymentEditorProps) {
  const t = useT();
  const { id, userid, customer, date } = payment;
  const about = [customer, fmtDay(date)].filter(Boolean).join(' · ');
  const was = editedPayment(payment);
  const [sent] = useState(() => new Map<string, unknown[]>());
  const [isConflict] = useState(() => conflictsOver(was.invoices));
  const { method, bankid, descript, invoices, vat, hold_vat, hold_is } = was;
  const { values, set, field, changed } = useDraft(id, {
    amount: amountText(was.amount),
    method,
    bankid,
    descript,
    invoices,
    hold_vat,
    hold_is,
  });
  const unpaid = useLoad(userid, async () => (userid && (await listUnpaidInvoices(userid))) || []);
  const { write, busy } = useWrite();

  const chosen = values.invoices ? values.invoices.split(',') : [];
  const left = sumOfChosen(unpaid.data, chosen);
  const due = dueFrom(left, vat, values);
  const proposed = amountToPay(unit, left, vat, values);
  /** Some payments don't tell the rate of the VAT that was kept back: then nobody knows what should have come. */
  const isKnown = vat > 0 || !values.hold_vat;
  const toggle = (number: string) =>
    set('invoices', (chosen.includes(number) ? chosen.filter((one) => one !== number) : [...chosen, number]).join(','));

  const save = () => {
    const amount = readPaid(values.amount);
    if (amount === undefined) return Alert.alert(t('Payments'), t('Invalid amount.'));
    const edited = { ...was, ...values, amount };
    const say = (choice: Partial<Edited>) =>
      [
        choice.amount !== undefined && fmtMoney(choice.amount, unit),
        choice.hold_vat !== undefined && `${t('VAT withheld')}: ${t(choice.hold_vat ? 'Yes' : 'No')}`,
        choice.hold_is !== undefined && `${t('IS withheld (2.2%)')}: ${t(choice.hold_is ? 'Yes' : 'No')}`,
      ]
        .filter(Boolean)
        .join(', ');

    const store = async (agree: Agree) => {
      if (amount !== was.amount && due > 0) await agreeToExcess(t, agree, { title: 'Edit payment', amount, due, unit });
      return changeRecord({
        of: id,
        was,
        edited,
        sent,
        together: TOGETHER,
        undo: agreeToUndo(agree, t, about, say),
        read: async () => {
          const now = await findUnmoved(t, payment);
          return now && editedPayment(now);
        },
        async send(fields, now) {
          if (isConflict(edited.invoices, now.invoices)) {
            const theirs = [fmtMoney(now.amount, unit), `${t('Invoices')}: ${now.invoices || '—'}`, now.descript];
            const text = theirs.filter(Boolean).join('\n');
            await agree({ title: t('This has been changed meanwhile'), text, accept: t('Save') });
          }
          await updatePayment({ id, ...fields });
        },
      });
    };
    write(store, { about, title: t('Payments'), refused: 'Failed', done: onStored, back: onClose });
  };

  return (
    <Editor
      title={t('Edit payment')}
      subtitle={about}
      changed={changed}
      saving={busy}
      onSave={save}
      onClose={onClose}
      scroll={false}
    >
      <LoadedList
        of={unpaid}
        // Until it is known what is due of them, a row could only say that it is nothing.
        rows={unpaid.data || unpaid.failed ? invoicesToChoose(unpaid.data, invoiceNumbers(was.invoices)) : []}
        keyOf={({ number }) => number}
        renderItem={(invoice) => (
          <InvoiceRow
            invoice={invoice}
            unit={unit}
            isChosen={chosen.includes(invoice.number)}
            onPress={() => toggle(invoice.number)}
          />
        )}
        header={
          <View style={styles.fields}>
            <AmountField unit={unit} {...field('amount')} />
            <View>
              {(vat > 0 || hold_vat) && <CheckBox title={t('VAT withheld')} {...field('hold_vat')} />}
              <CheckBox title={t('IS withheld (2.2%)')} {...field('hold_is')} />
            </View>
            <SectionTitle title={chosen.length ? `${t('Invoices')} (${chosen.length})` : t('Invoices')}>
              {due > 0 && isKnown && (
                <Button
                  title={`= ${fmtMoney(proposed, unit)}`}
                  variant="ghost"
                  size="sm"
                  onPress={() => set('amount', amountText(proposed))}
                />
              )}
            </SectionTitle>
          </View>
        }
        empty={
          <Text variant="small" tone="quiet" style={styles.none}>
            {t('No unpaid invoice.')}
          </Text>
        }
        withReason
        footer={
          <View style={[styles.fields, styles.further]}>
            <PaymentFields {...{ banks, method: field('method'), bank: field('bankid'), notes: field('descript') }} />
          </View>
        }
      />
    </Editor>
  );
}

const styles = StyleSheet.create({
  fields: { padding: 16, paddingBottom: 4, gap: 12 },
  further: { paddingTop: 20 },
  none: { paddingHorizontal: 16 },
});
