import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { CardText, fmtDate, fmtDay, Pill, Text, TONES, useTones } from '@/kit';
import type { RowAction } from '@/kit/lists/swipe_row';
import { SwipeCard } from '@/kit/records/swipe_card';

import type { InvoiceHeader } from '../api/invoices';
import { INVOICE, INVOICE_TYPE_LABELS } from '../shared/labels';
import { fmtMoney } from '../shared/money';
import { invoiceStatus, paidShare, remainderOf } from './status';

interface InvoiceCardProps {
  document: InvoiceHeader;
  actions: readonly RowAction[];
  busy: boolean;
  onPress: () => void;
}

export function InvoiceCard({ document, actions, busy, onPress }: InvoiceCardProps) {
  const t = useT();
  const { quiet, ink } = useTones();
  const { id, number, type, paid, due, autogen } = document;
  const status = invoiceStatus(document);
  const share = paidShare(document);
  const about = (document.descript || document.customer_name).trim();
  const remainder = remainderOf(document);
  const isInvoice = type === INVOICE;
  return (
    <SwipeCard
      title={number || `#${id}`}
      marks={
        <View style={styles.marks}>
          {autogen && (
            <View role="img" accessibilityLabel={t('Automatic')}>
              <Pill title="A" color={TONES.gray} />
            </View>
          )}
          {share !== undefined && <Pill title={`${share}%`} color={status.color} />}
          <Pill title={t(status.label)} color={status.color} />
        </View>
      }
      actions={actions}
      busy={busy}
      onPress={onPress}
    >
      {about ? <CardText lines={2}>{about}</CardText> : null}
      <View style={styles.foot}>
        <View style={styles.kind}>
          <CardText lines={1}>
            {[t(paid ? 'Settled' : INVOICE_TYPE_LABELS[type]), dayOf(document)].filter(Boolean).join(' · ')}
          </CardText>
        </View>
        <View style={styles.amounts}>
          <Text weight="bold" color={isInvoice ? undefined : quiet} style={styles.amount}>
            {fmtMoney(due)}
          </Text>
          {isInvoice && !paid && remainder > 0 && remainder !== due ? (
            <Text variant="note" weight="semibold" color={ink(status.color)} style={styles.amount}>
              {`${fmtMoney(remainder)} ${t('to pay')}`}
            </Text>
          ) : null}
        </View>
      </View>
    </SwipeCard>
  );
}

const DAY = 86_400_000;

/** The day on which it was paid in full, else that on which it was made. */
function dayOf({ paid, pay_date, date, elaps }: InvoiceHeader) {
  const day = (paid && pay_date) || date;
  if (day || elaps === undefined) return fmtDay(day);
  return fmtDate(new Date(Date.now() - elaps * DAY));
}

const styles = StyleSheet.create({
  marks: { flexDirection: 'row', gap: 4 },
  foot: { flexDirection: 'row', alignItems: 'flex-end', gap: 10 },
  kind: { flex: 1, minWidth: 0 },
  amounts: { alignItems: 'flex-end' },
  amount: { fontVariant: ['tabular-nums'] },
});
