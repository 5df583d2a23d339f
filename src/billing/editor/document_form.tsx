import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { formatDate, readDate } from '@/core/time/days';
import {
  ChipRow,
  DateField,
  FormField,
  InfoRow,
  NumberField,
  SaveBar,
  Screen,
  Segments,
  useAskBeforeLeaving,
} from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';
import { MonthBar } from '@/organizer/shared/month_bar';

import { INVOICE, INVOICE_TYPE_LABELS, PROPOSITION } from '../shared/labels';
import { computeInvoiceTotals, sumLineTotals } from '../shared/lines';
import { fmtMoney } from '../shared/money';
import { ADVANCE, discountLimits, draftOf, termsOf, VAT, type OpenedDocument } from './document';
import { LineItems } from './line_items';
import { Totals } from './totals';
import { useSaving } from './use_saving';

const TYPES = [INVOICE, PROPOSITION].map((value) => ({ value, label: INVOICE_TYPE_LABELS[value] ?? '' }));

const DISCOUNTS = [
  { value: 0, label: 'Discount' },
  { value: ADVANCE, label: 'Advance' },
  { value: 2, label: 'Deposit' },
];

export function DocumentForm({ opened }: { opened: OpenedDocument }) {
  const t = useT();
  const { invoice, customer } = opened;
  const { unit } = invoice;
  const form = useDraft(invoice.id ?? 0, draftOf(opened));
  const { values, set, field, changed } = form;
  const { number, save, busy } = useSaving(invoice, form);
  useAskBeforeLeaving(changed, values.descript, busy);

  const { terms } = termsOf(values, invoice);
  const totals = computeInvoiceTotals(terms, sumLineTotals(values.lines));
  const missing = !invoice.id && !invoice.userid ? 'No customer selected.' : whatLacks(values);
  const newTitle = values.type === PROPOSITION ? 'New proposition' : 'New invoice';

  return (
    <Screen
      title={t(invoice.id ? 'Edit invoice' : newTitle)}
      subtitle={[`#${number || '…'}`, customer].filter(Boolean).join(' · ')}
      footer={
        <SaveBar
          note={missing ? t(missing) : `${t('Total (TTC)')}: ${fmtMoney(totals.ttc, unit)}`}
          disabled={Boolean(missing)}
          saving={busy}
          onPress={save}
        />
      }
    >
      {invoice.id ? (
        <InfoRow label="Type" value={t(INVOICE_TYPE_LABELS[values.type] ?? '')} />
      ) : (
        <Segments options={TYPES} value={values.type} onChange={(type) => set('type', type)} />
      )}
      <FormField
        label="Description"
        required
        {...field('descript')}
        placeholder={t('Invoice description')}
        autoCapitalize="sentences"
        autoFocus={!values.descript}
        multiline
        lines={2}
      />
      <FieldFrame label="Billing period">
        <MonthBar
          month={values}
          onChange={({ month, year }) => {
            set('month', month);
            set('year', year);
          }}
        />
      </FieldFrame>
      <View style={styles.pair}>
        <View style={styles.half}>
          <NumberField label="VAT" unit="%" {...VAT} {...field('vat')} placeholder="0" selectTextOnFocus />
        </View>
        <View style={styles.half}>
          <NumberField
            label="Discount"
            unit={values.discount_deposit === ADVANCE ? unit : undefined}
            {...discountLimits(values.discount_deposit)}
            {...field('discount')}
            placeholder="0"
            selectTextOnFocus
          />
        </View>
      </View>
      <FieldFrame
        hint={
          values.discount_deposit === ADVANCE
            ? 'Discount entered as a fixed amount.'
            : 'Discount entered as a ratio (0.1 = 10%).'
        }
      >
        <ChipRow scroll={false} options={DISCOUNTS} {...field('discount_deposit')} />
      </FieldFrame>
      {values.type !== PROPOSITION && (
        <View style={styles.pair}>
          <View style={styles.half}>
            <FormField label="Order no." {...field('orderno')} />
          </View>
          <View style={styles.half}>
            <DateField
              label="Order date"
              clearable
              value={readDate(values.orderdate)}
              onChange={(date) => set('orderdate', date ? formatDate(date) : '')}
            />
          </View>
        </View>
      )}
      <FormField
        label="Notes"
        {...field('note')}
        placeholder={t('Optional')}
        autoCapitalize="sentences"
        multiline
        lines={2}
      />
      <LineItems unit={unit} lines={values.lines} onChange={(lines) => set('lines', lines)} />
      <Totals totals={totals} vat={terms.vat} unit={unit} />
    </Screen>
  );
}

const whatLacks = ({ descript, lines }: { descript: string; lines: readonly unknown[] }) =>
  !descript.trim() ? 'Description is required.' : !lines.length ? 'Add at least one line.' : '';

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 12 },
  half: { flex: 1, minWidth: 0 },
});
