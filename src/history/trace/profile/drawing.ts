/*
 * Turns a window of playback points into SVG paths, grid values and time labels. drawProfile first
 * picks the sample, then fits the scales to it, and builds each line and band from both. From
 * there on a position is an index in the sample, not in the points, and the returned x expects one
 * too. alarmPositions needs that same sample, so it comes after drawProfile. Nothing is kept
 * between calls.
 */
import { readDate } from '@/core/time/days';
import type { PlaybackPoint, TripAlarm } from '@/fleet/api/history';
import { linear, linePath, rounded } from '@/kit/figures/scale';

import type { ProfileWindow } from './window';

export const LEFT = 30;
export const TOP = 10;
const RIGHT = 8;
const BOTTOM = 20;

/** Below this a vehicle stands. */
const STANDING = 2;
/**
 * The share of the limit from which a speed counts as near it: 60 where 80 is allowed.
 */
const NEAR_LIMIT = 0.75;
/**
 * Takes the place of a limit where neither the point nor the sample has one, so that ordinary
 * speeds count as within.
 */
const NO_LIMIT = 999;
/** Milliseconds between an alarm and the point that it is marked at. */
const SAME_TIME = 60_000;

/**
 * The order matters: bandsOf returns the areas in the order of these keys, and they are drawn that
 * way.
 */
const BANDS = {
  standing: 'rgba(59,130,246,0.12)',
  over: 'rgba(239,68,68,0.18)',
  near: 'rgba(253,142,0,0.15)',
  within: 'rgba(34,197,94,0.12)',
};

export interface ProfileSize {
  width: number;
  height: number;
}

/**
 * A drawing 340 wide leaves 302 for the plot.
 */
export const plotWidthOf = ({ width }: ProfileSize) => width - LEFT - RIGHT;
export const plotHeightOf = ({ height }: ProfileSize) => height - TOP - BOTTOM;

export type ProfileDrawing = ReturnType<typeof drawProfile>;

/** The window's lines and areas, each as one path: a phone draws a few long ones faster than hundreds of short ones. */
export function drawProfile(
  points: readonly PlaybackPoint[],
  { start, step, samples }: ProfileWindow,
  size: ProfileSize,
) {
  // Every step-th point from the start; places past the end of the list are dropped. 1000 points
  // at step 3 give 334 samples, the last one being point 999.
  const sample = Array.from({ length: samples }, (_, position) => points[start + position * step]).filter(
    (point) => point !== undefined,
  );
  const last = sample.length - 1;
  const height = plotHeightOf(size);
  // The scale reaches at least 20, so slow driving does not fill the chart and a standing vehicle
  // still has a scale. It also keeps the three grid values apart.
  const highest = sample.reduce((top, { spe }) => Math.max(top, spe), 20);
  const limits = sample.map(({ lim }) => lim).filter((limit) => limit > 0);
  // The middle one in order of time, not of size, and 0 when no sample has a limit. As it comes
  // from the window, it can change with zooming and moving.
  const typical = limits[Math.floor(limits.length / 2)] ?? 0;

  const x = linear([0, last], [LEFT, LEFT + plotWidthOf(size)]);
  // The range is reversed because y grows downwards in SVG.
  const up = linear([0, highest], [TOP + height, TOP]);
  const y = (speed: number) => up(Math.min(speed, highest));
  const limitOf = ({ lim }: PlaybackPoint) => (lim > 0 ? lim : typical);
  const line = (drawn: readonly { position: number; speed: number }[]) =>
    linePath(drawn.map(({ position, speed }) => ({ x: x(position), y: y(speed) })));

  return {
    sample,
    x,
    y,
    bands: bandsOf(sample, x, height, (point) => limitOf(point) || NO_LIMIT),
    grid: [0, Math.round(highest / 2), Math.round(highest)].map((value) => ({ value, y: y(value) })),
    limit: line(
      sample
        .map((point, position) => ({ position, speed: limitOf(point) }))
        .filter(({ speed }) => speed > 0 && speed <= highest),
    ),
    speed: line(sample.map(({ spe }, position) => ({ position, speed: spe }))),
    over: runsOf(sample, (point) => limitOf(point) > 0 && point.spe >= limitOf(point))
      .map(({ from, to }) => line(sample.slice(from, to).map(({ spe }, at) => ({ position: from + at, speed: spe }))))
      .join(''),
    times: sample.flatMap(({ dt }, position) => {
      // The "08:05" of "2026-03-10 08:05:00". Labels stand a fifth of the sample apart, rounded
      // down: 334 samples give every 66th, which makes six.
      const text = dt.slice(11, 16);
      return text && position % Math.max(1, Math.floor(sample.length / 5)) === 0 ? [{ text, x: x(position) }] : [];
    }),
  };
}

/** The sample positions at which alarms stand. */
export function alarmPositions(sample: readonly PlaybackPoint[], alarms: readonly TripAlarm[]): number[] {
  if (!alarms.length) return [];
  const times = sample.map(({ dt }) => timeOf(dt));
  return alarms.flatMap(({ dat }) => {
    const time = timeOf(dat);
    let nearest = -1;
    let least = Infinity;
    times.forEach((other, position) => {
      const distance = Math.abs(other - time);
      // The earlier of two equally near points stays. An unreadable time makes the distance NaN,
      // which is never smaller, so the alarm finds no point and is left out.
      if (distance < least) [nearest, least] = [position, distance];
    });
    return least <= SAME_TIME ? [nearest] : [];
  });
}

/**
 * Joins neighbours of the same band into one rectangle that reaches to where the next band begins,
 * which leaves no gaps. The last point starts no area and only ends the one before. Speeds 0, 0,
 * 50, 50 without limits give "standing" from 0 to 2 and "within" from 2 to 3.
 */
function bandsOf(
  sample: readonly PlaybackPoint[],
  x: (position: number) => number,
  height: number,
  limitOf: (point: PlaybackPoint) => number,
) {
  const bandOf = (point: PlaybackPoint): keyof typeof BANDS => {
    // Comes before the limit, so a standing vehicle is never near or over one.
    if (point.spe < STANDING) return 'standing';
    const limit = limitOf(point);
    if (point.spe >= limit) return 'over';
    return point.spe >= NEAR_LIMIT * limit ? 'near' : 'within';
  };
  const paths = { standing: '', over: '', near: '', within: '' };
  for (let from = 0; from < sample.length - 1;) {
    const band = bandOf(sample[from]!);
    let to = from + 1;
    while (to < sample.length - 1 && bandOf(sample[to]!) === band) to++;
    // A moment above the limit must not be too thin to be seen.
    const right = rounded(Math.max(x(to), x(from) + 1));
    paths[band] += `M${rounded(x(from))} ${TOP}H${right}V${TOP + height}H${rounded(x(from))}Z`;
    from = to;
  }
  return Object.entries(BANDS).flatMap(([band, fill]) => {
    const path = paths[band as keyof typeof BANDS];
    return path ? [{ fill, path }] : [];
  });
}

/** Stretches of neighbours for which a rule holds. */
function runsOf<Item>(items: readonly Item[], holds: (item: Item) => boolean) {
  const runs: { from: number; to: number }[] = [];
  items.forEach((item, position) => {
    if (!holds(item)) return;
    const run = runs.at(-1);
    // `to` is exclusive, so a run that ends at this position has the item before as its last.
    // Positions 1, 2 and 4 give 1 to 3 and 4 to 5.
    if (run?.to === position) run.to++;
    else runs.push({ from: position, to: position + 1 });
  });
  return runs;
}

/** The server's moments are local time; what is none gives NaN, which is near to nothing. */
const timeOf = (moment: string) => readDate(moment)?.getTime() ?? NaN;
