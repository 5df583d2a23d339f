/*
 * Draws one settled invoice as a card: what was paid and where, its taxes, and a rate if it is
 * paid in part. Title, amounts and content are built once and put into one of two frames, a plain
 * card or one that swipes to declare the VAT. Declaring itself is left to the caller through
 * `onDeclare`.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { CardText, fmtAmount, fmtDay, InnerText, Pill, Pills, RecordCard, Text, useTones } from '@/kit';
import { SwipeCard } from '@/kit/records/swipe_card';

import { isVatPending, type FinanceRow } from '../api/finances';
import { CURRENCY, MONEY } from '../kit';
import { METHODS } from '../shared/labels';
import { PaidRate } from '../shared/paid_rate';
import { paidPart } from './rules';

interface SettledCardProps {
  invoice: FinanceRow;
  /** Declares its VAT; not given to who may not. */
  onDeclare?: () => void;
  /**
   * Reaches the swiping card only; the plain one has no action to hold back.
   */
  busy: boolean;
  onPress?: () => void;
}

export function SettledCard({ invoice, onDeclare, busy, onPress }: SettledCardProps) {
  const t = useT();
  const { ink } = useTones();
  const { id, number, cmpname, payments, date, pay_date, pay_bank } = invoice;
  // The total and the rate are displayed only for a partial payment; from a rate of 99 on, the
  // amount paid stands alone.
  const { total, rate, isPartial } = paidPart(invoice);
  const isPending = isVatPending(invoice);
  // Not found for an unknown method, and then the line begins with the day.
  const method = METHODS.find(({ value }) => value === invoice.mode);
  // The invoice's own date stands in for a missing day of payment. Empty parts are dropped, so no
  // dot is left over without a bank.
  const paidWhere = [fmtDay(pay_date || date), pay_bank].filter(Boolean).join(' · ');
  const head = {
    title: number || `#${id}`,
    marks: (
      <View style={styles.amounts}>
        <Text weight="bold">{fmtAmount(payments, { unit: CURRENCY })}</Text>
        {isPartial && (
          <Text variant="note" tone="quiet">
            {`/ ${fmtAmount(total, { unit: CURRENCY })}`}
          </Text>
        )}
      </View>
    ),
  };
  const content = (
    <>
      <View>
        <CardText lines={1}>{cmpname || '—'}</CardText>
        <Text numberOfLines={2} variant="caption" tone="quiet">
          {method && <InnerText weight="bold" color={ink(method.color)}>{`${t(method.label)} · `}</InnerText>}
          {paidWhere}
        </Text>
      </View>
      <Pills>
        {isPartial && <Pill title={t('Partial')} color={MONEY.partial} filled />}
        {isPending && <Pill title={t('VAT pending')} color={MONEY.withheld} filled />}
        {taxesOf(invoice).map(({ label, color }) => (
          <Pill key={label} title={label} color={color} />
        ))}
      </Pills>
      {isPartial && <PaidRate label="PAYMENT RATE" rate={rate} color={rate >= 50 ? MONEY.partial : MONEY.owed} />}
    </>
  );
  // What makes a card swipe costs more than the rest of it.
  if (!onDeclare || !isPending) {
    // Reached without the right to declare, or when there is nothing left to declare.
    return (
      <RecordCard {...head} onPress={onPress}>
        {content}
      </RecordCard>
    );
  }
  // `as const` keeps the label and the glyph as exact literals rather than any string.
  const declare = { label: 'Declare', glyph: 'tnvchecked', color: MONEY.withheld, onPress: onDeclare } as const;
  return (
    <SwipeCard {...head} actions={[declare]} busy={busy} onPress={onPress}>
      {content}
    </SwipeCard>
  );
}

/** As tax forms name them, in every language. */
function taxesOf({ ht_full, ht_fisc, vat, tva_recue, tva_ret, is_recue, is_ret }: FinanceRow) {
  // The names must differ from one another, as the finished labels serve as keys of the pills. The
  // VAT rate takes its colour from whether something was declared.
  const taxes = [
    { name: 'HT', value: ht_full, color: MONEY.proposition },
    { name: 'TVA', value: vat, color: ht_fisc > 0 ? MONEY.paid : MONEY.toValidate, percent: true },
    { name: 'TVA reçue', value: tva_recue, color: MONEY.paid },
    { name: 'TVA ret.', value: tva_ret, color: MONEY.withheld },
    { name: 'IS reçu', value: is_recue, color: MONEY.paid },
    { name: 'IS ret.', value: is_ret, color: MONEY.incomeTax },
  ];
  // Only zeros are dropped; a negative amount is still shown. The rate is a fraction, so 0.1925
  // becomes 19.25%.
  return taxes
    .filter(({ value }) => value !== 0)
    .map(({ name, value, color, percent }) => ({
      label: `${name} ${percent ? `${fmtAmount(value * 100, { decimals: [0, 2] })}%` : fmtAmount(value)}`,
      color,
    }));
}

const styles = StyleSheet.create({ amounts: { alignItems: 'flex-end' } });
