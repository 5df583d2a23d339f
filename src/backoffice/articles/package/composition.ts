/** What a package is made of, and what that costs. Nothing is rounded here, only where it is shown. */
import { Refused } from '@/core/server/replies';
import { readNumber } from '@/kit';

import type { Article, PackageItem } from '../../api/articles';

export const COUNT = { whole: true, min: 0 };

/** As typed. */
export interface Counts {
  qty: string;
  zveh: string;
}

export const ONE_OF_EACH: Counts = { qty: '1', zveh: '1' };

export const countsOf = ({ qty, zveh }: PackageItem): Counts => ({ qty: String(qty || 1), zveh: String(zveh || 1) });

/** Nobody puts none of an article into a package: a blank field and a 0 mean one. */
const readCount = (typed: string) => {
  const { value, error } = readNumber(typed, COUNT);
  return error ? undefined : value || 1;
};

/** Vehicles count for an article by the month alone. */
const lineTotal = ({ price, mode }: Article, qty: number, zveh: number) => price * qty * (mode === 'M' ? zveh : 1);

/** The line that so many of an article make; undefined while a count can't be read. */
export function itemOf(article: Article, counts: Counts): PackageItem | undefined {
  const qty = readCount(counts.qty);
  const zveh = article.mode === 'M' ? readCount(counts.zveh) : 0;
  if (qty === undefined || zveh === undefined) return undefined;
  return { ...article, qty, zveh, total: lineTotal(article, qty, zveh) };
}

/** An article stands in a package once. */
export const has = (items: readonly PackageItem[], article: Article) => items.some(({ id }) => id === article.id);

export function withItem(items: readonly PackageItem[], item: PackageItem) {
  if (has(items, item)) throw new Refused('This article is already in the package.');
  return [...items, item];
}

/**
 * Puts a line in the place of an earlier one. Other programs put an article into a package twice: then it is the line that
 * reads as the earlier one did, and where none does any more nobody can tell which was meant.
 */
export function withChanged(items: readonly PackageItem[], before: PackageItem, after: PackageItem) {
  const same = items.filter(({ id }) => id === before.id);
  const replaced = same.length > 1 ? same.find(({ qty, zveh }) => qty === before.qty && zveh === before.zveh) : same[0];
  if (same.length && !replaced) throw new Refused('');
  return items.map((item) => (item === replaced ? after : item));
}

/**
 * What the lines cost, by what their articles are sold as. An article can be charged by the month and sold as hardware:
 * so this is not always the sum of the lines.
 */
export function packageSummary(items: readonly PackageItem[]) {
  const sumOf = (usage: RegExp, cost: (item: PackageItem) => number) =>
    items.reduce((sum, item) => (usage.test(item.usage) ? sum + cost(item) : sum), 0);
  const forVehicles = ({ price, qty, zveh }: PackageItem) => price * qty * (zveh || 1);
  const hardware = sumOf(/^P$/, ({ price, qty }) => price * qty) + sumOf(/^V$/, forVehicles);
  const subscription = sumOf(/^M$/, forVehicles);
  const installation = sumOf(/^I$/, forVehicles);
  return { hardware, subscription, installation, total: hardware + subscription + installation };
}
