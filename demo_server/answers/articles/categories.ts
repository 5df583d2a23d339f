/*
 * Lists, edits and removes the categories of a world's articles. Forms go through read, around
 * which recordAnswers builds the editing requests. Removal reaches beyond the categories, since
 * articles hold their ids.
 */
import { merge, type Context } from '../../context';
import { administering, recordAnswers } from '../messaging/records';
import { catalogueOf, DEFAULT_CATEGORY, type Category } from './catalogue';
import { listed, removing } from './plug_in';

const all = ({ world }: Context) => catalogueOf(world).categories;

const read = ({ params }: Context) => ({ descript: params.descript?.trim() ?? '', glyph: Number(params.glyph) || 0 });

/**
 * The articles are moved before the category goes, so none is left with an id that no longer
 * exists. For the default category the loop only sets 1 to 1.
 */
function remove(context: Context, category: Category) {
  const { articles } = catalogueOf(context.world);
  // They are sold all the same.
  for (const article of articles) if (article.category === category.id) article.category = DEFAULT_CATEGORY;
  return removing(all, (_, { id }) => id === DEFAULT_CATEGORY, list)(context, category);
}

function list(context: Context) {
  const { articles, categories } = catalogueOf(context.world);
  // Counted anew for each listing, so moved articles show at once.
  const rows = categories.map((category) => ({
    ...category,
    glyph: String(category.glyph),
    articles: articles.filter((article) => article.category === category.id).length,
  }));
  return listed(context, rows, ({ name, descript }) => [name, descript]);
}

export const categoryAnswers = merge(
  { 'plug/ArticlesCategories/list': list },
  recordAnswers('plug/ArticlesCategories', all, read, remove, administering),
);
