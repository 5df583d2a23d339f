import { type Answers, type Context } from '../../context';
import { catalogueOf, DEFAULT_CATEGORY, type Article } from './catalogue';
import { listed, removing, storing } from './plug_in';

const isSystem = (code: string) => code.toUpperCase().includes('MOD_');

/** The platform finds its own modules by their codes: of those only the price changes. */
function read({ params, world }: Context, old?: Article) {
  const { code = '', mode = 'P', usage = 'P' } = params;
  const price = Number(params.price);
  const category = Number(params.category) || DEFAULT_CATEGORY;
  if (!Number.isFinite(price) || price < 0) return 'The price is not an amount.';
  if (isSystem(code) ? code !== old?.code : old && isSystem(old.code)) return '_NOT_ALLOWED_';
  const { articles, categories } = catalogueOf(world);
  if (!code.trim() || articles.some((other) => other !== old && other.code === code.trim()))
    return `The code "${code.trim()}" is already taken.`;
  if (!categories.some(({ id }) => id === category)) return 'This category does not exist.';
  const glyph = old?.glyph ?? categories.find(({ id }) => id === category)!.glyph;
  return { price, mode, usage, code: code.trim(), category, glyph };
}

const plugIn = {
  all: ({ world }: Context) => catalogueOf(world).articles,
  read,
  keeps: (_: Context, { code }: Article) => isSystem(code),
};

function list(context: Context) {
  const { category } = context.params;
  const rows = catalogueOf(context.world)
    .articles.filter((article) => !category || article.category === Number(category))
    .map((article) => ({ ...article, price: article.price.toFixed(2) }));
  return listed(context, rows, ({ name, code }) => [name, code]);
}

export const articleAnswers: Answers = {
  'plug/Articles/list': list,
  ...storing('plug/ArticleEdit', plugIn),
  'plug/Articles/delete': removing(plugIn, list),
};
