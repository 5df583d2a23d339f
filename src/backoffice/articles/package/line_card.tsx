/*
 * Shows one package line as a swipeable card with its article, charging mode, counts and total.
 * Without edits the card can be neither pressed nor swiped for removal. While disabled it loses
 * its press handler but keeps its actions, with the card itself told that it is disabled. The
 * total is the one the line carries; it isn't worked out again here.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { fmtAmount, nameOf, Pill, Pills, Text } from '@/kit';
import { DELETE } from '@/kit/lists/swipe_row';
import { SwipeCard } from '@/kit/records/swipe_card';

import type { PackageItem } from '../../api/articles';
import { kindOf, ARTICLE_MODES, signOf } from '../look';

interface LineCardProps {
  item: PackageItem;
  /** For who may change the package. */
  edits?: { onPress: () => void; onRemove: () => void };
  /** A change is under way. */
  disabled: boolean;
}

export function LineCard({ item, edits, disabled }: LineCardProps) {
  const t = useT();
  const { code, mode, price, qty, total, zveh } = item;
  const charged = kindOf(ARTICLE_MODES, mode);
  // Vehicles are part of the price by the month only. With a quantity of 2 and 3 vehicles, that
  // reads "× 2 · 3 vehicles"; by the piece it is just "× 2".
  const counted = mode === 'M' ? ` · ${zveh} ${t(zveh > 1 ? 'vehicles' : 'vehicle')}` : '';
  return (
    <SwipeCard
      title={nameOf(item)}
      subtitle={[code, fmtAmount(price)].filter(Boolean).join(' · ')}
      sign={signOf(item)}
      disabled={disabled}
      onPress={disabled ? undefined : edits?.onPress}
      actions={edits ? [{ ...DELETE, label: 'Remove', onPress: edits.onRemove }] : []}
    >
      <View style={styles.line}>
        <View style={styles.counts}>
          <Pills>
            <Pill title={t(charged.label)} color={charged.color} />
            <Text variant="caption" tone="quiet" style={styles.count}>
              {`× ${qty}${counted}`}
            </Text>
          </Pills>
        </View>
        <Text weight="bold" tone="tint">
          {fmtAmount(total)}
        </Text>
      </View>
    </SwipeCard>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  counts: { flex: 1, minWidth: 0 },
  count: { alignSelf: 'center' },
});
