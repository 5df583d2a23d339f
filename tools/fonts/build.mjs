/**
 * Makes the application's fonts: the pictograms ("icomoon"), the logo ("logomoon") and the text face. The same sources
 * give the same bytes. `pictograms.json` says which picture stands at which name: `byName` where the name says it,
 * `byUse` where the screens use a glyph for something else than its name says.
 */
import { copyFileSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import svg2ttf from 'svg2ttf';
import svgpath from 'svgpath';
import { tsImport } from 'tsx/esm/api';

import { drawings } from './drawings.mjs';
import { englishLetters, GRID, pictogram } from './outlines.mjs';

const require = createRequire(import.meta.url);
const here = path.dirname(fileURLToPath(import.meta.url));
const target = path.resolve(here, '../../src/assets/fonts');

const EM = 960;
/** The square reaches this far under the baseline: a glyph in a line of text then stands level with its letters. */
const DESCENT = 144;

/** A layer is "name", or "name scale x y turn": a picture made smaller, moved and turned about its centre. */
function layer(text) {
  const [name, scale = 1, x = 0, y = 0, turn = 0] = text.split(' ');
  const own = name.startsWith('own:') ? drawings[name.slice(4)] : undefined;
  const d = own?.d ?? pictogram(name);
  const moved = svgpath(d)
    .rotate(Number(turn), GRID / 2, GRID / 2)
    .scale(Number(scale))
    .translate(Number(x), Number(y));
  return { d: moved.toString(), width: own?.width ?? GRID };
}

function glyph(codePoint, picture) {
  const layers = [picture].flat().map(layer);
  const d = svgpath(layers.map((one) => one.d).join(''))
    .abs()
    .unshort()
    .unarc()
    .scale(EM / GRID, -EM / GRID)
    .translate(0, EM - DESCENT)
    .round(0)
    .toString();
  const width = Math.round((Math.max(...layers.map((one) => one.width)) * EM) / GRID);
  const code = codePoint.toString(16);
  return `<glyph glyph-name="u${code}" unicode="&#x${code};" horiz-adv-x="${width}" d="${d}"/>`;
}

function writeFont(family, pictures) {
  const glyphs = [...pictures].sort(([a], [b]) => a - b).map(([codePoint, picture]) => glyph(codePoint, picture));
  // The glyph of unknown characters fills the whole square, which fixes the height of the font's lines on every phone.
  const box = `M0 ${-DESCENT}H${EM}V${EM - DESCENT}H0ZM60 ${60 - DESCENT}V${EM - DESCENT - 60}H${EM - 60}V${60 - DESCENT}Z`;
  writeFile(family, { em: EM, ascent: EM - DESCENT, descent: -DESCENT, missing: box }, glyphs);
}

function writeFile(family, { em, ascent, descent, missing }, glyphs) {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="${family}" horiz-adv-x="${em}">
<font-face font-family="${family}" units-per-em="${em}" ascent="${ascent}" descent="${descent}"/>
<missing-glyph horiz-adv-x="${em}" d="${missing}"/>
${glyphs.join('\n')}
</font></defs></svg>`;
  const { buffer } = svg2ttf(svg, { ts: 0, version: '1.0', description: 'Made by tools/fonts', url: '' });
  writeFileSync(path.join(target, `${family}.ttf`), buffer);
  console.log(`${family}: ${glyphs.length} glyphs, ${Math.round(buffer.length / 1024)} KB`);
}

/** Every start loads the text face for a line of English: it holds the letters that such a line can have. */
function writeTextFont() {
  const { em, ascent, descent, letters } = englishLetters();
  const glyphs = letters.map(({ code, d, width }) => `<glyph unicode="&#${code};" horiz-adv-x="${width}" d="${d}"/>`);
  writeFile('century_gothic', { em, ascent, descent, missing: '' }, glyphs);
}

const { glyphMap } = await tsImport('../../src/core/theme/glyph_map.ts', import.meta.url);
const { byName, byUse } = JSON.parse(readFileSync(path.join(here, 'pictograms.json'), 'utf8'));
const icons = new Map();
for (const [name, picture] of Object.entries({ ...byName, ...byUse })) {
  const codePoint = glyphMap[name] ?? Number(name);
  if (!codePoint || icons.has(codePoint)) throw new Error(`pictograms.json: "${name}" is unknown or drawn twice.`);
  icons.set(codePoint, picture);
}
const without = Object.keys(glyphMap).filter((name) => !icons.has(glyphMap[name]));
if (without.length) throw new Error(`pictograms.json has no picture for ${without.join(', ')}.`);

mkdirSync(target, { recursive: true });
writeFont('icomoon', icons);
writeFont('logomoon', [
  [59648, 'own:shadow'],
  [59649, 'own:face'],
  [59654, 'own:globe'],
]);
writeTextFont();
copyFileSync(require.resolve('@mdi/svg/LICENSE'), path.join(target, 'icomoon.LICENSE.txt'));
copyFileSync(
  require.resolve('@expo-google-fonts/questrial/LICENSE_FONT'),
  path.join(target, 'century_gothic.LICENSE.txt'),
);
