/**
 * What stands first in a table: a key of keys.json by its number, a run of them from one number to another, or a row of
 * this table alone, with its text or with the number of the key whose text it shows. The other keys follow as usual.
 */
export type TableOrder = readonly (
  number | readonly [from: number, to: number] | readonly [key: string, text: string | number]
)[];

/** The order decides which entry answers a text that differs from several keys only in case. */
export const ORDER_LOADERS: Readonly<Record<string, (() => Promise<{ default: unknown }>) | undefined>> = {
  dua: () => import('./tables/orders/dua.json'),
  en_UK: () => import('./tables/orders/en_UK.json'),
  ewo: () => import('./tables/orders/ewo.json'),
  fr: () => import('./tables/orders/fr.json'),
  fr_CA: () => import('./tables/orders/fr_CA.json'),
  nl: () => import('./tables/orders/nl.json'),
  pcm: () => import('./tables/orders/pcm.json'),
  ru: () => import('./tables/orders/ru.json'),
  ru_tesk: () => import('./tables/orders/ru.json'),
};
