/** Within a test every look at a global costs more than the sum itself, and this runs millions of times. */
const { floor, imul } = Math;

/**
 * Repeatable chance: the same numbers give the same result, so any moment of the past can be computed again. Four plain
 * arguments, since this runs a hundred thousand times for a large fleet.
 */
export function chance(a: number, b = 0, c = 0, d = 0): number {
  let h = stir(stir(stir(stir(0x9e3779b9, a), b), c), d);
  h = imul(h ^ (h >>> 15), 0x2c1b3c6d);
  h = imul(h ^ (h >>> 12), 0x297a2d39);
  return ((h ^ (h >>> 15)) >>> 0) / 4294967296;
}

function stir(hash: number, key: number): number {
  let h = imul(hash ^ (key | 0), 0x85ebca6b);
  h = imul(h ^ (h >>> 13), 0xc2b2ae35);
  return h ^ (h >>> 16);
}

export function between(low: number, high: number, a: number, b = 0, c = 0, d = 0): number {
  return low + (high - low) * chance(a, b, c, d);
}

export function pick<T>(list: readonly T[], a: number, b = 0, c = 0, d = 0): T {
  const item = list[floor(chance(a, b, c, d) * list.length)];
  if (item === undefined) throw new Error('Nothing to pick from an empty list');
  return item;
}
