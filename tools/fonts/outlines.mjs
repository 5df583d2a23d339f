import { createRequire } from 'node:module';
import { readFileSync } from 'node:fs';
import opentype from 'opentype.js';
import svgpath from 'svgpath';

const require = createRequire(import.meta.url);

/** Everything is drawn in a square of this side, y downwards, and filled by the non-zero rule. */
export const GRID = 24;

const round = (value) => Number(value.toFixed(3));

export const circle = (x, y, r) =>
  `M${round(x - r)} ${y}A${r} ${r} 0 1 1 ${round(x + r)} ${y}A${r} ${r} 0 1 1 ${round(x - r)} ${y}Z`;

export const ellipse = (x, y, rx, ry) =>
  `M${round(x - rx)} ${y}A${rx} ${ry} 0 1 1 ${round(x + rx)} ${y}A${rx} ${ry} 0 1 1 ${round(x - rx)} ${y}Z`;

/** The same shape drawn the other way round: inside another shape it becomes a hole. */
export function hole(d) {
  const contours = [];
  svgpath(d)
    .abs()
    .unshort()
    .unarc()
    .iterate(([command, ...numbers], _index, x, y) => {
      if (command === 'M') contours.push([]);
      if (command === 'M' || command === 'Z') return;
      const to = command === 'H' ? [numbers[0], y] : command === 'V' ? [x, numbers[0]] : numbers;
      contours.at(-1).push([x, y, ...to]);
    });
  const points = (numbers) =>
    numbers.reduceRight((all, _, i) => (i % 2 ? all : [...all, numbers[i], numbers[i + 1]]), []);
  const letter = { 4: 'L', 6: 'Q', 8: 'C' };
  return contours
    .filter((segments) => segments.length)
    .map((segments) => {
      const back = segments
        .toReversed()
        .map((segment) => `${letter[segment.length]}${points(segment).slice(2).join(' ')}`);
      return `M${segments.at(-1).slice(-2).join(' ')}${back.join('')}Z`;
    })
    .join('');
}

function textFont() {
  const bytes = readFileSync(require.resolve('@expo-google-fonts/questrial/400Regular/Questrial_400Regular.ttf'));
  return opentype.parse(bytes.buffer.slice(bytes.byteOffset, bytes.byteOffset + bytes.byteLength));
}

/** The printable characters of ASCII in the text font, in its own measures. */
export function englishLetters() {
  const font = textFont();
  const em = font.unitsPerEm;
  const letters = Array.from({ length: 95 }, (_, place) => {
    const code = 32 + place;
    const letter = String.fromCharCode(code);
    const outline = font.getPath(letter, 0, 0, em).toPathData(2);
    // Pictures count downwards, letters upwards.
    return { code, width: font.getAdvanceWidth(letter, em), d: svgpath(outline).scale(1, -1).round(0).toString() };
  });
  return { em, ascent: font.ascender, descent: font.descender, letters };
}

/** The outline of a word in the text font, and its width. */
export function lettering(word, x, baseline, size) {
  const font = textFont();
  const options = { letterSpacing: 0.02 };
  return {
    d: font.getPath(word, x, baseline, size, options).toPathData(3),
    width: font.getAdvanceWidth(word, size, options),
  };
}

/** One picture of the open icon set. */
export function pictogram(name) {
  const svg = readFileSync(require.resolve(`@mdi/svg/svg/${name}.svg`), 'utf8');
  return / d="([^"]+)"/.exec(svg)[1];
}
