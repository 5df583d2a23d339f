import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { CardHead, CardText, fmtDay, Pill, TONES, UI_GLYPHS } from '@/kit';
import { SwipeCard } from '@/kit/records/swipe_card';

import type { PaymentRecord } from '../api/payments';
import { MONEY } from '../kit';
import { PAYMENT_METHOD_LABELS, PAYMENT_STATUSES } from '../shared/labels';
import type { PaymentStep } from './payment_actions';

const BUTTONS = {
  edit: { label: 'Edit', glyph: UI_GLYPHS.edit, color: MONEY.proposition },
  apply: { label: 'Apply¦book the payment', glyph: 'checkmark-circle', color: MONEY.paid },
  reject: { label: 'Reject', glyph: 'cancel-circle', color: TONES.orange },
  reverse: { label: 'Reverse', glyph: 'ccw', color: MONEY.toValidate },
  delete: { label: 'Delete', glyph: UI_GLYPHS.del, color: MONEY.owed },
} as const;

interface PaymentCardProps {
  payment: PaymentRecord;
  /** As it is shown. */
  amount: string;
  /** Among everybody's payments: whose it is. */
  customer?: string;
  actions: readonly ('edit' | PaymentStep)[];
  /** A step of it is being carried out. */
  busy: boolean;
  onAction: (action: 'edit' | PaymentStep) => void;
}

export function PaymentCard({ payment, amount, customer, actions, busy, onAction }: PaymentCardProps) {
  const t = useT();
  const { date, method, status, hold_vat, hold_is, descript, invoices } = payment;
  const state = PAYMENT_STATUSES.find(({ value }) => value === status);
  const day = fmtDay(date);
  const money = {
    title: amount,
    subtitle: [day, t(PAYMENT_METHOD_LABELS[method])].filter(Boolean).join(' · '),
    pill: state && { title: t(state.label), color: state.color },
  };
  return (
    <SwipeCard
      {...(customer ? { title: customer } : money)}
      name={[customer, amount, day].filter(Boolean).join(', ')}
      actions={actions.map((action) => ({ ...BUTTONS[action], onPress: () => onAction(action) }))}
      busy={busy}
      onPress={actions.includes('edit') && !busy ? () => onAction('edit') : undefined}
    >
      {customer ? <CardHead {...money} /> : null}
      {descript ? <CardText lines={2}>{descript}</CardText> : null}
      {(invoices || hold_vat || hold_is) && (
        <View style={styles.line}>
          <View style={styles.invoices}>
            {invoices ? <CardText lines={1}>{`${t('Invoices')}: ${invoices}`}</CardText> : null}
          </View>
          {hold_vat && <Pill title="TVA" color={MONEY.withheld} />}
          {hold_is && <Pill title="IS" color={MONEY.incomeTax} />}
        </View>
      )}
    </SwipeCard>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  invoices: { flex: 1, minWidth: 0 },
});
