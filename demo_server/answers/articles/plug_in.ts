import type { Context } from '../../context';
import { pageOf } from '../page';

const { compare } = new Intl.Collator('fr');

/** A page of the catalogue's rows by name. */
export function listed<Row extends { name: string }>(
  context: Context,
  all: readonly Row[],
  texts: (row: Row) => string[],
) {
  const query = context.params.query?.trim().toLowerCase() ?? '';
  const found = all.filter((row) => texts(row).some((text) => text.toLowerCase().includes(query)));
  return pageOf(
    context,
    found.sort((a, b) => compare(a.name, b.name)),
  );
}

/** A deletion answers with the list after it: nothing else tells whether the record was kept. */
export const removing =
  <Kept>(
    all: (context: Context) => Kept[],
    keeps: (context: Context, record: Kept) => boolean,
    list: (context: Context) => unknown,
  ) =>
  (context: Context, record: Kept) => {
    if (!keeps(context, record)) all(context).splice(all(context).indexOf(record), 1);
    return list(context);
  };
