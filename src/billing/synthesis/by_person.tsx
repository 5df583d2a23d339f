/*
 * Lists the people who were given money and the largest expenses of a bank report, in two blocks
 * of the same look. Both hand their texts and amounts to one row component, which draws the title
 * and the line below it on the left and whatever it is given on the right. Entries keep the order
 * in which the report has them, and a block without entries is left out with its title.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { fmtAmount, Text, useTones } from '@/kit';
import { Block } from '@/kit/records/cards';

import type { BankSynthesisReport } from '../api/banks';
import { MONEY } from '../kit';
import { fmtDay } from '../shared/money';

/** Who was given money, and what he gave back. */
export function ByPerson({ people }: { people: BankSynthesisReport['by_person'] }) {
  const t = useT();
  const { ink } = useTones();
  // Returned after the hooks, whose order must not change between renders.
  if (!people.length) return null;
  return (
    <Block title={t('By person')}>
      {people.map(({ person, count, credit, debit }, position) => (
        <Row key={position} title={person} about={`${fmtAmount(count)} ${t('ops')}`} isFirst={!position}>
          <Text variant="small" weight="bold" color={ink(MONEY.owed)} style={styles.amount}>
            {`−${fmtAmount(debit)}`}
          </Text>
          {credit > 0 && (
            <Text variant="caption" weight="semibold" color={ink(MONEY.paid)} style={styles.amount}>
              {`+${fmtAmount(credit)}`}
            </Text>
          )}
        </Row>
      ))}
    </Block>
  );
}

/**
 * One row for each expense. An empty description becomes a dash, and a missing day or person drops
 * out together with its separator, so the second line has no stray dot.
 */
export function TopExpenses({ expenses }: { expenses: BankSynthesisReport['top_expenses'] }) {
  const t = useT();
  const { ink } = useTones();
  if (!expenses.length) return null;
  return (
    <Block title={t('Top expenses')}>
      {expenses.map(({ description, trans_date, person, debit }, position) => (
        <Row
          key={position}
          title={description || '—'}
          about={[fmtDay(trans_date), person].filter(Boolean).join(' · ')}
          isFirst={!position}
        >
          <Text variant="small" weight="bold" color={ink(MONEY.owed)} style={styles.amount}>
            {fmtAmount(debit)}
          </Text>
        </Row>
      ))}
    </Block>
  );
}

/**
 * What a row needs from its block; the amounts come as children because a person may have two of
 * them and an expense has one.
 */
interface RowProps {
  title: string;
  about: string;
  /**
   * Leaves out the line that parts a row from the one above it.
   */
  isFirst: boolean;
  /** Its amounts. */
  children: ReactNode;
}

function Row({ title, about, isFirst, children }: RowProps) {
  const { colors } = useTones();
  // The border colour is set on the first row too, but without the width from `next` no line is
  // drawn there.
  return (
    <View style={[styles.row, !isFirst && styles.next, { borderTopColor: colors.divider }]}>
      <View style={styles.texts}>
        <Text numberOfLines={1} variant="small" weight="semibold">
          {title}
        </Text>
        <Text numberOfLines={1} variant="caption" tone="quiet">
          {about}
        </Text>
      </View>
      <View>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  next: { borderTopWidth: StyleSheet.hairlineWidth, paddingTop: 10 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  amount: { textAlign: 'right', fontVariant: ['tabular-nums'] },
});
