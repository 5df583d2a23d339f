/*
 * Draws one article as a swipe card: name, code and sign, then pills for its mode and usage, and
 * its price. What can be done with it is up to the caller, who passes the actions and the press
 * handler.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { fmtAmount, nameOf, Pill, Pills, Text, TONES } from '@/kit';
import type { RowAction } from '@/kit/lists/swipe_row';
import { SwipeCard } from '@/kit/records/swipe_card';

import { isSystemArticle, type Article } from '../../api/articles';
import { kindOf, ARTICLE_MODES, signOf, ARTICLE_USAGES } from '../look';

interface ArticleCardProps {
  article: Article;
  actions: readonly RowAction[];
  onPress?: () => void;
}

export function ArticleCard({ article, actions, onPress }: ArticleCardProps) {
  const t = useT();
  const { code, mode, price, usage } = article;
  // The order is fixed, mode before usage, so the position can serve as the key of the pills.
  const kinds = [kindOf(ARTICLE_MODES, mode), kindOf(ARTICLE_USAGES, usage)];
  return (
    <SwipeCard title={nameOf(article)} subtitle={code} sign={signOf(article)} onPress={onPress} actions={actions}>
      <View style={styles.line}>
        <View style={styles.kinds}>
          <Pills>
            {kinds.map(({ label, color }, position) => (
              <Pill key={position} title={t(label)} color={color} />
            ))}
            {isSystemArticle(code) && <Pill title={t('System')} color={TONES.gray} filled />}
          </Pills>
        </View>
        <Text weight="bold">{fmtAmount(price)}</Text>
      </View>
    </SwipeCard>
  );
}

/**
 * minWidth 0 lets the pills' box shrink below the width of its content, so that many pills do not
 * push the price out of the line.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  kinds: { flex: 1, minWidth: 0 },
});
