/*
 * Checks how typed counts become a line, how a line is replaced and how costs are summed, without
 * a screen or a server. The builders give each article the same id and a price of 1000, so lines
 * differ only in their counts, mode and usage.
 */
import type { Article, PackageItem } from '../../api/articles';
import { itemOf, packageSummary, withChanged } from './composition';

const article = (mode: string, usage = 'P'): Article => ({
  id: 1,
  name: 'Tracking',
  price: 1000,
  mode,
  usage,
  code: 'GPS',
  category: 2,
  glyph: 0,
});
const item = (usage: string, zveh: number): PackageItem => ({ ...article('M', usage), qty: 2, zveh, total: 0 });

// By the month, 1000 × 2 × 3 = 6000; by the piece the vehicles are dropped, leaving 2000. "many"
// does no harm in the V row because vehicles are read for mode M alone.
test.each([
  ['M', '2', '3', { qty: 2, zveh: 3, total: 6000 }],
  ['P', '2', '3', { qty: 2, zveh: 0, total: 2000 }],
  ['M', '', '0', { qty: 1, zveh: 1, total: 1000 }],
  ['V', '0', 'many', { qty: 1, zveh: 0, total: 1000 }],
  ['P', '1,5', '', undefined],
  ['M', '2', '-3', undefined],
])('an article by %s, typed %s times for %s vehicles', (mode, qty, zveh, made) => {
  const line = itemOf(article(mode), { qty, zveh });
  if (made) expect(line).toMatchObject(made);
  else expect(line).toBeUndefined();
});

test('a changed line takes the place of the one it was, be its article there twice or changed meanwhile', () => {
  const [few, many, after] = [2, 9, 5].map((qty) => ({ ...item('M', 1), qty }));
  // With the id there twice, the counts 9 and 1 single out the second line.
  expect(withChanged([few!, many!], many!, after!)).toEqual([few, after]);
  // A lone line is replaced although its quantity is 2 and not 9.
  expect(withChanged([few!], many!, after!)).toEqual([after]);
  expect(withChanged([], many!, after!)).toEqual([]);
  // Quantities 2 and 5 are there and neither is 9, so it can't be told which line was meant.
  expect(() => withChanged([few!, after!], many!, after!)).toThrow();
});

test('the cost of a package is summed by what its articles are sold as', () => {
  const none = { hardware: 0, subscription: 0, installation: 0, total: 0 };
  expect(packageSummary([])).toEqual(none);
  // A vehicle count of 0 is taken as one: 1000 × 2 × 1.
  expect(packageSummary([item('M', 0)])).toEqual({ ...none, subscription: 2000, total: 2000 });
  // P ignores its 4 vehicles and gives 2000, while V multiplies by them and gives 8000. X belongs
  // to no group, so it is missing from the total too.
  expect(packageSummary([item('P', 4), item('V', 4), item('I', 3), item('M', 2), item('X', 9)])).toEqual({
    hardware: 2000 + 8000,
    installation: 6000,
    subscription: 4000,
    total: 20_000,
  });
});
