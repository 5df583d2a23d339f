/** The variants of the kit's `Text`; by themselves for what is no such text, as the letters in an entry. */
export const TEXT_SIZES = {
  micro: 9,
  tiny: 10,
  note: 11,
  caption: 12,
  small: 13,
  body: 14,
  large: 15,
  title: 16,
  heading: 17,
  lead: 18,
  headline: 20,
  figure: 22,
  bigFigure: 24,
  hero: 26,
  display: 28,
  giant: 38,
} as const;
