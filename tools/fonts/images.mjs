/**
 * Makes the application's icons and the picture behind the splash and sign-in screens. Run it after a change of the
 * logo; the browser that paints them is the one of the other tools.
 */
import { mkdirSync } from 'node:fs';
import path from 'node:path';
import { chromium as browsers } from 'playwright-core';

import { chromium, root } from '../lib.mjs';
import { drawings } from './drawings.mjs';
import { GRID, pictogram } from './outlines.mjs';

const target = path.join(root, 'src/assets/images');
/**
 * Each key becomes part of the file names below, and each `sign` is path data on the grid of GRID
 * units that sign() scales from.
 */
const flavors = {
  fleet: { sign: drawings.mark.d, from: '#2f7bff', to: '#0b2f86' },
  guard: { sign: pictogram('shield-star'), from: '#2a9df0', to: '#083a66' },
};

const svg = (width, height, content) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`;

/**
 * The id "g" is what the rectangles below fill themselves with, so this must stand in the same
 * picture as they do.
 */
const ground = ({ from, to }) =>
  `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop offset="0" stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>`;

/** The sign in the middle of a square picture, that part of it wide. */
function sign(side, part, d, color = '#fff') {
  // With side 512 and part 0.7, the scale is 358.4 / 24, about 14.93, and the edge is 76.8 on both
  // sides.
  const scale = (side * part) / GRID;
  const edge = (side * (1 - part)) / 2;
  return `<path fill="${color}" transform="translate(${edge} ${edge}) scale(${scale})" d="${d}"/>`;
}

/** The same numbers every time, so that the picture repeats. */
function* numbers(seed) {
  // The seed must not be 0, which would repeat for ever. The product stays below 2^53, so the
  // remainder is exact. The loop has no end: callers draw one value at a time.
  for (let state = seed; ;) {
    state = (state * 48271) % 2147483647;
    yield state / 2147483647;
  }
}

/** A town's streets at night, seen from above, with a few journeys on them. */
function night(width, height) {
  // All draws share this one sequence, so an added, dropped or reordered draw changes everything
  // that is drawn after it.
  const random = numbers(7);
  const between = (low, high) => low + (high - low) * random.next().value;
  // Leaves out the two outermost streets at either end: of 20 streets it picks from places 2 to
  // 17.
  const pick = (list) => list[Math.floor(between(2, list.length - 2))];
  const streets = (low, high) => {
    const found = [];
    for (let at = low; at < high; at += between(70, 190)) found.push(Math.round(at));
    return found;
  };
  // The streets are turned by 28 degrees, so they must run past the edges or the corners would
  // stay bare. For a height of 1920 this is 672 to the sides, where a corner needs about 387.
  const reach = height * 0.35;
  const columns = streets(-reach, width + reach);
  const lines = streets(-reach / 2, height + reach / 2);
  const wide = (index) =>
    index % 4 === 1 ? 'stroke-width="9" stroke-opacity=".13"' : 'stroke-width="3" stroke-opacity=".13"';
  const grid =
    columns.map((x, i) => `<path d="M${x} ${-reach}V${height + reach}" ${wide(i)}/>`).join('') +
    lines.map((y, i) => `<path d="M${-reach} ${y}H${width + reach}" ${wide(i)}/>`).join('');
  const journey = (color) => {
    const [start, turn, end] = [pick(columns), pick(columns), pick(columns)];
    const [first, second] = [pick(lines), pick(lines)];
    // Bends only where a picked column meets a picked line, so the journey stays on the streets.
    const way = `M${start} ${first}H${turn}V${second}H${end}`;
    return `<g stroke="${color}" stroke-linejoin="round" stroke-linecap="round"><path d="${way}" stroke-width="22" stroke-opacity=".08"/><path d="${way}" stroke-width="5" stroke-opacity=".6"/></g>
<g fill="${color}"><circle cx="${start}" cy="${first}" r="9"/><circle cx="${end}" cy="${second}" r="34" fill-opacity=".18"/><circle cx="${end}" cy="${second}" r="13"/></g>`;
  };
  const journeys = ['#63b3ff', '#ffb35c', '#63b3ff', '#7fe0c3', '#63b3ff', '#ffb35c', '#63b3ff'].map(journey).join('');
  // Painted from back to front: sky, turned streets with their journeys, a calm patch over the
  // middle, and a foot that darkens from 70% of the height down.
  return svg(
    width,
    height,
    `<defs><linearGradient id="sky" x1="0" y1="0" x2=".35" y2="1"><stop offset="0" stop-color="#0c2350"/><stop offset=".45" stop-color="#123f88"/><stop offset="1" stop-color="#081530"/></linearGradient>
<radialGradient id="calm" cx=".5" cy=".45" r=".4"><stop offset="0" stop-color="#103a7d"/><stop offset=".45" stop-color="#103a7d" stop-opacity=".85"/><stop offset="1" stop-color="#103a7d" stop-opacity="0"/></radialGradient>
<linearGradient id="foot" x1="0" y1="0" x2="0" y2="1"><stop offset=".7" stop-color="#071229" stop-opacity="0"/><stop offset=".88" stop-color="#071229" stop-opacity=".88"/></linearGradient></defs>
<rect width="100%" height="100%" fill="url(#sky)"/>
<g transform="rotate(-28 ${width / 2} ${height / 2})" fill="none" stroke="#8cc4ff">${grid}<g stroke="none">${journeys}</g></g>
<rect width="100%" height="100%" fill="url(#calm)"/><rect width="100%" height="100%" fill="url(#foot)"/>`,
  );
}

const browser = await browsers.launch({ executablePath: await chromium(), args: ['--no-sandbox'] });
/**
 * One page serves every picture, so each paint must be awaited before the next begins.
 */
const page = await browser.newPage();

async function paint(file, width, height, picture) {
  await page.setViewportSize({ width, height });
  // Without these styles the body's margin would shift the picture within the viewport, which is
  // exactly its size.
  await page.setContent(`<style>body{margin:0}svg{display:block}</style>${picture}`);
  // JPEG has no transparency. For PNG the page's white background is left out, which keeps the
  // bare signs and the favicon's corners transparent.
  const jpeg = file.endsWith('.jpg') ? { type: 'jpeg', quality: 72 } : { omitBackground: true };
  await page.screenshot({ path: path.join(target, file), ...jpeg });
}

mkdirSync(target, { recursive: true });
for (const [name, flavor] of Object.entries(flavors)) {
  const full = `<rect width="100%" height="100%" fill="url(#g)"/>`;
  await paint(`icon_${name}.png`, 512, 512, svg(512, 512, ground(flavor) + full + sign(512, 0.7, flavor.sign)));
  // Launchers cut an adaptive icon to a shape of their own: only the inner two thirds are safe.
  await paint(`icon_${name}_front.png`, 432, 432, svg(432, 432, sign(432, 0.5, flavor.sign)));
  await paint(`icon_${name}_back.png`, 432, 432, svg(432, 432, ground(flavor) + full));
  // Android takes only the transparency of a notification icon, hence a sign without ground.
  await paint(`icon_${name}_notification.png`, 96, 96, svg(96, 96, sign(96, 0.92, flavor.sign)));
  const rounded = `<rect width="48" height="48" rx="11" fill="url(#g)"/>`;
  await paint(`favicon_${name}.png`, 48, 48, svg(48, 48, ground(flavor) + rounded + sign(48, 0.82, flavor.sign)));
}
await paint('splash-bg.jpg', 1080, 1920, night(1080, 1920));
// An open browser would keep the script from ending.
await browser.close();
