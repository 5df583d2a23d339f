/*
 * The rows and cards that the bonus pages share. Lines is the card, RuleRow a row in it with dot,
 * name and amount, and Earned the amount alone. Shares puts them together, working out each
 * percentage from the total it is given.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';
import { fmtAmount, Panel, SectionTitle, Text, useTones } from '@/kit';

import { bonusRuleColor, bonusRuleLabel } from '../shared/bonus_rules';

/** Green for what was earned. */
export function Earned({ amount }: { amount: number }) {
  const { quiet, ink } = useTones();
  return (
    <Text weight="bold" color={amount > 0 ? ink(TONES.darkGreen) : quiet} style={styles.amount}>
      {fmtAmount(amount)}
    </Text>
  );
}

interface RuleRowProps {
  /** The kind of the rule. */
  rule: string;
  /**
   * Missing or empty, it takes no line.
   */
  detail?: string;
  /** Its part of the whole, in percent. */
  share?: number;
  amount: number;
}

/**
 * A share of 0 is still drawn as 0%. Only an undefined one is left out, and with it the fixed
 * width of the amount, which is there to line up the shares.
 */
export function RuleRow({ rule, detail, share, amount }: RuleRowProps) {
  const t = useT();
  return (
    <View style={styles.row}>
      <View style={[styles.dot, { backgroundColor: bonusRuleColor(rule) }]} />
      <View style={styles.texts}>
        <Text weight="semibold">{t(bonusRuleLabel(rule))}</Text>
        {detail ? (
          <Text variant="caption" tone="quiet">
            {detail}
          </Text>
        ) : null}
      </View>
      {share === undefined ? null : (
        <Text variant="caption" tone="quiet" style={styles.amount}>
          {share}%
        </Text>
      )}
      <View style={share === undefined ? undefined : styles.column}>
        <Earned amount={amount} />
      </View>
    </View>
  );
}

interface SharesProps {
  /**
   * Here total is the amount of one kind, unlike the total below.
   */
  rows: readonly { rule_type: string; total: number }[];
  /** Of all of them. */
  total: number;
}

/** What each kind of rule gives, and its part of the whole. */
export function Shares({ rows, total }: SharesProps) {
  const t = useT();
  // No heading without rows under it.
  if (!rows.length) return null;
  return (
    <Lines title={t('By service type')}>
      {rows.map(({ rule_type, total: amount }, position) => (
        <RuleRow key={position} rule={rule_type} share={shareOf(amount, total)} amount={amount} />
      ))}
    </Lines>
  );
}

/**
 * Each share is rounded by itself, so they need not add up to 100: three equal parts give 33 each,
 * 99 together. A total of 0 counts as 1, which avoids a division by zero.
 */
export const shareOf = (part: number, total: number) => Math.round((part / (total || 1)) * 100);

/** A card of rows, with a heading. */
export function Lines({ title, children }: { title?: string; children: ReactNode }) {
  return (
    <Panel style={styles.lines}>
      {title ? <SectionTitle title={title} /> : null}
      {children}
    </Panel>
  );
}

const styles = StyleSheet.create({
  lines: { paddingHorizontal: 14, paddingVertical: 6 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 36, paddingVertical: 6 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  texts: { flex: 1, minWidth: 0 },
  // So that the shares before it stand in line.
  column: { minWidth: 68 },
  amount: { textAlign: 'right', fontVariant: ['tabular-nums'] },
});
