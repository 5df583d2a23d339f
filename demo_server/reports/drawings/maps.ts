/*
 * A city map is drawn as shapes, scaled either to a given number of kilometres or to the places it
 * must show. The view is worked out first, from all paths and marks together, and its projection
 * then places every layer, so that they line up. Marks are merged only after projection, because
 * whether they hide each other depends on the scale.
 */
import { mapColors } from '../../map/map_colors';
import type { Spot } from '../../types';
import { city, distanceKm } from '../../world/city';
import { BLUE, box, dot, label, line, RED, WHITE, type Draw, type Point, type Shape } from './shapes';

const HEIGHT = 320;
const EDGE = 24;
const LEAST_KM = 2;
const STREET_WIDTHS = { street: 0.9, avenue: 1.8, highway: 2.6 };

const STYLES = new Map<string, keyof typeof mapColors>([
  ['DARK', 'dark'],
  ['DARKBLUE', 'dark'],
  ['DARKYELLOW', 'dark'],
  ['SATELLITE', 'satellite'],
  ['HYBRID', 'satellite'],
  ['TERRAIN', 'terrain'],
  ['OSM', 'bright'],
  ['BING', 'positron'],
  ['OVI', 'positron'],
]);

interface Content {
  paths?: Spot[][];
  /** Numbered from 1, as the rows below are. */
  marks: Spot[];
  /** Kilometres from top to bottom; without them the map fits what it shows. */
  km?: number;
}

/** The city with ways and numbered places on it. */
export const mapOf = (mapType: string, content: () => Content): Draw => ({
  height: HEIGHT,
  shapes(width) {
    const { paths = [], marks, km } = content();
    const colors = mapColors[STYLES.get(mapType) ?? 'liberty'];
    const { project, perKm } = view([...paths.flat(), ...marks], width, km);
    const districts = perKm > 20 ? city.places.filter(({ kind }) => kind === 'district') : [];
    // The order is that of painting, from the ground up: ways lie over streets and names, and the
    // numbered marks come last so that nothing covers them.
    return [
      box(0, 0, width, HEIGHT, colors.ground),
      ...city.areas.map(({ kind, outline }): Shape => ({
        kind: 'area',
        points: outline.map(project),
        color: colors[kind],
      })),
      ...city.streets.map((street) => line(street.line.map(project), colors[street.kind], STREET_WIDTHS[street.kind])),
      ...districts.map(({ name, at }) => label(project(at), name, { color: colors.name, anchor: 'middle' })),
      ...paths.map((path) => line(path.map(project), BLUE, 1.8)),
      ...numbered(marks.map(project)),
    ];
  },
});

function view(spots: Spot[], width: number, km?: number) {
  // The range starts inverted, so the first spot replaces both ends.
  const range = (axis: 0 | 1) =>
    spots.reduce<Point>(([low, high], spot) => [Math.min(low, spot[axis]), Math.max(high, spot[axis])], [180, -180]);
  const [[south, north], [west, east]] = [range(0), range(1)];
  const [lat, lng] = [(south + north) / 2, (west + east) / 2];
  // Kilometres in one degree, measured at the middle of the map, since a degree of longitude
  // shrinks away from the equator.
  const [perLat, perLng] = [distanceKm([lat, lng], [lat + 1, lng]), distanceKm([lat, lng], [lat, lng + 1])];
  // Taking at least LEAST_KM keeps a single spot from dividing by zero: 320 points less both
  // edges, over 2 km, give at most 136 points for each kilometre.
  const fitting = (points: number, across: number) => (points - 2 * EDGE) / Math.max(LEAST_KM, across);
  // The smaller scale wins, so that both directions fit.
  const perKm = km
    ? HEIGHT / km
    : Math.min(fitting(HEIGHT, (north - south) * perLat), fitting(width, (east - west) * perLng));
  // Latitude is subtracted because it grows northwards while points count downwards.
  const project = (spot: Spot): Point => [
    width / 2 + (spot[1] - lng) * perLng * perKm,
    HEIGHT / 2 - (spot[0] - lat) * perLat * perKm,
  ];
  return { project, perKm };
}

/** Marks that would hide each other become one, with the first number and a plus. */
function numbered(points: Point[]): Shape[] {
  const marks: { at: Point; number: number; more?: boolean }[] = [];
  points.forEach((at, index) => {
    // Distance is taken to the first mark of a group, not to those it swallowed. Points at 100,
    // 105 and 112 on one line give "1+" at 100 and "3" at 112.
    const near = marks.find((mark) => Math.hypot(mark.at[0] - at[0], mark.at[1] - at[1]) < 11);
    if (near) near.more = true;
    else marks.push({ at, number: index + 1 });
  });
  return marks.flatMap(({ at, number, more }) => [
    dot(at, 8, WHITE),
    dot(at, 7, RED),
    label([at[0], at[1] + 2.2], `${number}${more ? '+' : ''}`, { size: 6, color: WHITE, anchor: 'middle', bold: true }),
  ]);
}
