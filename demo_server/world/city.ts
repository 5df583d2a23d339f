/*
 * Builds the whole city once, when the module loads, and exports it in two forms: streets, areas
 * and places to draw, and crossings joined by roads to drive on. Everything is laid out in grid
 * coordinates first, then passed through `bend` and `spot` to become latitude and longitude, so
 * streets, parks and river are bent alike and stay aligned. `build` must create all crossings
 * before it lays any line, because roads refer to crossings and streets by their index.
 */
import type { Area, City, Place, Spot, Street, StreetKind } from '../types';
import { avenueNames, districtNames, landmarkNames, streetNames } from './city_names';
import { chance } from './random';

/**
 * A made-up port city: a bent grid of streets on both banks of a river. The same lines carry the vehicles and are
 * drawn on the browser's map.
 */
const COLUMNS = 31;
const ROWS = 31;
const BLOCK_KM = 0.34;
const CENTRE: Spot = [4.0511, 9.7185];
const KM_PER_LAT = 110.574;
/**
 * A degree of longitude shrinks with the cosine of the latitude, here to about 111.04 km. One
 * factor serves the whole city, which is only some 10 km wide.
 */
const KM_PER_LNG = 111.32 * Math.cos((CENTRE[0] * Math.PI) / 180);
const RIVER_HALF_WIDTH = 0.34;
/**
 * Row numbers: only lines that run along a row may cross the water.
 */
const BRIDGES = [5, 15, 25];
const HIGHWAYS = [0, 15, 30];
const PARKS = [
  { name: 'Parc des Flamboyants', column: 18, row: 8, width: 3, height: 2 },
  { name: 'Jardin botanique', column: 22, row: 19, width: 2, height: 3 },
  { name: 'Bois de la Colline', column: 12, row: 26, width: 3, height: 3 },
  { name: 'Parc du Stade', column: 26, row: 11, width: 2, height: 2 },
  { name: 'Square du Marché', column: 17, row: 16, width: 1, height: 1 },
  { name: 'Jardin de Belle-Rive', column: 2, row: 18, width: 2, height: 2 },
];

export interface Crossing {
  at: Spot;
  roads: Road[];
}

/** One direction of a street between two neighbouring crossings. */
export interface Road {
  /**
   * Index into `crossings`, which is row * COLUMNS + column.
   */
  to: number;
  /**
   * Index into the city's `streets`.
   */
  street: number;
  /** Where the street bends on the way. */
  middle: Spot;
  km: number;
  limit: number;
}

/** Grid coordinates to kilometres from the centre, bent so that no street is ruler-straight. */
function bend(column: number, row: number): [number, number] {
  // Column 15 and row 15 give zero, the middle of the grid. Fractions are welcome: half steps give
  // the bend in the middle of a block.
  const x = (column - (COLUMNS - 1) / 2) * BLOCK_KM;
  const y = (row - (ROWS - 1) / 2) * BLOCK_KM;
  const east = x + 0.34 * Math.sin(y * 0.55 + 1) + 0.07 * Math.sin(y * 1.9 + x * 0.7);
  const north = y + 0.38 * Math.sin(x * 0.5 + 0.4) + 0.06 * Math.sin(x * 2.1 + 2);
  const turn = 0.2;
  return [east * Math.cos(turn) - north * Math.sin(turn), east * Math.sin(turn) + north * Math.cos(turn)];
}

function spot([east, north]: readonly [number, number]): Spot {
  const round = (value: number) => Math.round(value * 1e6) / 1e6;
  return [round(CENTRE[0] + north / KM_PER_LAT), round(CENTRE[1] + east / KM_PER_LNG)];
}

export function distanceKm(a: Spot, b: Spot): number {
  return Math.hypot((a[0] - b[0]) * KM_PER_LAT, (a[1] - b[1]) * KM_PER_LNG);
}

/** Degrees clockwise from north. */
export function heading(a: Spot, b: Spot): number {
  // East goes first into atan2, so that 0 is north and angles grow clockwise. Due west comes out
  // as -90 and becomes 270 below.
  const angle = (Math.atan2((b[1] - a[1]) * KM_PER_LNG, (b[0] - a[0]) * KM_PER_LAT) * 180) / Math.PI;
  return Math.round((angle + 360) % 360);
}

const riverMiddle = (row: number) => 8.5 + 1.1 * Math.sin(row * 0.23);
/**
 * Half the river is one column wide here, and 0.35 is added as a bank. In row 0 the middle is 8.5,
 * so columns 8 and 9 are wet.
 */
const inRiver = (column: number, row: number) =>
  Math.abs(column - riverMiddle(row)) < RIVER_HALF_WIDTH / BLOCK_KM + 0.35;

/**
 * The edges do not count as inside, so streets can run along a park's border.
 */
function inPark(column: number, row: number) {
  return PARKS.some(
    (park) =>
      column > park.column && column < park.column + park.width && row > park.row && row < park.row + park.height,
  );
}

function kindOf(line: number): StreetKind {
  // Comes first because 0, 15 and 30 are multiples of five as well and would otherwise pass for
  // avenues.
  if (HIGHWAYS.includes(line)) return 'highway';
  return line % 5 === 0 || BRIDGES.includes(line) ? 'avenue' : 'street';
}

const LIMITS: Record<StreetKind, number> = { highway: 70, avenue: 50, street: 40 };

function build(): { city: City; crossings: Crossing[] } {
  const crossings: Crossing[] = [];
  for (let row = 0; row < ROWS; row++)
    for (let column = 0; column < COLUMNS; column++) crossings.push({ at: spot(bend(column, row)), roads: [] });
  const streets: Street[] = [];
  // Counters shared by all lines, so no list entry is handed out twice. Big roads that find
  // `avenueNames` used up go on with `streetNames`, and after those come "Rue 1.101", "Rue 1.102"
  // and so on.
  const names = { avenue: 0, street: 0, code: 101 };

  const name = (kind: StreetKind) => {
    const avenue = kind === 'street' ? undefined : avenueNames[names.avenue++];
    if (avenue) return avenue;
    const base = streetNames[names.street++];
    return base ? `Rue ${base}` : `Rue 1.${names.code++}`;
  };

  /** Walks one grid line and cuts it into streets where a block is missing or, for small ones, at every avenue. */
  const layLine = (line: number, length: number, along: 'row' | 'column') => {
    const kind = kindOf(line);
    let street: Street | undefined;
    for (let step = 0; step < length - 1; step++) {
      const [c1, r1, c2, r2] = along === 'row' ? [step, line, step + 1, line] : [line, step, line, step + 1];
      const wet = inRiver(c1, r1) || inRiver(c2, r2);
      // The middle of the block is tested too, since a street across a park one block wide would
      // have both its ends on the edge.
      const missing =
        (wet && !(along === 'row' && BRIDGES.includes(line))) ||
        inPark(c1, r1) ||
        inPark(c2, r2) ||
        inPark((c1 + c2) / 2, (r1 + r2) / 2) ||
        (kind === 'street' && chance(along === 'row' ? 1 : 2, line, step) < 0.1);
      if (missing) {
        // Ends the current street, so that the next block laid on this line starts another with
        // its own name.
        street = undefined;
        continue;
      }
      const from = r1 * COLUMNS + c1;
      const to = r2 * COLUMNS + c2;
      const middle = spot(bend((c1 + c2) / 2, (r1 + r2) / 2));
      const [a, b] = [crossings[from], crossings[to]];
      if (!a || !b) continue;
      // Small streets also start anew at steps 10 and 20, even without a gap.
      if (!street || (kind === 'street' && step % 10 === 0)) {
        street = { name: name(kind), kind, limit: LIMITS[kind], line: [a.at] };
        streets.push(street);
      }
      street.line.push(middle, b.at);
      const km = distanceKm(a.at, middle) + distanceKm(middle, b.at);
      // Both directions share the street laid last, which is the current one, and the same bend
      // and length.
      a.roads.push({ to, street: streets.length - 1, middle, km, limit: street.limit });
      b.roads.push({ to: from, street: streets.length - 1, middle, km, limit: street.limit });
    }
  };
  // The sort is stable: rows 0, 15 and 30 come first, then 5, 10, 20 and 25, then the small ones.
  for (const line of [...Array(ROWS).keys()].sort((a, b) => rank(a) - rank(b))) layLine(line, COLUMNS, 'row');
  for (const line of [...Array(COLUMNS).keys()].sort((a, b) => rank(a) - rank(b))) layLine(line, ROWS, 'column');

  const lats = crossings.map((crossing) => crossing.at[0]);
  const lngs = crossings.map((crossing) => crossing.at[1]);
  const bounds = {
    south: Math.min(...lats) - 0.01,
    north: Math.max(...lats) + 0.01,
    west: Math.min(...lngs) - 0.01,
    east: Math.max(...lngs) + 0.01,
  };
  const city = { name: 'Port-Levant', centre: CENTRE, bounds, streets, areas: areas(), places: places() };
  return { city, crossings };
}

/** Big roads first, so that they get the big names. */
function rank(line: number) {
  return { highway: 0, avenue: 1, street: 2 }[kindOf(line)];
}

function areas(): Area[] {
  const left: Spot[] = [];
  const right: Spot[] = [];
  const half = RIVER_HALF_WIDTH / BLOCK_KM;
  // Starts and ends six rows outside the grid, so that the river runs on past the outermost
  // streets.
  for (let row = -6; row <= ROWS + 5; row += 0.5) {
    left.push(spot(bend(riverMiddle(row) - half, row)));
    right.push(spot(bend(riverMiddle(row) + half, row)));
  }
  const parks = PARKS.map(({ name, column, row, width, height }): Area => {
    // Keeps the green about 40 m off the streets around it.
    const inset = 0.12;
    const [c1, r1, c2, r2] = [column + inset, row + inset, column + width - inset, row + height - inset];
    const corners = [
      [c1, r1],
      [(c1 + c2) / 2, r1],
      [c2, r1],
      [c2, r2],
      [(c1 + c2) / 2, r2],
      [c1, r2],
      [c1, r1],
    ] as const;
    return { name, kind: 'park', outline: corners.map(([c, r]) => spot(bend(c, r))) };
  });
  // Down one bank and back up the other; repeating the first point closes the ring.
  const river = [...left, ...right.reverse()];
  return [{ name: 'Le Wando', kind: 'water', outline: [...river, ...river.slice(0, 1)] }, ...parks];
}

function places(): Place[] {
  const scatter = (names: string[], kind: Place['kind'], key: number) =>
    names.map((name, index): Place => {
      const angle = index * 2.39996;
      // The square root spreads places evenly over the disc instead of crowding its centre. The
      // reach stays below 13, so they start within columns and rows 2 to 28.
      const reach = 13 * Math.sqrt((index + 0.6) / names.length);
      let column = Math.round(15 + reach * Math.cos(angle + key));
      const row = Math.round(15 + reach * Math.sin(angle + key));
      // Moves a place east, column by column, until it is out of the river and the parks.
      while (inRiver(column, row) || inPark(column, row)) column++;
      return { name, kind, at: spot(bend(column, row)) };
    });
  return [...scatter(districtNames, 'district', 0.3), ...scatter(landmarkNames, 'landmark', 1.7)];
}

const built = build();
export const city: City = built.city;
export const crossings: Crossing[] = built.crossings;
