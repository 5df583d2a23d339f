import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Figure, fmtAmount, fmtDay, InfoRow, Pill, Text, useTones } from '@/kit';

import { CURRENCY, MONEY } from '../../kit';
import { fmtCompact } from '../../shared/money';
import { PaidRate } from '../../shared/paid_rate';
import { paidRate, type OwnFigures } from './figures';

interface OwnProps {
  /** Undefined while they are not known. */
  figures: OwnFigures | undefined;
}

/** What a customer has been billed, and has paid. */
export function OwnInvoices({ figures }: OwnProps) {
  const t = useT();
  const { quiet } = useTones();
  const rate = figures && paidRate(figures);
  const toValidate = figures?.toValidate ?? 0;
  return (
    <>
      <View style={styles.figures}>
        <Figure label="Invoices" value={fmtAmount(figures?.documents)} />
        <Figure
          label="To pay"
          value={fmtCompact(figures?.toPay)}
          color={MONEY.owed}
          note={CURRENCY}
          noteColor={quiet}
        />
        <Figure label="Paid" value={fmtCompact(figures?.paid)} color={MONEY.paid} note={CURRENCY} noteColor={quiet} />
      </View>
      <InfoRow label="Last" value={fmtDay(figures?.lastDate ?? '')} />
      {rate !== undefined && <PaidRate label="RATE" rate={rate} />}
      {toValidate > 0 && <Pill title={`${toValidate} ${t('to validate')}`} color={MONEY.toValidate} />}
    </>
  );
}

/** The same in one line. */
export function OwnSummary({ figures }: OwnProps) {
  const t = useT();
  return (
    <Text variant="caption">
      {`${fmtAmount(figures?.documents)} ${t('invoices')} · ${fmtCompact(figures?.toPay)} ${CURRENCY} ${t('to pay')}`}
    </Text>
  );
}

const styles = StyleSheet.create({ figures: { flexDirection: 'row' } });
