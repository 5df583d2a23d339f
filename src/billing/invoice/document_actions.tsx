import { StyleSheet, View } from 'react-native';

import { useBillingAccess } from '@/core/billing/billing';
import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { useWrite } from '@/core/state/write';
import { Icon, type Glyph } from '@/core/theme/icon';
import { Button, TONES, useTones } from '@/kit';

import type { InvoiceHeader } from '../api/invoices';
import { shareDeliveryNote, sharePdf } from '../api/papers';
import { MONEY } from '../kit';
import { documentSteps } from '../shared/document_steps';
import { INVOICE, PROPOSITION } from '../shared/labels';
import { fmtMoney } from '../shared/money';
import { actionsOf, type DocumentAction } from '../shared/offered_actions';
import type { DocumentState } from './document_state';

interface DocumentActionsProps {
  header: InvoiceHeader;
  state: DocumentState;
  /** It was validated (1), or set back (0). */
  onDecided: (valid: 0 | 1) => void;
  onPay: () => void;
}

/** What can be done with the document, as far as its state and the user's rights allow. */
export function DocumentActions({ header, state, onDecided, onPay }: DocumentActionsProps) {
  const t = useT();
  const { canWrite } = useBillingAccess();
  const { write, running } = useWrite();
  // A slow download holds up nothing else.
  const papers = useWrite();
  const { id } = header;
  const isProposition = state.type === PROPOSITION;
  const { validate, rollback, remove } = documentSteps(t, header);
  const failing = { about: header.number, title: t('Invoices'), refused: 'Failed' as const };
  const reading = { ...failing, unreachable: 'Cannot contact server.' as const };

  const buttons: Record<DocumentAction, { title: string; onPress: () => void }> = {
    edit: {
      title: isProposition ? t('Edit proposition') : t('Edit invoice'),
      onPress: () => navigate('InvoiceEdit', { id }),
    },
    validate: {
      title: t('Validate'),
      onPress: () => write(validate.work, { ...failing, key: 'validate', ask: validate.ask, done: () => onDecided(1) }),
    },
    pay: { title: `${t('Record payment')} (${fmtMoney(state.balance)})`, onPress: onPay },
    pdf: { title: t('Print PDF'), onPress: () => papers.write(() => sharePdf(header), { ...reading, key: 'pdf' }) },
    slip: {
      title: t('Delivery note'),
      onPress: () => papers.write(() => shareDeliveryNote(header), { ...reading, key: 'slip' }),
    },
    convert: {
      title: isProposition ? t('Convert to invoice') : t('Convert to proposition'),
      onPress: () => navigate('InvoiceEdit', { convertFromId: id, type: isProposition ? INVOICE : PROPOSITION }),
    },
    rollback: {
      title: t('Rollback validation'),
      onPress: () => write(rollback.work, { ...failing, key: 'rollback', ask: rollback.ask, done: () => onDecided(0) }),
    },
    remove: {
      title: t('Delete'),
      onPress: () => write(remove.work, { ...failing, key: 'remove', ask: remove.ask, back: true }),
    },
  };

  return (
    <View style={styles.actions}>
      {actionsOf(state, canWrite).map((action) => {
        const under = action === 'pdf' || action === 'slip' ? papers.running : running;
        return (
          <ActionButton
            key={action}
            {...LOOKS[action]}
            {...buttons[action]}
            busy={under.includes(action)}
            disabled={under.length > 0}
          />
        );
      })}
    </View>
  );
}

interface Look {
  glyph: Glyph;
  color: string;
  /** It is the next step. */
  filled?: boolean;
}

const LOOKS: Record<DocumentAction, Look> = {
  edit: { glyph: 'pencil', color: MONEY.proposition, filled: true },
  validate: { glyph: 'checkmark-circle', color: MONEY.paid, filled: true },
  pay: { glyph: 'businessfinanceloanpaymentsalary', color: MONEY.paid, filled: true },
  pdf: { glyph: 'download4', color: MONEY.incomeTax },
  slip: { glyph: 'boxhandtrucklogistics', color: MONEY.withheld },
  convert: { glyph: 'popup', color: MONEY.incomeTax },
  rollback: { glyph: 'ccw', color: MONEY.toValidate },
  remove: { glyph: 'tnvdelete', color: MONEY.owed },
};

interface ActionButtonProps extends Look {
  title: string;
  onPress: () => void;
  busy: boolean;
  disabled: boolean;
}

function ActionButton({ glyph, color, filled, ...button }: ActionButtonProps) {
  const { ink } = useTones();
  return (
    <Button
      {...button}
      accent={color}
      variant={filled ? 'primary' : 'secondary'}
      icon={<Icon glyph={glyph} size={16} color={filled ? TONES.white : ink(color)} />}
      style={filled ? styles.next : styles.other}
    />
  );
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginTop: 4 },
  next: { flexBasis: '100%' },
  other: { flexGrow: 1 },
});
