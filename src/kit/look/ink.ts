import { TONES } from '@/core/theme/tones';

const READABLE = 4.6;
const RECOGNISABLE = 2.2;
const known = new Map<string, string>();

/**
 * The given colour, a hash sign and six digits, moved towards black or white until it can be read on the surface; white
 * text on it can be read when the surface is white. Features and the server choose colours with one theme in mind.
 */
export function readable(color: string, surface: string) {
  const asked = `${color} ${surface}`;
  let found = known.get(asked);
  if (found === undefined) {
    found = search(color, surface);
    known.set(asked, found);
  }
  return found;
}

/** Of a glyph on this colour: white, but on one as light as a yellow a dark shade of its own. */
export function glyphOn(color: string) {
  const below = channels(color);
  return below && contrast(1, luminance(below)) < RECOGNISABLE ? readable(color, color) : TONES.white;
}

/** What shows where a colour lies on a surface with this share of opacity. */
export function laidOver(color: string, surface: string, share: number) {
  const from = channels(color);
  const below = channels(surface);
  return from && below ? hex(below.map((value, part) => value + ((from[part] ?? value) - value) * share)) : surface;
}

function search(color: string, surface: string) {
  const from = channels(color);
  const below = channels(surface);
  if (!from || !below) return color;
  const goal = luminance(below) > 0.18 ? 0 : 255;
  for (let share = 0; share <= 1; share += 0.05) {
    const mixed = from.map((value) => value + (goal - value) * share);
    if (contrast(luminance(mixed), luminance(below)) >= READABLE) return hex(mixed);
  }
  return color;
}

function channels(color: string) {
  return /^#[0-9a-f]{6}$/i.test(color)
    ? [1, 3, 5].map((start) => Number.parseInt(color.slice(start, start + 2), 16))
    : undefined;
}

const hex = (rgb: readonly number[]) =>
  `#${rgb.map((value) => Math.round(value).toString(16).padStart(2, '0')).join('')}`;

function luminance(rgb: readonly number[]) {
  const [red = 0, green = 0, blue = 0] = rgb.map((value) => {
    const part = value / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

const contrast = (one: number, other: number) => (Math.max(one, other) + 0.05) / (Math.min(one, other) + 0.05);
