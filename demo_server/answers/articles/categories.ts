import { type Answers, type Context } from '../../context';
import { catalogueOf, DEFAULT_CATEGORY, type Category } from './catalogue';
import { listed, removing, storing } from './plug_in';

const plugIn = {
  all: ({ world }: Context) => catalogueOf(world).categories,
  read: ({ params }: Context) => ({ descript: params.descript?.trim() ?? '', glyph: Number(params.glyph) || 0 }),
  keeps: (_: Context, { id }: Category) => id === DEFAULT_CATEGORY,
  /** Its articles are sold all the same. */
  onRemoved({ world }: Context, { id }: Category) {
    for (const article of catalogueOf(world).articles) if (article.category === id) article.category = DEFAULT_CATEGORY;
  },
};

function list(context: Context) {
  const { articles, categories } = catalogueOf(context.world);
  const rows = categories.map((category) => ({
    ...category,
    glyph: String(category.glyph),
    articles: articles.filter((article) => article.category === category.id).length,
  }));
  return listed(context, rows, ({ name, descript }) => [name, descript]);
}

export const categoryAnswers: Answers = {
  'plug/ArticlesCategories/list': list,
  ...storing('plug/ArticlesCategories', plugIn),
  'plug/ArticlesCategories/delete': removing(plugIn, list),
};
