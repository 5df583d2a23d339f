/*
 * Shows the sums of a tax period as pressable tiles: one for each entry of SUMS, then a tile with
 * net received and turnover. Amounts pass through fmtCompact and atLeast, so unknown taxes read as
 * a dash and a partial sum gets a plus sign. A press hands the tile's highlight to onPress, or
 * nothing from the last tile. The component keeps no state of its own; what shows follows from the
 * props.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { atLeast, Figure, InnerText, Text, useTones } from '@/kit';

import { CURRENCY, MONEY } from '../kit';
import type { Highlight } from '../route_params';
import { fmtCompact } from '../shared/money';
import { netReceived, type Taxes } from './figures';

interface FiguresProps {
  /** Undefined while they are not known. */
  taxes: Taxes | undefined;
  /** They are no more than a part. */
  hasMore: boolean;
  /** Shows the invoices behind a figure. */
  onPress: (behind?: { highlight: Highlight }) => void;
}

type Sum = { highlight: Highlight; label: TextKey; color: string; of: (taxes: Taxes) => number };

/**
 * The order here is the order on screen. A highlight serves both as React key and as what a press
 * hands on, so no two entries may share one.
 */
const SUMS: readonly Sum[] = [
  { highlight: 'fiscal', label: 'Taxable HT', color: MONEY.paid, of: (taxes) => taxes.total_ht_fisc },
  { highlight: 'vat_received', label: 'VAT received', color: MONEY.paid, of: (taxes) => taxes.total_tva_recue },
  { highlight: 'vat_retained', label: 'VAT retained', color: MONEY.proposition, of: (taxes) => taxes.total_tva_ret },
  { highlight: 'is_received', label: 'IS received', color: MONEY.paid, of: (taxes) => taxes.total_is_recue },
  { highlight: 'is_retained', label: 'IS retained', color: MONEY.proposition, of: (taxes) => taxes.total_is_ret },
  { highlight: 'vat_pending', label: 'VAT pending', color: MONEY.toValidate, of: (taxes) => taxes.vatPending },
];

export function TaxFigures({ taxes, hasMore, onPress }: FiguresProps) {
  const t = useT();
  const { colors, ink } = useTones();
  // Passing undefined on, not 0, keeps "not known" apart from "no taxes": the first shows as "—",
  // the second as "0".
  const net = atLeast(fmtCompact(taxes && netReceived(taxes)), hasMore);
  const turnover = atLeast(fmtCompact(taxes?.total_ht_full), hasMore);
  // The last tile calls onPress inside an arrow function. Given directly, it would receive the
  // press event as `behind`, which TaxesTab spreads into the route's params.
  return (
    <>
      <View style={styles.sums}>
        {SUMS.map(({ highlight, label, color, of }) => {
          // One string serves the tile and its accessibility label, so both tell the same: 18,000
          // pending VAT is read as "VAT pending: 18K XAF".
          const value = atLeast(fmtCompact(taxes && of(taxes)), hasMore);
          return (
            <Pressable
              key={highlight}
              accessibilityRole="button"
              accessibilityLabel={`${t(label)}: ${value} ${CURRENCY}`}
              onPress={() => onPress({ highlight })}
              style={({ pressed }) => [styles.sum, pressed && styles.pressed]}
            >
              <Figure label={label} value={value} unit={CURRENCY} color={color} surface={colors.surfaceSecondary} />
            </Pressable>
          );
        })}
      </View>
      <Pressable
        accessibilityRole="button"
        onPress={() => onPress()}
        style={({ pressed }) => [styles.net, { backgroundColor: colors.surfaceSecondary }, pressed && styles.pressed]}
      >
        <View style={styles.received}>
          <Text variant="caption" tone="quiet">
            {t('Net received')}
          </Text>
          <Text variant="headline" weight="heavy" color={ink(MONEY.paid)}>
            {net}
            <InnerText variant="caption">{` ${CURRENCY}`}</InnerText>
          </Text>
        </View>
        <View style={styles.turnover}>
          <Text variant="caption" tone="quiet">
            {t('Turnover HT')}
          </Text>
          <Text weight="bold">{`${turnover} ${CURRENCY}`}</Text>
        </View>
      </Pressable>
    </>
  );
}

/**
 * With a basis of 30% three tiles fit in a row, as a fourth would need 120%; flexGrow then shares
 * out what is left of the width.
 */
const styles = StyleSheet.create({
  sums: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  sum: { flexGrow: 1, flexBasis: '30%' },
  pressed: { opacity: 0.6 },
  net: { flexDirection: 'row', alignItems: 'center', gap: 12, borderRadius: 10, padding: 12 },
  received: { flex: 1 },
  turnover: { alignItems: 'flex-end' },
});
