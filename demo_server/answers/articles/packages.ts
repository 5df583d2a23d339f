/*
 * Answers requests about packages, which are bundles of articles with quantities and vehicle
 * counts. A package keeps only its lines; article details and totals are worked out from the
 * catalogue at each reading, so a changed price shows in the next list. The lines of an existing
 * package are replaced through setitems alone.
 */
import { merge, refused, type Context } from '../../context';
import { clientsOf } from '../../world/clients';
import type { World } from '../../world/world';
import { administering, DONE, recordAnswers } from '../messaging/records';
import { catalogueOf, type Package } from './catalogue';
import { listed, removing } from './plug_in';

/** The lines with their articles as they are sold now; one that is sold no more has left its packages. */
function itemsOf(world: World, { lines }: Package) {
  const { articles } = catalogueOf(world);
  return lines.flatMap(({ article: id, qty, vehicles }) => {
    const article = articles.find((one) => one.id === id);
    if (!article) return [];
    // Vehicles count only in mode M: "5,2,3" at a price of 100 gives 100 * 2 * 3 = 600, while in
    // another mode the same line gives 200 and a zveh of 0.
    const zveh = article.mode === 'M' ? vehicles : 0;
    return [{ ...article, qty, zveh, total: article.price * qty * (article.mode === 'M' ? zveh : 1) }];
  });
}

/** "5,2,0;9,1,3": article, quantity and vehicles. */
const readLines = (productlist = '') =>
  productlist
    .split(';')
    .filter(Boolean)
    .map((line) => {
      const [article = 0, qty = 0, vehicles = 0] = line.split(',').map(Number);
      return { article, qty, vehicles };
    });

const all = ({ world }: Context) => catalogueOf(world).packages;

/**
 * The productlist is read only when there is no old record; an existing package keeps its lines
 * whatever the request says.
 */
const read = ({ params }: Context, old?: Package) => ({
  descript: params.descript?.trim() ?? '',
  glyph: Number(params.glyph) || 0,
  lines: old?.lines ?? readLines(params.productlist),
});

/**
 * A package that a client is on stays, and the deletion then answers with the unchanged list.
 */
const isSold = ({ world }: Context, { id }: Package) => clientsOf(world).some(({ packageId }) => packageId === id);

function list(context: Context) {
  const { world } = context;
  const rows = catalogueOf(world).packages.map((one) => {
    const items = itemsOf(world, one);
    return {
      id: one.id,
      name: one.name,
      descript: one.descript,
      glyph: one.glyph,
      articles: items.length,
      total: String(items.reduce((sum, { total }) => sum + total, 0)),
      productlist: items.map(({ id, qty, zveh }) => `${id},${qty},${zveh}`).join(';'),
    };
  });
  return listed(context, rows, ({ name, descript }) => [name, descript]);
}

const onPackage = (answer: (context: Context, one: Package) => unknown) => (context: Context) => {
  // A missing packageid becomes NaN, which equals no id, so it is refused like an unknown one.
  const one = catalogueOf(context.world).packages.find(({ id }) => id === Number(context.params.packageid));
  return one ? answer(context, one) : refused('This package does not exist.');
};

export const packageAnswers = merge(
  recordAnswers('plug/ArticlesPackages', all, read, removing(all, isSold, list), administering),
  {
    'plug/ArticlesPackages/list': list,
    'plug/Packages/list': onPackage(({ world }, one) => ({
      success: true,
      rows: itemsOf(world, one).map((item) => ({ ...item, qty: String(item.qty) })),
    })),
    'plug/Packages/setitems': administering(
      onPackage(({ params, world }, one) => {
        const lines = readLines(params.productlist);
        const { articles } = catalogueOf(world);
        // This stands before the assignment, so one bad line leaves the package as it was. `!(qty
        // > 0)` also catches NaN, which `qty <= 0` would let through.
        if (lines.some(({ article, qty }) => !(qty > 0) || !articles.some(({ id }) => id === article)))
          return refused('A line has no article or no quantity.');
        one.lines = lines;
        return DONE;
      }),
    ),
  },
);
