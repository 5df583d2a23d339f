/*
 * Makes the land around the city as one GeoJSON collection: fields, forests, hills, sea, river,
 * towns and roads. Shapes are worked out in kilometres east and north of the city's centre, and
 * fromPlane turns them into longitude and latitude as they are finished. The curve in shore()
 * parts land from sea, and fields, forests and the city's road exits are all tested against it.
 * The small feature builders and positionOf serve the city's map as well.
 */
import type { Spot } from '../types';
import { city, distanceKm } from '../world/city';
import { between, chance } from '../world/random';

/** The made-up land around the city, so that the map does not end at the last street: sea, river, towns, roads, hills. */

export type Position = [lng: number, lat: number];
type Plane = readonly [east: number, north: number];

const KM_PER_LAT = 110.574;
/**
 * A degree of longitude shrinks with the cosine of the latitude. The centre's value is used for
 * the whole land, so east-west distances are a little off far to the north or south.
 */
const KM_PER_LNG = 111.32 * Math.cos((city.centre[0] * Math.PI) / 180);

/** Five decimals are a metre, and half the size of the file. */
const rounded = (value: number) => Math.round(value * 1e5) / 1e5;
/**
 * Swaps the order as well: a Spot has the latitude first, GeoJSON the longitude.
 */
export const positionOf = ([lat, lng]: Spot): Position => [rounded(lng), rounded(lat)];
const fromPlane = ([east, north]: Plane): Position => [
  rounded(city.centre[1] + east / KM_PER_LNG),
  rounded(city.centre[0] + north / KM_PER_LAT),
];
const toPlane = ([lat, lng]: Spot): Plane => [(lng - city.centre[1]) * KM_PER_LNG, (lat - city.centre[0]) * KM_PER_LAT];

/**
 * What is in "more" comes after the kind, so a "kind" in there would replace it.
 */
export function area(kind: string, rings: Position[][], more: Record<string, string | number> = {}): GeoJSON.Feature {
  return { type: 'Feature', geometry: { type: 'Polygon', coordinates: rings }, properties: { kind, ...more } };
}

export function line(kind: string, coordinates: Position[], more: Record<string, string | number> = {}) {
  const geometry: GeoJSON.LineString = { type: 'LineString', coordinates };
  return { type: 'Feature', geometry, properties: { kind, ...more } } satisfies GeoJSON.Feature;
}

export function point(kind: string, coordinates: Position, name: string, more: Record<string, string | number> = {}) {
  const geometry: GeoJSON.Point = { type: 'Point', coordinates };
  return { type: 'Feature', geometry, properties: { kind, name, ...more } } satisfies GeoJSON.Feature;
}

/**
 * How far north the coast lies at a given east; whatever is south of it is sea. Straight below the
 * centre that is -6.8 km. The wide bays grow with "far" and reach full size 25 km out, so near the
 * city the coast stays almost straight. The slant stops growing at 30 km to either side.
 */
const shore = (east: number) => {
  const far = Math.min(1, Math.abs(east) / 25);
  return (
    0.12 * Math.max(-30, Math.min(30, east)) -
    6.8 +
    0.25 * Math.sin(east * 1.3) +
    far * (1.3 * Math.sin(east * 0.35 + 1) + 3.4 * Math.sin(east * 0.11) + 7 * Math.sin(east * 0.031 + 2))
  );
};

function coast(offset: number): Plane[] {
  const points: Plane[] = [];
  // Fine steps near the city, where the map is looked at closely, and coarse ones beyond 40 km.
  for (let east = -260; east <= 260; east += Math.abs(east) < 40 ? 0.4 : 1.5) points.push([east, shore(east) + offset]);
  return points;
}

/** A closed outline around a point, more or less round. */
function blob([east, north]: Plane, radius: number, key: number, corners = 28): Position[] {
  const ring = Array.from({ length: corners }, (_, corner): Position => {
    const angle = (corner / corners) * 2 * Math.PI;
    // The waves add up to 0.42 at most, so the outline stays between 0.58 and 1.42 times the
    // radius and never crosses itself. Each has a whole number of turns, or the ends wouldn't
    // meet.
    const reach =
      radius *
      (1 + 0.22 * Math.sin(angle * 2 + key) + 0.13 * Math.sin(angle * 3 + key * 2) + 0.07 * Math.sin(angle * 7));
    return fromPlane([east + reach * Math.cos(angle), north + reach * Math.sin(angle) * 0.8]);
  });
  return [...ring, ...ring.slice(0, 1)];
}

/** The city's river goes on into the hills, narrower and narrower. */
function upperRiver(): Position[] {
  const outline = city.areas.find(({ kind }) => kind === 'water')?.outline ?? [];
  const bank = Math.floor((outline.length - 1) / 2);
  // The far end of the city's river, where the outline turns from one bank to the other, and a
  // spot four back on the same bank to tell the direction. With nine spots these are 3, 4 and 0;
  // an outline with fewer gives no upper river.
  const [left, right, below] = [outline[bank - 1], outline[bank], outline[bank - 4]];
  if (!left || !right || !below) return [];
  const [a, b, c] = [toPlane(left), toPlane(right), toPlane(below)];
  let [east, north] = [(a[0] + b[0]) / 2, (a[1] + b[1]) / 2];
  const start = Math.atan2(a[1] - c[1], a[0] - c[0]);
  // Both banks begin on the very corners of the city's river, so that the two pieces join without
  // a gap.
  const banks: [Position[], Position[]] = [[fromPlane(a)], [fromPlane(b)]];
  const width = Math.hypot(a[0] - b[0], a[1] - b[1]) / 2;
  for (let km = 0.5; km < 150; km += 0.5) {
    // The bends come in over the first 8 km, so the river leaves the city without a kink.
    const swing = Math.min(1, km / 8);
    const angle = start + swing * (0.55 * Math.sin(km * 0.33) + 0.35 * Math.sin(km * 0.12 + 1) - 0.25);
    east += 0.5 * Math.cos(angle);
    north += 0.5 * Math.sin(angle);
    // Half the width, down to 50 metres: a river with a half of 0.3 km has 0.15 left at km 45 and
    // reaches the lower limit at km 75.
    const half = Math.max(0.05, width * (1 - km / 90));
    // The first bank lies to the left of the flow's reckoning and the second to the right. The
    // city's outline must list its banks in that order, or the two would cross at the joint.
    banks[0].push(fromPlane([east - half * Math.sin(angle), north + half * Math.cos(angle)]));
    banks[1].push(fromPlane([east + half * Math.sin(angle), north - half * Math.cos(angle)]));
  }
  const ring = [...banks[0], ...banks[1].reverse()];
  return [...ring, ...ring.slice(0, 1)];
}

/**
 * Kilometres from the city's centre; the size is the town's radius. The place in the list is the
 * key to a town's outline and streets, so a town put in between reshapes all that follow it.
 */
const TOWNS: [name: string, east: number, north: number, size: number][] = [
  ['Kombara', -13, 7, 1.5],
  ['Sainte-Aube', 12, 12, 1.6],
  ['Tolomé', 15, 2.2, 1.2],
  ['Ndikoa', -4, 17, 1.3],
  ['Ossélé', -21, -3, 1.4],
  ['Mbalanga', 25, 8, 2],
  ['Les Trois-Rivières', 9, 25, 1.7],
  ['Yambassa', -19, 22, 1.8],
  ['Port-Aurore', 34, -1, 2.1],
  ['Koumélo', 27, 24, 1.4],
  ['Édiki', -34, 9, 1.6],
  ['Manjassa', -8, 39, 2],
  ['Grand-Sable', -42, -9, 1.5],
  ['Bélabo-le-Haut', 41, 37, 1.6],
  ['Fontaine-Rouge', 18, 48, 1.5],
  ['Sokolé', -39, 36, 1.9],
  ['Nanga-Mil', 62, 18, 2.2],
  ['Tibassi', -70, 24, 2.2],
  ['Haute-Ville', 2, 78, 2.6],
  ['Zombélé', 74, 62, 2],
  ['Kandara', -58, 70, 2.2],
];

/** A few streets inside a town's outline. */
function townStreets([east, north]: Plane, size: number, key: number): GeoJSON.Feature[] {
  const turn = between(0, 1.5, key, 5);
  const lines: GeoJSON.Feature[] = [];
  for (let across = -size * 0.72; across <= size * 0.72; across += 0.3) {
    // Half the chord of a circle of 0.8 times the size, cut by up to a quarter so that the streets
    // end unevenly. For size 2, the outermost line at 1.44 km reaches at most 0.7 km to each side.
    const reach =
      Math.sqrt(Math.max(0, (size * 0.8) ** 2 - across ** 2)) * between(0.75, 1, key, Math.round(across * 10));
    for (const side of [0, Math.PI / 2]) {
      const at = (along: number): Position => {
        const bent = across + 0.06 * Math.sin(along * 3 + key);
        const angle = turn + side;
        return fromPlane([
          east + along * Math.cos(angle) - bent * Math.sin(angle),
          north + (along * Math.sin(angle) + bent * Math.cos(angle)) * 0.85,
        ]);
      };
      // Lines are 0.3 km apart, so at most one in each direction lies within 0.15 of the mark. For
      // size 1.5 the mark is -0.18, which is the fourth line.
      const kind = Math.abs(across + size * 0.12) < 0.15 ? 'avenue' : 'street';
      lines.push(
        line(
          kind,
          [-1, -0.5, 0, 0.5, 1].map((part) => at(part * reach)),
        ),
      );
    }
  }
  return lines;
}

/** Every town is joined to the nearest place that already is: the city's own exits first. */
function roads(): GeoJSON.Feature[] {
  // Only highway ends on the outskirts count as exits, and only those well clear of the shore, so
  // that no road sets out into the sea.
  const ends = city.streets
    .filter(({ kind }) => kind === 'highway')
    .flatMap(({ line: spots }) => [spots[0], spots.at(-1)])
    .filter((spot) => spot !== undefined && distanceKm(spot, city.centre) > 4.2)
    .map((spot) => toPlane(spot as Spot))
    .filter(([east, north]) => north > shore(east) + 2.5);
  const joined: { at: Plane; main: boolean }[] = ends.map((at) => ({ at, main: true }));
  const made: GeoJSON.Feature[] = [];
  // Nearest to the centre first, so the network grows outwards and far towns can join nearer ones.
  const sorted = TOWNS.map(([, east, north, size]) => ({ at: [east, north] as Plane, size })).sort(
    (a, b) => Math.hypot(...a.at) - Math.hypot(...b.at),
  );
  sorted.forEach(({ at, size }, index) => {
    const near = [...joined].sort((a, b) => apart(a.at, at) - apart(b.at, at));
    // Every second town gets another road, to the next nearest place, so that the network has
    // loops and not only branches. That second road is always a regional one.
    for (const [rank, target] of near.slice(0, index % 2 ? 2 : 1).entries()) {
      made.push(line(rank || size < 1.5 ? 'regional' : 'national', bentRoad(target.at, at, index + rank)));
    }
    // Added only after its own roads are made; otherwise the town would be its own nearest place.
    joined.push({ at, main: false });
  });
  return made;
}

const apart = (a: Plane, b: Plane) => Math.hypot(a[0] - b[0], a[1] - b[1]);

function bentRoad(from: Plane, to: Plane, key: number): Position[] {
  const length = apart(from, to);
  const steps = Math.max(4, Math.round(length / 0.8));
  // Seven percent of the length, so 0.7 km for a road of 10 km, and no more than 1.4 from 20 km
  // on.
  const sway = Math.min(1.4, length * 0.07);
  return Array.from({ length: steps + 1 }, (_, step) => {
    const part = step / steps;
    // Zero at both ends, so the road bends on its way but meets its two places exactly.
    const hold = Math.sin(part * Math.PI);
    const off = sway * hold * (Math.sin(part * 5 + key) + 0.5 * Math.sin(part * 13 + key * 2));
    const [east, north] = [from[0] + (to[0] - from[0]) * part, from[1] + (to[1] - from[1]) * part];
    // Moved sideways, at right angles to the straight line. The division needs two different
    // places; a road of no length would give no valid numbers.
    return fromPlane([east - (off * (to[1] - from[1])) / length, north + (off * (to[0] - from[0])) / length]);
  });
}

const HILLS: [name: string, east: number, north: number, radius: number, metres: number][] = [
  ['Mont Ébène', -27, 14, 6.5, 940],
  ['Les Aiguilles', 18, 33, 7.5, 1180],
  ['Mont Safou', -14, 30, 5.5, 760],
  ['Crête du Levant', 44, 20, 8, 1320],
  ['Mont Noir', -50, 50, 13, 2070],
  ['Pic de la Brume', 28, 66, 12, 1890],
  ['Colline aux Singes', 14, 5.5, 2.2, 310],
];

export function country(): GeoJSON.FeatureCollection {
  const features: GeoJSON.Feature[] = [];
  for (let row = -18; row < 40; row++) {
    for (let column = -32; column < 32; column++) {
      // The shift depends on the corner's own column and row, so the cells that share a corner
      // agree on it and the fields fit together.
      const corner = (c: number, r: number): Plane => [
        (c + between(-0.3, 0.3, c, r, 1)) * 2.4,
        (r + between(-0.3, 0.3, c, r, 2)) * 2.4,
      ];
      const ring = [corner(column, row), corner(column + 1, row), corner(column + 1, row + 1), corner(column, row + 1)];
      // Only cells wholly in the sea are left out; one that straddles the coast is kept whole and
      // reaches into the water.
      if (ring.every(([east, north]) => north < shore(east))) continue;
      const closed = [...ring, ...ring.slice(0, 1)].map(fromPlane);
      if (chance(column, row, 3) < 0.72) {
        features.push(area('field', [closed], { tone: Math.floor(chance(column, row, 4) * 4) }));
      }
    }
  }
  for (let index = 0; index < 70; index++) {
    const [east, north] = [between(-80, 80, index, 7), between(-6, 95, index, 8)];
    const radius = between(1, 4.5, index, 9);
    // Kept clear of the city and of the shore by its own radius, so fewer than 70 forests come
    // out.
    if (Math.hypot(east, north) < 8 + radius || north < shore(east) + radius) continue;
    features.push(area('forest', [blob([east, north], radius, index)]));
  }
  HILLS.forEach(([name, east, north, radius, metres], index) => {
    // One ring for every 90 metres of height: 940 metres make 10.
    const rings = Math.round(metres / 90);
    for (let ring = 0; ring < rings; ring++) {
      // The lowest ring has the full radius and the next ones shrink towards the top. Ring 5 of 10
      // on a radius of 6.5 km reaches about 3.7 km, and the drift has moved it half a kilometre to
      // the north-west.
      const reach = radius * (1 - ring / rings) ** 0.8;
      const drift = (ring / rings) * radius * 0.15;
      features.push(area('hill', [blob([east - drift, north + drift], reach, index + ring * 0.06, 48)]));
    }
    features.push(point('peak', fromPlane([east, north]), `${name}\n${metres} m`));
  });
  const sea = coast(0);
  // The coast runs from west to east, then the outline goes round far to the south and back to its
  // first point.
  const deep = [...sea, [260, -300] as Plane, [-260, -300] as Plane, ...sea.slice(0, 1)];
  // A strip from 160 metres inland to 300 metres out. The second line is reversed, or the outline
  // would cross itself.
  const sand = [...coast(0.16), ...coast(-0.3).reverse()];
  features.push(area('sand', [[...sand, ...sand.slice(0, 1)].map(fromPlane)]));
  features.push(area('water', [deep.map(fromPlane)]), area('water', [upperRiver()]));
  features.push(point('sea', fromPlane([-3, -24]), 'Golfe du Levant'));
  TOWNS.forEach(([name, east, north, size], index) => {
    features.push(area('town', [blob([east, north], size, index)]), ...townStreets([east, north], size, index));
    features.push(point('town', fromPlane([east, north]), name, { size }));
  });
  features.push(...roads());
  return { type: 'FeatureCollection', features };
}
