import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Figure, fmtAmount, InfoRow, Pill, RateBar, Text, useTones } from '@/kit';

import { MONEY } from '../../kit';
import { fmtCompact, fmtDay } from '../../shared/money';
import { paidRate, type OwnFigures } from './figures';

interface OwnProps {
  /** Undefined while they are not known. */
  figures: OwnFigures | undefined;
  currency: string;
}

/** What a customer has been billed, and has paid. */
export function OwnInvoices({ figures, currency }: OwnProps) {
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
          note={currency}
          noteColor={quiet}
        />
        <Figure label="Paid" value={fmtCompact(figures?.paid)} color={MONEY.paid} note={currency} noteColor={quiet} />
      </View>
      <InfoRow label="Last" value={fmtDay(figures?.lastDate ?? '')} />
      {rate !== undefined && <PaidRate rate={rate} />}
      {toValidate > 0 && <Pill label={`${toValidate} ${t('to validate')}`} color={MONEY.toValidate} />}
    </>
  );
}

function PaidRate({ rate }: { rate: number }) {
  const t = useT();
  const { ink } = useTones();
  const color = rate >= 75 ? MONEY.paid : rate >= 40 ? MONEY.partial : MONEY.owed;
  return (
    <View style={styles.rate}>
      <Text variant="tiny" weight="bold" tone="quiet">
        {t('RATE')}
      </Text>
      <View style={styles.bar}>
        <RateBar label="RATE" rate={rate} color={color} height={6} />
      </View>
      <Text variant="caption" weight="bold" color={ink(color)}>
        {`${rate}%`}
      </Text>
    </View>
  );
}

/** The same in one line. */
export function OwnSummary({ figures, currency }: OwnProps) {
  const t = useT();
  return (
    <Text variant="caption">
      {`${fmtAmount(figures?.documents)} ${t('invoices')} · ${fmtCompact(figures?.toPay)} ${currency} ${t('to pay')}`}
    </Text>
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row' },
  rate: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  bar: { flex: 1 },
});
