/*
 * Builds two GeoJSON collections of the city: streetMap with ground, blocks, parks, water, streets
 * and places, and houseMap with houses and trees. Both walk the cells that blocks() makes out of
 * the crossings, and place things in a cell by fractions from 0 to 1. What would stand in water or
 * a park is left out by way of isFree. Spots stay [lat, lng] throughout the reckoning; positionOf
 * turns them into GeoJSON's [lng, lat] at the end.
 */
import type { Spot } from '../types';
import { city, crossings } from '../world/city';
import { between, chance } from '../world/random';
import { area, line, point, positionOf, type Position } from './map_country';

/** The city as the browser's map draws it. Its streets are those that the vehicles drive on. */

const SIDE = Math.round(Math.sqrt(crossings.length));
const wet = city.areas.filter(({ kind }) => kind === 'water').map(({ outline }) => outline);
const green = city.areas.filter(({ kind }) => kind === 'park').map(({ outline }) => outline);

/**
 * Counts the edges that lie on the side of greater longitude at the spot's latitude; an odd number
 * means inside. In a square from (0, 0) to (2, 2), the spot (1, 1) has one such edge, (1, 3) none
 * and (1, -1) two, so only the first is inside. The first corner is paired with the last, so the
 * outline may be open or closed.
 */
const within = (outline: readonly Spot[], [lat, lng]: Spot) => {
  let inside = false;
  outline.forEach((corner, index) => {
    const before = outline.at(index - 1);
    // An edge with both ends on the same side of the latitude can't be crossed. This also skips
    // level edges, which would make the divisor below zero.
    if (!before || corner[0] > lat === before[0] > lat) return;
    const cut = ((before[1] - corner[1]) * (lat - corner[0])) / (before[0] - corner[0]) + corner[1];
    if (lng < cut) inside = !inside;
  });
  return inside;
};
const isFree = (spot: Spot) => ![...wet, ...green].some((outline) => within(outline, spot));

type Block = (across: number, up: number) => Spot;

/** Each cell of the street grid, as a way to find a spot in it: both numbers run from 0 to 1. */
function blocks(): { at: Block; key: number }[] {
  const found: { at: Block; key: number }[] = [];
  for (let row = 0; row < SIDE - 1; row++) {
    for (let column = 0; column < SIDE - 1; column++) {
      // Crossings are expected row by row in a square grid: 144 of them would give a SIDE of 12
      // and 121 cells.
      const corner = (c: number, r: number) => crossings[r * SIDE + c]?.at;
      const [a, b, c, d] = [
        corner(column, row),
        corner(column + 1, row),
        corner(column + 1, row + 1),
        corner(column, row + 1),
      ];
      if (!a || !b || !c || !d) continue;
      // Blends the four corners, so that a crooked cell is filled along its own edges. At 0.5 and
      // 0.5 it gives the mean of all four.
      const mix = (axis: 0 | 1, across: number, up: number) =>
        (a[axis] * (1 - across) + b[axis] * across) * (1 - up) + (d[axis] * (1 - across) + c[axis] * across) * up;
      found.push({ at: (across, up) => [mix(0, across, up), mix(1, across, up)], key: row * SIDE + column });
    }
  }
  return found;
}

const ring = (spots: Spot[]): Position[] => [...spots, ...spots.slice(0, 1)].map(positionOf);

const box = (at: Block, left: number, low: number, right: number, high: number): Spot[] => [
  at(left, low),
  at(right, low),
  at(right, high),
  at(left, high),
];

/** Where the city stands out from the land around it. */
function ground(): GeoJSON.Feature {
  const edge: Spot[] = [];
  const add = (column: number, row: number) => {
    const crossing = crossings[row * SIDE + column];
    if (crossing) edge.push(crossing.at);
  };
  // Four walks around the rim, each stopping one short of the corner where the next begins, so
  // that no crossing comes twice.
  for (let step = 0; step < SIDE - 1; step++) add(step, 0);
  for (let step = 0; step < SIDE - 1; step++) add(SIDE - 1, step);
  for (let step = SIDE - 1; step > 0; step--) add(step, SIDE - 1);
  for (let step = SIDE - 1; step > 0; step--) add(0, step);
  // Pushed out from the centre by 3.5 percent, so the ground reaches a little beyond the outermost
  // streets.
  const outward = edge.map(([lat, lng]): Spot => [
    city.centre[0] + (lat - city.centre[0]) * 1.035,
    city.centre[1] + (lng - city.centre[1]) * 1.035,
  ]);
  return area('ground', [ring(outward)]);
}

export function streetMap(): GeoJSON.FeatureCollection {
  const features: GeoJSON.Feature[] = [ground()];
  for (const { at, key } of blocks()) {
    // Only the middle of the block is tested, so a block may still reach into a park or the water
    // at its edge.
    if (isFree(at(0.5, 0.5))) {
      features.push(area('block', [ring(box(at, 0.03, 0.03, 0.97, 0.97))], { tone: Math.floor(chance(key, 1) * 5) }));
    }
  }
  for (const { name, kind, outline } of city.areas) {
    // Taken as a ring just as it is, so the outlines in city.areas must already end on their first
    // spot.
    features.push(area(kind, [outline.map(positionOf)]));
    const middle: Spot = [
      outline.reduce((sum, [lat]) => sum + lat, 0) / outline.length,
      outline.reduce((sum, [, lng]) => sum + lng, 0) / outline.length,
    ];
    if (kind === 'park') features.push(point('park', positionOf(middle), name));
    else features.push(line('river', middleLine(outline), { name }));
  }
  city.streets.forEach(({ name, kind, line: spots }, index) => {
    // The power favours quiet streets: a chance of 0.4 gives flow 0, 0.5 gives 1, and 3 takes
    // about 0.84.
    features.push(line(kind, spots.map(positionOf), { name, flow: Math.floor(chance(index, 77) ** 1.6 * 4) }));
  });
  for (const { name, kind, at } of city.places)
    features.push(point(kind, positionOf(at), name, { use: tradeOf(name) }));
  features.push(point('city', positionOf(city.centre), city.name));
  return { type: 'FeatureCollection', features };
}

/** Halfway between the banks, for the river's name. */
function middleLine(outline: readonly Spot[]): Position[] {
  // The outline goes along one bank, back along the other and ends where it began. With nine
  // spots, half is 4 and the spots 0 to 3 are paired with 7 to 4.
  const half = Math.floor((outline.length - 1) / 2);
  return outline.slice(0, half).flatMap(([lat, lng], index) => {
    const other = outline[outline.length - 2 - index];
    return other ? [positionOf([(lat + other[0]) / 2, (lng + other[1]) / 2])] : [];
  });
}

/**
 * The first match wins, so a "Pharmacie du Port" counts as health and not as transport. Capitals
 * matter, hence both spellings of the market.
 */
function tradeOf(name: string) {
  if (/Hôpital|Clinique|Pharmacie/.test(name)) return 'health';
  if (/Gare|Aéro|Station|Péage|Terminal|Port/.test(name)) return 'transport';
  if (/Marché|marché|commercial|Super|Hôtel/.test(name)) return 'shop';
  return /Univers|Lycée|Stade|Mairie/.test(name) ? 'public' : 'work';
}

/** Houses and trees, only looked at from near; many in one feature keep the file small. */
export function houseMap(): GeoJSON.FeatureCollection {
  const features: GeoJSON.Feature[] = [];
  const trees: Position[] = [];
  for (const { at, key } of blocks()) {
    const plots = 4 + Math.floor(chance(key, 2) * 2);
    const houses = new Map<number, Position[][][]>();
    for (let row = 0; row < plots; row++) {
      for (let column = 0; column < plots; column++) {
        // The number after the seed tells the draws for one plot apart. Using one twice would tie
        // two features of a house together.
        const seed = [key, row, column] as const;
        const edge = row === 0 || column === 0 || row === plots - 1 || column === plots - 1;
        const [left, low] = [0.06 + (column / plots) * 0.88, 0.06 + (row / plots) * 0.88];
        const size = 0.88 / plots;
        // Plots along the streets are nearly always built on, inner ones less often, which leaves
        // courtyards. A plot without a house gets a tree if its middle is free.
        if (chance(...seed, 1) > (edge ? 0.93 : 0.62)) {
          const middle = at(left + size / 2, low + size / 2);
          if (isFree(middle)) trees.push(positionOf(middle));
          continue;
        }
        const corners = house(at, left, low, size, seed);
        const tone = Math.floor(chance(...seed, 9) * 5);
        // One corner in water or a park is enough to drop the house. The rest are gathered by
        // tone, so that a cell adds one feature for each tone and not one for each house.
        if (corners.every(isFree)) houses.set(tone, [...(houses.get(tone) ?? []), [ring(corners)]]);
      }
    }
    for (const [tone, coordinates] of houses) {
      const geometry: GeoJSON.MultiPolygon = { type: 'MultiPolygon', coordinates };
      features.push({ type: 'Feature', geometry, properties: { kind: 'house', tone } });
    }
  }
  green.forEach((outline, index) => {
    const [lats, lngs] = [outline.map(([lat]) => lat), outline.map(([, lng]) => lng)];
    // 130 tries within the park's bounding box; those outside its outline are dropped, so a
    // slanting park gets fewer trees.
    for (let tree = 0; tree < 130; tree++) {
      const spot: Spot = [
        between(Math.min(...lats), Math.max(...lats), index, tree, 1),
        between(Math.min(...lngs), Math.max(...lngs), index, tree, 2),
      ];
      if (within(outline, spot)) trees.push(positionOf(spot));
    }
  });
  const geometry: GeoJSON.MultiPoint = { type: 'MultiPoint', coordinates: trees };
  return {
    type: 'FeatureCollection',
    features: [...features, { type: 'Feature', geometry, properties: { kind: 'tree' } }],
  };
}

/** A rectangle, or one with a corner taken out. */
function house(at: Block, left: number, low: number, size: number, seed: readonly [number, number, number]): Spot[] {
  // The near walls lie at 6 to 20 percent of the plot and the far ones at 72 to 94, so houses
  // never touch their neighbours.
  const [x1, y1] = [left + size * between(0.06, 0.2, ...seed, 2), low + size * between(0.06, 0.2, ...seed, 3)];
  const [x2, y2] = [left + size * between(0.72, 0.94, ...seed, 4), low + size * between(0.72, 0.94, ...seed, 5)];
  if (chance(...seed, 6) < 0.65) return box(at, x1, y1, x2, y2);
  const [xm, ym] = [x1 + (x2 - x1) * between(0.4, 0.65, ...seed, 7), y1 + (y2 - y1) * between(0.4, 0.65, ...seed, 8)];
  // The far corner is cut back to (xm, ym). The six spots go round in one direction, or the walls
  // would cross.
  return [at(x1, y1), at(x2, y1), at(x2, ym), at(xm, ym), at(xm, y2), at(x1, y2)];
}
