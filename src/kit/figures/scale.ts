export interface Point {
  x: number;
  y: number;
}

type Span = readonly [from: number, to: number];

/** Carries a span of values onto one of places. Where the values have no span, all stand in the middle. */
export const linear =
  ([low, high]: Span, [from, to]: Span) =>
  (value: number) =>
    from + (high === low ? 0.5 : (value - low) / (high - low)) * (to - from);

/** A tenth of a point can't be seen, and long numbers make long paths. */
export const rounded = (place: number) => Math.round(place * 10) / 10;

/** Empty for fewer than two points. */
export const linePath = (points: readonly Point[]) =>
  points.length > 1 ? `M${points.map(({ x, y }) => `${rounded(x)} ${rounded(y)}`).join('L')}` : '';

const STEPS = 4;

/** Round values for the lines of a grid, rising. They hold 0 and every value, or end at `max` where one is given. */
export function gridValues(values: readonly number[], max?: number): number[] {
  const known = values.filter(Number.isFinite);
  const low = known.reduce((least, value) => Math.min(least, value), 0);
  const high = max ?? known.reduce((most, value) => Math.max(most, value), 0);
  if (high <= low) return [low, low + 1];
  const rough = (high - low) / STEPS;
  const power = 10 ** Math.floor(Math.log10(rough));
  const step = power * ([1, 2, 2.5, 5].find((factor) => factor * power >= rough) ?? 10);
  const first = Math.floor(low / step);
  const grid = Array.from({ length: Math.ceil(high / step) - first + 1 }, (_, at) =>
    Number(((first + at) * step).toPrecision(12)),
  );
  return max === undefined ? grid : [...grid.filter((value) => value < max), max];
}

/**
 * The positions worth drawing, at most `most` of them besides the first and the last: the lowest and the highest of each
 * stretch, so that no peak is lost. What is no number is left out.
 */
export function thinned(values: readonly number[], most: number): number[] {
  const known = [...values.keys()].filter((at) => Number.isFinite(values[at]));
  if (known.length <= most) return known;
  const stretch = Math.ceil(known.length / Math.max(1, Math.floor(most / 2)));
  const kept = new Set([known[0]!, known.at(-1)!]);
  for (let from = 0; from < known.length; from += stretch) {
    const part = known.slice(from, from + stretch);
    kept.add(part.reduce((least, at) => (values[at]! < values[least]! ? at : least)));
    kept.add(part.reduce((peak, at) => (values[at]! > values[peak]! ? at : peak)));
  }
  return [...kept].sort((one, other) => one - other);
}

/** The positions whose labels are shown where about `room` of them fit: evenly apart, and always the last. */
export function labelled(count: number, room: number): number[] {
  if (count < 1) return [];
  const step = Math.ceil(count / Math.max(1, room));
  const last = count - 1;
  const even = Array.from({ length: Math.ceil(last / step) }, (_, at) => at * step);
  return [...even.filter((at) => last - at >= 0.75 * step), last];
}

/** Where each part of a ring begins and how far it reaches, as shares of the round. What is not above 0 takes none. */
export function shares(values: readonly number[]) {
  const sizes = values.map((value) => (value > 0 ? value : 0));
  const total = sizes.reduce((sum, size) => sum + size, 0) || 1;
  let before = 0;
  return sizes.map((size) => {
    const from = before / total;
    before += size;
    return { from, share: size / total };
  });
}
