/*
 * Lets the user pick a category, narrow its articles by a search, choose one and set its counts,
 * then hands the finished line to onAdd. The chosen article and the counts as typed are kept here,
 * while the category belongs to the caller. itemOf makes the line anew on each render, and the
 * button is enabled only while there is one. Nothing is written from here: the caller does that
 * and reports it through busy.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { useSearch } from '@/core/state/search';
import {
  Empty,
  fmtAmount,
  LoadedList,
  nameOf,
  optionOf,
  OverlayScreen,
  SaveBar,
  SearchField,
  SelectField,
  useTones,
} from '@/kit';

import { listArticleCategories, type Article, type PackageItem } from '../../api/articles';
import { GLYPHS } from '../look';
import { useArticles } from '../use_articles';
import { ArticleRow } from './article_row';
import { has, itemOf, ONE_OF_EACH } from './composition';
import { CountFields } from './count_fields';

interface AddItemPageProps {
  /** What the package has already. */
  items: readonly PackageItem[];
  /** Whose articles show; the first category's until one is chosen. */
  category?: number;
  onCategory: (category: number) => void;
  busy: boolean;
  onAdd: (item: PackageItem) => void;
  onClose: () => void;
}

/** Chooses an article of the catalogue, and how many of it the package gets. */
export function AddItemPage({ items, category, onCategory, busy, onAdd, onClose }: AddItemPageProps) {
  const t = useT();
  const { colors } = useTones();
  const categories = useLoad('categories', () => listArticleCategories());
  // Null while the categories are loading and when there are none. The list below then takes its
  // loading and error state from the categories, so a failure there shows where the articles would
  // be.
  const shown = category ?? categories.data?.[0]?.id ?? null;
  const { wanted, field: search } = useSearch();
  const articles = useArticles(shown, wanted);
  const [chosen, setChosen] = useState<Article>();
  // Not reset when another article or category is chosen: counts typed first apply to whatever is
  // picked next.
  const [counts, setCounts] = useState(ONE_OF_EACH);
  // Undefined without an article or while a count can't be read. An article by the month at 1000,
  // with 2 typed for 3 vehicles, gives a total of 1000 × 2 × 3 = 6000.
  const item = chosen && itemOf(chosen, counts);

  // Checks against the lines the caller has loaded, to answer at once. withItem repeats the check
  // on the list that it is given during the write, which can be a newer one.
  const add = () => {
    if (!item) return;
    if (has(items, item)) Alert.alert(t('Packages'), t('This article is already in the package.'));
    else onAdd(item);
  };

  return (
    <OverlayScreen
      title={t('Add item')}
      onClose={onClose}
      scroll={false}
      footer={
        <>
          <View style={[styles.counts, { backgroundColor: colors.surface, borderTopColor: colors.border }]}>
            <CountFields values={counts} onChange={setCounts} mode={chosen?.mode} />
          </View>
          <SaveBar
            title={t('Add')}
            // A search can hide what was chosen before it.
            note={`${chosen ? `${nameOf(chosen)}\n` : ''}${t('Line total')}: ${fmtAmount(item?.total)}`}
            disabled={!item}
            saving={busy}
            onPress={add}
          />
        </>
      }
    >
      <View style={styles.category}>
        <SelectField
          label="Category"
          glyph={GLYPHS.categories}
          options={(categories.data ?? []).map(optionOf)}
          value={shown ?? undefined}
          onChange={(next) => {
            // The chosen article would not be in the other category's list, yet could still be
            // added. Picking the same category again keeps it.
            if (next !== shown) setChosen(undefined);
            onCategory(next);
          }}
          placeholder={t('Select...')}
          searchable
        />
      </View>
      <SearchField {...search} placeholder={t('Search a name or a code...')} />
      <LoadedList
        of={shown === null ? { ...categories, data: categories.data && NONE } : articles}
        keyOf={({ id }) => id}
        narrowedBy={`${shown} ${wanted}`}
        renderItem={(article) => (
          <ArticleRow
            article={article}
            isChosen={article.id === chosen?.id}
            isInPackage={has(items, article)}
            onPress={() => setChosen(article)}
          />
        )}
        empty={
          <Empty
            searched={wanted}
            glyph={GLYPHS.articles}
            title={t('No article')}
            subtitle={t('This category has no article yet.')}
          />
        }
        withReason
      />
    </OverlayScreen>
  );
}

/**
 * Used once the categories are known but none can be shown, so that the list counts as loaded and
 * empty. Being one constant, it is the same array on every render.
 */
const NONE: readonly Article[] = [];

const styles = StyleSheet.create({
  category: { padding: 12 },
  counts: { paddingHorizontal: 16, paddingVertical: 10, borderTopWidth: StyleSheet.hairlineWidth },
});
