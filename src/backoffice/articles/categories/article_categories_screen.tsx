/*
 * Lists the article categories that match the search, with the number of articles in them, and
 * lets administrators add, change and delete them. useRecords holds the list, the row being edited
 * and the question before a deletion; the screen supplies the requests and the texts. A press on a
 * card leads to the articles of that category, so editing is reached through the swipe actions.
 * The default category can be edited but not deleted, which both the actions and the editor
 * observe.
 */
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useMayAdminister } from '@/core/session/rights';
import { useReloadOnFocus } from '@/core/state/poll';
import { useSearch } from '@/core/state/search';
import { Empty, ListPage, nameOf, Pill, TONES, useRecords } from '@/kit';
import { DELETE, EDIT } from '@/kit/lists/swipe_row';
import { screenFav } from '@/kit/menu/favourites';
import { SwipeCard } from '@/kit/records/swipe_card';

import {
  DEFAULT_CATEGORY,
  deleteArticleCategory,
  listArticleCategories,
  type ArticleCategory,
} from '../../api/articles';
import { COLORS, GLYPHS, signOf } from '../look';
import { CategoryEditor } from './category_editor';

export function ArticleCategoriesScreen({ navigation }: ScreenProps<'ArticleCategories'>) {
  const t = useT();
  const mayEdit = useMayAdminister();
  const { wanted, field: search } = useSearch();
  const { loaded, editing, add, presses, askToDelete } = useRecords({
    key: wanted,
    title: t('Categories'),
    question: t('Delete'),
    list: () => listArticleCategories(wanted),
    // Asks without the search, so that a category renamed meanwhile can be in the answer even if
    // it no longer matches what was typed.
    reread: () => listArticleCategories(),
    remove: deleteArticleCategory,
    called: nameOf,
    asks: (name) => `${name} — ${t('Delete this category?')}`,
    whyKept: (isKept) =>
      isKept ? { title: t('Categories'), text: t('The default category cannot be deleted.') } : undefined,
  });
  useReloadOnFocus(loaded);
  const categories = loaded.data ?? [];

  const actionsOn = (category: ArticleCategory) => {
    // Without the right there are no actions here and no add button below; the card itself still
    // opens its articles.
    if (!mayEdit) return [];
    const edit = { ...EDIT, onPress: presses(category).onPress };
    // The editor is a second way to a deletion, so onDelete is taken from it as well for this
    // category.
    if (category.id === DEFAULT_CATEGORY) return [edit];
    return [edit, { ...DELETE, onPress: () => askToDelete(category) }];
  };

  return (
    <ListPage
      title={t('Categories')}
      favourite={screenFav('ArticleCategories', {
        label: 'Categories',
        glyph: GLYPHS.categories,
        color: COLORS.articles,
      })}
      figures={[
        { label: 'Categories', value: categories.length, color: COLORS.articles },
        { label: 'Articles', value: categories.reduce((sum, { articles }) => sum + articles, 0) },
      ]}
      of={loaded}
      placeholder={t('Search a category...')}
      search={search}
      renderCard={(category) => (
        <SwipeCard
          title={nameOf(category)}
          subtitle={category.descript}
          sign={signOf(category)}
          pill={{ title: String(category.articles), color: COLORS.articles }}
          onPress={() => navigation.navigate('ArticlesList', { category: category.id, categoryName: category.name })}
          actions={actionsOn(category)}
        >
          {category.id === DEFAULT_CATEGORY && <Pill title={t('Default')} color={TONES.gray} />}
        </SwipeCard>
      )}
      empty={
        <Empty
          searched={wanted}
          glyph={GLYPHS.categories}
          title={t('No category')}
          subtitle={t('Create a category to organise the catalog.')}
        />
      }
      onAdd={mayEdit ? add : undefined}
    >
      {editing && (
        <CategoryEditor
          editing={editing.row?.id === DEFAULT_CATEGORY ? { ...editing, onDelete: undefined } : editing}
        />
      )}
    </ListPage>
  );
}
