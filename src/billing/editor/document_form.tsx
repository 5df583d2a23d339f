/*
 * Draws the editor of one document and keeps its draft. Each render reads the typed texts anew
 * with `termsOf`, beside the document as it was opened, and computes the totals from the result
 * and the draft's lines. The fields write into the draft, which `useSaving` gets together with the
 * opened document; it hands back the save, the number and, after a conflict, the colleague's
 * version that is laid over the form.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { useLateTaps } from '@/core/state/late_taps';
import { formatDate, readDate } from '@/core/time/days';
import {
  ChipRow,
  DateField,
  FormField,
  NumberField,
  OverlayScreen,
  Panel,
  SaveBar,
  Screen,
  Segments,
  useAskBeforeLeaving,
  type PickerOption,
} from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';
import { Notice } from '@/kit/states/notice';
import { MonthBar } from '@/organizer/shared/month_bar';

import { DocumentLines, DocumentTotals } from '../invoice/document_lines';
import { INVOICE, INVOICE_TYPE_LABELS, PROPOSITION } from '../shared/labels';
import { computeInvoiceTotals, sumLineTotals } from '../shared/lines';
import { fmtMoney } from '../shared/money';
import { percentText, VAT } from '../shared/vat';
import { ADVANCE, discountLimits, draftOf, termsOf, type DocumentDraft, type OpenedDocument } from './document';
import { LineItems } from './line_items';
import { Totals } from './totals';
import { useSaving } from './use_saving';

const TYPES: readonly PickerOption<number>[] = [
  { value: INVOICE, label: 'Invoice' },
  { value: PROPOSITION, label: 'Proposition' },
];

/**
 * 0 and 2 are both a ratio of the lines' sum and are read alike; ADVANCE alone makes the typed
 * discount an amount, with other limits and the currency as its unit.
 */
const DISCOUNTS: readonly PickerOption<number>[] = [
  { value: 0, label: 'Discount' },
  { value: ADVANCE, label: 'Advance' },
  { value: 2, label: 'Deposit' },
];

export function DocumentForm({ opened }: { opened: OpenedDocument }) {
  const t = useT();
  const { invoice, customer } = opened;
  const { unit } = invoice;
  // New and converted documents have no id yet, so their draft goes under 0.
  const form = useDraft(invoice.id ?? 0, draftOf(opened));
  const { values, set, field, changed } = form;
  const { number, save, busy, theirs, closeTheirs } = useSaving(opened, form);
  useAskBeforeLeaving(changed, values.descript, busy);

  const tap = useLateTaps();
  // The save goes through the same `tap`, so both must share one `useLateTaps`.
  const changeLines = (lines: DocumentDraft['lines']) => {
    set('lines', lines);
    // The button that saves lies where the one was that ended the line.
    tap(() => undefined);
  };

  // `wrong` is left aside here: a text that cannot be read counts as 0 in the totals and does not
  // disable the save, which names the field when it is pressed. With lines of 120000, a discount
  // of "0.1" leaves 108000, and VAT "19.25" adds 20790, so the bar shows 128790.
  const { terms, isPercent } = termsOf(values, invoice);
  const totals = computeInvoiceTotals(terms, sumLineTotals(values.lines));
  // One reason at a time, the customer first. It takes the place of the total in the save bar and
  // disables the button. A document with an id is not asked for its customer.
  const missing = !invoice.id && !invoice.userid ? 'No customer selected.' : whatLacks(values);
  const isAdvance = values.discount_deposit === ADVANCE;
  // Shown beside a ratio so that a slip is seen while typing: "0.1" gives "= 10%". It is empty for
  // 0, and then no unit is shown.
  const share = percentText(terms.discount);
  // Not shown while the typed number is read as percent, since "entered as a ratio" would then
  // contradict what was typed, as with 12.5.
  const meaning = isAdvance ? 'Discount entered as a fixed amount.' : 'Discount entered as a ratio (0.1 = 10%).';
  // The kind of a document that exists is not for choice.
  const kind = invoice.id ? t(INVOICE_TYPE_LABELS[values.type]) : '';
  const newTitle = values.type === PROPOSITION ? 'New proposition' : 'New invoice';

  // Hidden fields keep their values in the draft. The order fields go away for a proposition and
  // come back filled if the type is switched back; `toSave` is what empties them. The kinds of
  // discount stay in sight while one other than 0 is chosen, even with an empty discount, so that
  // it can be set back.
  return (
    <Screen
      held={busy}
      title={t(invoice.id ? 'Edit invoice' : newTitle)}
      subtitle={[`${kind} #${number || '…'}`.trim(), customer].filter(Boolean).join(' · ')}
      footer={
        <SaveBar
          note={missing ? t(missing) : `${t('Total (TTC)')}: ${fmtMoney(totals.ttc, unit)}`}
          disabled={Boolean(missing)}
          saving={busy}
          onPress={() => tap(save)}
        />
      }
    >
      {!invoice.id && <Segments options={TYPES} {...field('type')} />}
      <FormField
        label="Description"
        required
        {...field('descript')}
        placeholder={t('Invoice description')}
        autoCapitalize="sentences"
        autoFocus={!invoice.descript}
        multiline
        lines={2}
      />
      <FieldFrame label="Billing period">
        <Panel>
          <MonthBar
            month={values}
            onChange={({ month, year }) => {
              // Month and year are separate fields of the draft, and a step from December to
              // January changes both.
              set('month', month);
              set('year', year);
            }}
          />
        </Panel>
      </FieldFrame>
      <View style={styles.pair}>
        <View style={styles.half}>
          <NumberField label="VAT" unit="%" {...VAT} {...field('vat')} placeholder="0" selectTextOnFocus />
        </View>
        <View style={styles.half}>
          <NumberField
            label="Discount"
            unit={isAdvance ? unit : share && `= ${share}%`}
            {...discountLimits(values.discount_deposit)}
            {...field('discount')}
            placeholder="0"
            selectTextOnFocus
          />
        </View>
      </View>
      {/* Most documents have none, and their lines are what is typed. */}
      {(values.discount || values.discount_deposit > 0) && (
        <FieldFrame hint={isPercent ? undefined : meaning}>
          <ChipRow scroll={false} options={DISCOUNTS} {...field('discount_deposit')} />
        </FieldFrame>
      )}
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
      <LineItems unit={unit} lines={values.lines} onChange={changeLines} />
      <Totals totals={totals} vat={terms.vat} unit={unit} />
      {theirs && (
        <OverlayScreen title={`#${number}`} subtitle={customer} onClose={closeTheirs}>
          <Notice>{t('This has been changed meanwhile')}</Notice>
          <DocumentLines lines={theirs.lines} />
          <DocumentTotals {...theirs} />
        </OverlayScreen>
      )}
    </Screen>
  );
}

/**
 * Spaces alone are no description, as `toSave` trims them away. An empty text means that nothing
 * lacks.
 */
const whatLacks = ({ descript, lines }: { descript: string; lines: readonly unknown[] }) =>
  !descript.trim() ? 'Description is required.' : !lines.length ? 'Add at least one line.' : '';

/**
 * `minWidth: 0` lets a half become narrower than its content, so that both stay equally wide.
 */
const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: 12 },
  half: { flex: 1, minWidth: 0 },
});
