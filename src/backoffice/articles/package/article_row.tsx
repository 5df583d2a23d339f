/*
 * Draws one catalogue article for the list in AddItemPage, keeping no state: the parent says
 * whether it is chosen or already in the package. An article that is already there is faded and
 * labelled but can still be pressed; it is refused only when it is to be added.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { fmtAmount, ListRow, nameOf, useTones } from '@/kit';
import { Sign } from '@/kit/look/sign';

import type { Article } from '../../api/articles';
import { GLYPHS, kindOf, ARTICLE_MODES, signOf } from '../look';

interface ArticleRowProps {
  article: Article;
  isChosen: boolean;
  isInPackage: boolean;
  onPress: () => void;
}

export function ArticleRow({ article, isChosen, isInPackage, onPress }: ArticleRowProps) {
  const t = useT();
  const { tint } = useTones();
  const { code, mode, price } = article;
  // An empty code is filtered out, so that no separator stands in front: "GPS · by month" with a
  // code, "by month" without.
  const about = [code, t(kindOf(ARTICLE_MODES, mode).label)].filter(Boolean).join(' · ');
  return (
    <View style={isInPackage && styles.known}>
      <ListRow
        left={<Sign {...signOf(article)} size={32} />}
        title={nameOf(article)}
        subtitle={isInPackage ? `${about}\n${t('Already in the package')}` : about}
        detail={fmtAmount(price)}
        right={isChosen ? <Icon glyph={GLYPHS.check} size={18} color={tint} /> : undefined}
        selected={isChosen}
        onPress={onPress}
      />
    </View>
  );
}

const styles = StyleSheet.create({ known: { opacity: 0.55 } });
