import { EMOJI_CATEGORIES } from './emojis';

test('455 emoji in nine categories, each once, and each in colour', () => {
  const counts = EMOJI_CATEGORIES.map(({ emojis }) => [
    emojis.length,
    emojis.filter((emoji) => emoji.endsWith('\uFE0F')).length,
  ]);
  expect(counts).toEqual([
    [82, 0],
    [33, 4],
    [33, 3],
    [53, 0],
    [65, 1],
    [46, 4],
    [45, 9],
    [52, 14],
    [46, 13],
  ]);

  const all = EMOJI_CATEGORIES.flatMap(({ emojis }) => emojis);
  expect(new Set(all).size).toBe(455);
  // What would be drawn as a letter needs the selector, and nothing else may have it.
  const odd = /^(\p{Emoji_Presentation}|(?!\p{Emoji_Presentation})\p{Emoji}\uFE0F)$/u;
  expect(all.filter((emoji) => !odd.test(emoji))).toEqual([]);
});
