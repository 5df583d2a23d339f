import dua from './tables/orders/dua.json';
import en_UK from './tables/orders/en_UK.json';
import ewo from './tables/orders/ewo.json';
import fr from './tables/orders/fr.json';
import fr_CA from './tables/orders/fr_CA.json';
import nl from './tables/orders/nl.json';
import pcm from './tables/orders/pcm.json';
import ru from './tables/orders/ru.json';
import type { TranslationTable } from './translator';

/**
 * What stands first in a table: a key of keys.json by its number, a run of them from one number to another, or a row of
 * this table alone, with its text or with the number of the key whose text it shows. The other keys follow as usual.
 */
export type TableOrder = readonly (
  number | readonly [from: number, to: number] | readonly [key: string, text: string | number]
)[];

/** The order decides which entry answers a text that differs from several keys only in case. */
export const tableOrders = { dua, en_UK, ewo, fr, fr_CA, nl, pcm, ru, ru_tesk: ru } as unknown as Readonly<
  Record<string, TableOrder | undefined>
>;

/** Lays a language's texts beside the keys; a key without a text is left out. */
export function pair(
  keys: readonly string[],
  texts: readonly (string | null)[],
  order: TableOrder = [],
): TranslationTable {
  const table = new Map<string, string>();
  const put = (number: number) => {
    const key = keys[number - 1];
    const text = texts[number - 1];
    if (key && text) table.set(key, text);
  };
  for (const row of order) {
    if (typeof row === 'number') put(row);
    else if (typeof row[0] === 'number') for (let number = row[0]; number <= Number(row[1]); number++) put(number);
    else {
      const text = typeof row[1] === 'number' ? texts[row[1] - 1] : row[1];
      if (text) table.set(row[0], text);
    }
  }
  // A key that stands already keeps its place and takes the language's text.
  for (let number = 1; number <= keys.length; number++) put(number);
  return table;
}
