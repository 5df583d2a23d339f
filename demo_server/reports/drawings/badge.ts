/*
 * Draws an identity card with a coloured company band, a placeholder portrait, a name and lines of
 * text.
 */
import { box, dot, label, QUIET, TINT, WHITE, type Draw } from './shapes';

/** The size of a bank card. */
const [WIDTH, HEIGHT] = [243, 153];

export const badge = (company: string, color: string, name: string, lines: string[]): Draw => ({
  height: HEIGHT,
  // Order matters, as later shapes cover earlier ones: the last box hides the lower part of the
  // large dot, which leaves shoulders.
  shapes: () => [
    box(0, 0, WIDTH, HEIGHT, TINT),
    box(0, 0, WIDTH, 28, color),
    label([12, 18], company, { size: 11, bold: true, color: WHITE }),
    box(12, 40, 56, 70, WHITE),
    dot([40, 66], 13, QUIET),
    dot([40, 108], 25, QUIET),
    box(12, 110, 56, 30, TINT),
    label([78, 52], name, { size: 11, bold: true }),
    ...lines.map((text, index) => label([78, 68 + index * 13], text, { size: 7.5 })),
  ],
});
