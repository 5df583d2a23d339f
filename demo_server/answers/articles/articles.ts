/*
 * Lists, edits and deletes the articles in a world's catalogue. For new and changed articles read
 * returns either the fields to keep or a text with the reason against them, and recordAnswers
 * builds the editing requests around it. Codes that contain MOD_ are treated apart in both editing
 * and deleting.
 */
import { merge, type Answers, type Context } from '../../context';
import { administering, recordAnswers } from '../messaging/records';
import { catalogueOf, DEFAULT_CATEGORY, type Article } from './catalogue';
import { listed, removing } from './plug_in';

const all = ({ world }: Context) => catalogueOf(world).articles;

const isSystem = (code: string) => code.toUpperCase().includes('MOD_');

/** The platform finds its own modules by their codes: of those only the price changes. */
function read({ params, world }: Context, old?: Article) {
  const { code = '', mode = 'P', usage = 'P' } = params;
  const price = Number(params.price);
  const category = Number(params.category) || DEFAULT_CATEGORY;
  if (!Number.isFinite(price)) return 'The price is not an amount.';
  // A system code passes only if the article already has it, so none can be newly given, and an
  // article that has one cannot swap it for another.
  if (isSystem(code) ? code !== old?.code : old && isSystem(old.code)) return '_NOT_ALLOWED_';
  const { articles, categories } = catalogueOf(world);
  if (!code.trim() || articles.some((other) => other !== old && other.code === code.trim()))
    return `The code "${code.trim()}" is already taken.`;
  if (!categories.some(({ id }) => id === category)) return 'This category does not exist.';
  // An edited article keeps its glyph even in a new category. The search succeeds because the line
  // above has checked the category.
  const glyph = old?.glyph ?? categories.find(({ id }) => id === category)!.glyph;
  return { price, mode, usage, code: code.trim(), category, glyph };
}

function list(context: Context) {
  const { category } = context.params;
  const rows = all(context)
    .filter((article) => !category || article.category === Number(category))
    .map((article) => ({ ...article, price: article.price.toFixed(2) }));
  return listed(context, rows, ({ name, code }) => [name, code]);
}

const remove = removing(all, (_, { code }) => isSystem(code), list);
/**
 * Takes the deletion out of the editing answers, to be served under plug/Articles instead.
 */
const { 'plug/ArticleEdit/delete': deletion, ...editing } = recordAnswers(
  'plug/ArticleEdit',
  all,
  read,
  remove,
  administering,
);

export const articleAnswers: Answers = merge(
  { 'plug/Articles/list': list, 'plug/Articles/delete': deletion! },
  editing,
);
