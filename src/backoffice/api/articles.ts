/** The priced catalogue: articles in their categories, and the packages that are made of them. */
import { ask, askOnce } from '@/core/server/ask';
import type { Fields } from '@/core/server/http';
import { askPage, readPage, type RowPage } from '@/core/server/plug_ins';
import { fields, flag, integer, number, record, text, type Row } from '@/core/server/read';
import { whyUnread } from '@/core/server/failure_texts';
import { carriedOut, confirmed, gotNoAnswer, Refused } from '@/core/server/replies';
import { affected, type Known } from '@/core/state/effects';
import { soon, thisAccount } from '@/core/state/soon';
import { oneAtATime } from '@/core/state/turns';

export type ArticleCategory = ReturnType<typeof readCategory>;
const readCategory = fields({
  id: integer,
  name: text,
  descript: text,
  /** Code point; 0 for none. */
  glyph: integer,
  /** How many it has. */
  articles: integer,
});

/** "P" where the server doesn't say. */
const letter = (value: unknown) => text(value) || 'P';

export type Article = ReturnType<typeof readArticle>;
const readArticle = fields({
  id: integer,
  name: text,
  price: number,
  /** What it is charged by: "M" month, "P" piece, "V" vehicle. Others are shown as they come. */
  mode: letter,
  /** The kind of cost: "M" subscription, "P" hardware, "I" installation, "V" for each vehicle. */
  usage: letter,
  code: text,
  category: integer,
  /** Code point; 0 for none. */
  glyph: integer,
});

export type ArticlePackage = ReturnType<typeof readPackage>;
const readPackage = fields({
  id: integer,
  name: text,
  descript: text,
  /** Code point; 0 for none. */
  glyph: integer,
  /** How many it has. */
  articles: integer,
  total: number,
  /** What it is made of, as the server writes it: only ever handed back for a copy. */
  productlist: text,
});

export type PackageItem = ReturnType<typeof readItem>;
const readItem = (row: Row) => ({
  ...readArticle(row),
  qty: integer(row.qty),
  /** How many vehicles; 0 unless it is charged by the month. */
  zveh: integer(row.zveh),
  total: number(row.total),
});

/** The server keeps this category, for the articles that have no other. */
export const DEFAULT_CATEGORY = 1;

/** The platform finds its own articles by their codes: of those only the price can change. */
export const isSystemArticle = (code: string) => code.toUpperCase().includes('MOD_');

/** A record to be stored; without an id a new one. */
type Stored<Item, Names extends keyof Item> = Pick<Item, Names> & { id?: number };

/** As many categories and packages as a list shows, and rows as a deletion looks through. */
const MOST = 500;

/** The plug-ins of the family, whose changes travel as queries too. */
const of = (plug: string, task: string, more?: Fields): Fields => ({ plug, package: 'articles', task, ...more });

const byName = (start: number, limit: number) => ({ start, limit, sort: 'name', dir: 'ASC' });

export const listArticleCategories = async (query = ''): Promise<ArticleCategory[]> =>
  (await askPage(of('ArticlesCategories', 'list', { query, ...byName(0, MOST) }), readCategory)).rows;

interface ArticlesAsked {
  /** Left out, those of all categories. */
  category?: number;
  query?: string;
  start?: number;
  limit: number;
}

export const listArticles = ({ category, query = '', start = 0, limit }: ArticlesAsked): Promise<RowPage<Article>> =>
  askPage(of('Articles', 'list', { category, query, ...byName(start, limit) }), readArticle);

export const listPackages = async (query = ''): Promise<ArticlePackage[]> =>
  (await askPage(of('ArticlesPackages', 'list', { query, ownerid: 0, ...byName(0, MOST) }), readPackage)).rows;

/**
 * What is read here is sent back whole with every change. So a reply without lines that does not say that all went well
 * is no empty package, and a part of the lines is no package.
 */
export async function listPackageItems(packageid: number): Promise<readonly PackageItem[]> {
  const reply = await ask(of('Packages', 'list', { packageid }));
  const { rows } = readPage(reply);
  const { rows: given = reply, success, totalCount } = record(reply);
  const items = rows.map(readItem);
  const isWhole = Array.isArray(given) ? given.length === items.length : flag(success);
  if (!isWhole || items.length < number(totalCount) || items.some(({ id }) => id <= 0)) throw new Refused('');
  return items;
}

/** Only their own lists tell it. */
export async function packagesWith(article: number): Promise<ArticlePackage[]> {
  const packages = await affected(listPackages());
  const contents = await Promise.all(packages.map(({ id }) => affected(listPackageItems(id))));
  return packages.filter((_, at) => contents[at]!.some(({ id }) => id === article));
}

export const saveArticleCategory = (category: Stored<ArticleCategory, 'name' | 'descript' | 'glyph'>) =>
  save('ArticlesCategories', category);

export const saveArticle = (article: Stored<Article, 'name' | 'price' | 'mode' | 'usage' | 'code' | 'category'>) =>
  save('ArticleEdit', article);

/** `productlist` is what a new package begins with; that of an existing one is changed by `changePackageItems` alone. */
export const savePackage = (one: Stored<ArticlePackage, 'name' | 'descript' | 'glyph'> & { productlist?: string }) =>
  save('ArticlesPackages', { productlist: '', ...one });

/** A new record is sent once: a second copy would be a second record. */
async function save(plug: string, { id = 0, ...rest }: Fields): Promise<void> {
  confirmed(await (id ? ask(of(plug, 'update', { id, ...rest })) : askOnce(of(plug, 'new', { id, ...rest }))));
}

const afterTheLast = oneAtATime();

/**
 * Changes some lines of a package and gives them all. The server only takes whole packages: the change is made to what it
 * holds by now, or it would undo what others have changed since the package was opened. So would a change that overtakes
 * an earlier one, be that of a screen that was left.
 */
export function changePackageItems(
  packageid: number,
  change: (items: readonly PackageItem[]) => readonly PackageItem[],
): Promise<readonly PackageItem[]> {
  const stays = thisAccount();
  return afterTheLast(async () => {
    const items = await listPackageItems(packageid).catch((failure: unknown) => {
      // Nothing was changed yet, which a request without an answer would leave open.
      throw new Refused(whyUnread(failure));
    });
    const changed = change(items);
    stays();
    await setPackageItems(packageid, changed).catch(async (failure: unknown) => {
      const found = gotNoAnswer(failure) ? await soon(listPackageItems(packageid)) : undefined;
      if (!found || written(found) !== written(changed)) throw failure;
    });
    return changed;
  });
}

/** The package then holds exactly these. Sent again half a minute later, it would undo what a colleague has done since. */
async function setPackageItems(packageid: number, items: readonly PackageItem[]): Promise<void> {
  confirmed(await askOnce(of('Packages', 'setitems', { packageid, productlist: written(items) })));
}

/** As the server takes it. */
const written = (items: readonly PackageItem[]) =>
  items.map(({ id, qty, zveh }) => [id, qty, zveh].join(',')).join(';');

/** These give whether the server kept the record, which it tells only by still listing it. */
export const deleteArticleCategory = (id: number) => remove('ArticlesCategories', id);

/** The packages that contain it lose it. */
export const deleteArticle = (id: number, category: number | undefined, _: Known) =>
  remove('Articles', id, { category });

export const deletePackage = (id: number) => remove('ArticlesPackages', id);

async function remove(plug: string, id: number, more?: Fields): Promise<boolean> {
  const { rows } = readPage(carriedOut(await ask(of(plug, 'delete', { id, ...more, ...byName(0, MOST) }))));
  return rows.some((row) => integer(row.id) === id);
}
