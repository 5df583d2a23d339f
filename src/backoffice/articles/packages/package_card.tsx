/*
 * Draws a package as a card in a list, with its count of articles on the left of a line and its
 * amount on the right. The record, the press and the swipe actions come from the caller; nothing
 * is loaded or kept here.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { fmtAmount, nameOf, Text } from '@/kit';
import type { RowAction } from '@/kit/lists/swipe_row';
import { SwipeCard } from '@/kit/records/swipe_card';

import type { ArticlePackage } from '../../api/articles';
import { COLORS, signOf } from '../look';

interface PackageCardProps {
  one: ArticlePackage;
  actions: readonly RowAction[];
  onPress: () => void;
}

export function PackageCard({ one, actions, onPress }: PackageCardProps) {
  const t = useT();
  // `articles` is a count here: 0 and 1 read "item", 2 and more read "items".
  const { articles, descript, total } = one;
  return (
    <SwipeCard
      title={nameOf(one)}
      subtitle={descript}
      sign={signOf(one, COLORS.packages)}
      onPress={onPress}
      actions={actions}
    >
      <View style={styles.line}>
        <Text variant="caption" tone="quiet">
          {`${articles} ${t(articles > 1 ? 'items' : 'item')}`}
        </Text>
        <Text weight="bold" tone="tint">
          {fmtAmount(total)}
        </Text>
      </View>
    </SwipeCard>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
});
