/*
 * Shows the articles of one category, or of the whole catalogue, and handles adding, editing and
 * deleting through useRecordsIn. useArticles supplies the rows for the category and the search,
 * and these also feed the figures, the cards and the look-ups by id. Before a deletion the user is
 * told which packages lose the article, and deleteArticle waits for that answer. Without the right
 * to administer, cards have no press handler or actions, and there is no add button.
 */
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useMayAdminister } from '@/core/session/rights';
import { useChoices } from '@/core/state/choices';
import { agreeToEffects } from '@/core/state/effects';
import { useSearch } from '@/core/state/search';
import { countOf, Empty, ListPage, nameOf, useRecordsIn } from '@/kit';
import { DELETE, EDIT } from '@/kit/lists/swipe_row';
import { screenFav } from '@/kit/menu/favourites';

import {
  deleteArticle,
  isSystemArticle,
  listArticleCategories,
  listArticles,
  packagesWith,
  type Article,
} from '../../api/articles';
import { COLORS, GLYPHS } from '../look';
import { useArticles } from '../use_articles';
import { ArticleCard } from './article_card';
import { ArticleEditor } from './article_editor';

/** More than any catalogue has. */
const EVERY_ARTICLE = 5000;

/** Finds an article again by its code; without one, or where a colleague has changed that, among all. */
async function findAgain(article?: Article) {
  // The query can match other articles too, hence the check by id below. An empty code skips this
  // request.
  const found = article?.code ? (await listArticles({ query: article.code, limit: 50 })).rows : [];
  // If a colleague renamed the article but kept its code, the first answer can hold it and is
  // enough. If the code changed, the id is missing there and a second request reads up to 5000
  // rows.
  return found.some(({ id }) => id === article?.id) ? found : (await listArticles({ limit: EVERY_ARTICLE })).rows;
}

/** The articles of a category, or of all where none is given. */
export function ArticlesListScreen({ route }: ScreenProps<'ArticlesList'>) {
  const { category, categoryName } = route.params ?? {};
  const t = useT();
  const mayEdit = useMayAdminister();
  const { wanted, field: search } = useSearch();
  const articles = useArticles(category, wanted);
  // The choices serve the editor, so the key is null for those who cannot open it.
  const categories = useChoices(() => listArticleCategories(), mayEdit ? 'categories' : null);
  const shown = articles.data ?? [];
  const { editing, add, presses, askToDelete } = useRecordsIn(articles, {
    // The listed row has the code as it was stored, not the one being typed, which the server does
    // not know yet.
    reread: (id) => findAgain(shown.find((article) => article.id === id)),
    title: t('Articles'),
    question: t('Delete'),
    async remove(id, agree) {
      const article = shown.find((one) => one.id === id);
      const question = { title: t('Delete'), text: article && nameOf(article), accept: t('Delete') };
      const names = (await packagesWith(id)).map(nameOf);
      // Awaited before deleteArticle, so that no deletion is sent while the question is open; its
      // result goes along with the request.
      const known = await agreeToEffects(agree, question, [
        { says: t('Packages that lose it and get cheaper'), names },
      ]);
      return deleteArticle(id, category, known);
    },
    called: nameOf,
    asks: (name) => `${name} — ${t('Delete this article?')}`,
    whyKept: (isKept) =>
      isKept ? { title: t('Articles'), text: t('This system article cannot be deleted.') } : undefined,
  });
  // Counts the loaded rows: of 10 with 4 of mode M, Recurring is 4 and One-off the remaining 6.
  // The Articles figure is taken from countOf instead.
  const recurring = shown.filter(({ mode }) => mode === 'M').length;

  // The editor withholds the deletion of a system article by the same test of its code, so the two
  // ways to delete must stay in step.
  const actionsOn = (article: Article) => {
    if (!mayEdit) return [];
    const edit = { ...EDIT, onPress: presses(article).onPress };
    if (isSystemArticle(article.code)) return [edit];
    return [edit, { ...DELETE, onPress: () => askToDelete(article) }];
  };

  return (
    <ListPage
      title={t('Articles')}
      subtitle={categoryName}
      favourite={screenFav(
        'ArticlesList',
        { label: categoryName || 'Articles', glyph: GLYPHS.articles, color: COLORS.articles },
        { category, categoryName },
      )}
      figures={[
        { label: 'Articles', value: countOf(articles), apart: true, color: COLORS.articles },
        { label: 'Recurring', value: recurring, color: COLORS.recurring },
        { label: 'One-off', value: shown.length - recurring, color: COLORS.oneOff },
      ]}
      of={articles}
      about={category}
      placeholder={t('Search a name or a code...')}
      search={search}
      renderCard={(article) => (
        <ArticleCard
          article={article}
          onPress={mayEdit ? presses(article).onPress : undefined}
          actions={actionsOn(article)}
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
      onAdd={mayEdit ? add : undefined}
    >
      {editing && (
        <ArticleEditor editing={editing} category={category} categoryName={categoryName} categories={categories} />
      )}
    </ListPage>
  );
}
