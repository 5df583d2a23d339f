import dua from './tables/orders/dua.json';
import en_UK from './tables/orders/en_UK.json';
import ewo from './tables/orders/ewo.json';
import fr from './tables/orders/fr.json';
import fr_CA from './tables/orders/fr_CA.json';
import nl from './tables/orders/nl.json';
import pcm from './tables/orders/pcm.json';
import ru from './tables/orders/ru.json';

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
