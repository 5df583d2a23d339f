import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { CardText, fmtDay, Text, UI_GLYPHS, useTones } from '@/kit';
import { SwipeCard } from '@/kit/records/swipe_card';

import type { BankOperation } from '../api/banks';
import { MONEY } from '../kit';
import { fmtMoney } from '../shared/money';
import { flowOf, FLOWS } from './ledger';

interface OperationCardProps {
  operation: BankOperation;
  /** What tells it from the others. */
  name: string;
  /** It is being deleted. */
  busy: boolean;
  /** Left out for who may only read. */
  onEdit?: () => void;
  onDelete: () => void;
}

export function OperationCard({ operation, name, busy, onEdit, onDelete }: OperationCardProps) {
  const t = useT();
  const { ink, quiet } = useTones();
  const { check_label, description, trans_date, value_date, balance } = operation;
  const flow = flowOf(operation);
  const { color, sign, label } = FLOWS[flow];
  return (
    <SwipeCard
      name={name}
      title={check_label || description || t(label)}
      subtitle={fmtDay(trans_date)}
      sign={{ glyph: flow === 'credit' ? 'arrow-up' : 'arrow-down', color }}
      marks={
        <View style={styles.amounts}>
          <Text weight="bold" color={ink(color)} style={styles.amount}>
            {`${sign}${fmtMoney(operation[flow])}`}
          </Text>
          {balance === undefined ? null : (
            <Text variant="note" color={quiet} style={styles.amount}>
              {fmtMoney(balance)}
            </Text>
          )}
        </View>
      }
      actions={
        onEdit
          ? [
              { label: 'Edit', glyph: UI_GLYPHS.edit, color: MONEY.proposition, onPress: onEdit },
              { label: 'Delete', glyph: UI_GLYPHS.del, color: MONEY.owed, onPress: onDelete },
            ]
          : []
      }
      busy={busy}
      onPress={busy ? undefined : onEdit}
    >
      {check_label && description ? <CardText lines={2}>{description}</CardText> : null}
      {value_date ? <CardText lines={1}>{`${t('Value date')}: ${fmtDay(value_date)}`}</CardText> : null}
    </SwipeCard>
  );
}

const styles = StyleSheet.create({
  amounts: { alignItems: 'flex-end' },
  amount: { fontVariant: ['tabular-nums'] },
});
