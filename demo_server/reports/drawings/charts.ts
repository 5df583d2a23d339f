/*
 * Report rows and timed values become lists of plain shapes here, ready for a page or a PDF. Two
 * of the charts share an upright scale: a helper rounds the axis, draws its rules and hands back
 * the function that turns a value into a height, which the bars or the curve then use. The ranking
 * has no axis and grows with its rows instead. Heights are fixed when a chart is made, while
 * shapes are worked out once the width is given.
 */
import { shownCell, shownMoment, titleWithUnit } from '../cells';
import type { Column } from '../columns';
import type { Row, Say } from '../types';
import { BLUE, box, label, line, QUIET, RULE, type Draw, type Point, type Shape } from './shapes';

const HEIGHT = 150;
const [LEFT, RIGHT, TOP, BOTTOM] = [34, 6, 18, HEIGHT - 14];
const STEPS = 4;
const WIDEST_BAR = 44;
const LABEL_WIDTH = 56;
const MOST_RANKED = 25;
const RANK = 13;

/** The next whole number that reads well on an axis. */
function roundStep(least: number): number {
  // For a least of 32.5 the power is 10 and the first factor to reach it is 4, so the step is 40.
  // Below 10, fractions such as 1.5 are passed over; 6 finds no factor and becomes 10. A least of
  // 0 gives 1, so an empty chart still has an axis.
  const power = 10 ** Math.floor(Math.log10(Math.max(1, least)));
  return power * ([1, 1.5, 2, 2.5, 3, 4, 5].find((one) => one * power >= least && Number.isInteger(one * power)) ?? 10);
}

const most = (values: number[]) => values.reduce((a, b) => Math.max(a, b), 0);

function grid(title: string, highest: number, width: number) {
  const step = roundStep(highest / STEPS);
  // Zero lies on BOTTOM and the highest rule on TOP. With a highest value of 130 the step is 40
  // and the axis ends at 160, so 80 lands halfway, at 77.
  const y = (value: number) => BOTTOM - (value / (step * STEPS)) * (BOTTOM - TOP);
  const shapes = Array.from({ length: STEPS + 1 }, (_, index) => index * step).flatMap((value) => [
    box(LEFT, y(value), width - LEFT - RIGHT, 0.5, RULE),
    label([LEFT - 4, y(value) + 2.5], String(value), { color: QUIET, anchor: 'end' }),
  ]);
  return { y, shapes: [...shapes, label([LEFT, 10], title, { color: QUIET, bold: true })] };
}

/** A bar for each row, as high as its value in one column and named by another. */
export const bars = (rows: Row[], name: Column, value: Column, say: Say, color = BLUE): Draw => ({
  height: HEIGHT,
  shapes(width) {
    const values = rows.map((row) => Number(row[value]));
    const { y, shapes } = grid(titleWithUnit(value, say), most(values), width);
    const slot = (width - LEFT - RIGHT) / rows.length;
    const thick = Math.min(slot * 0.7, WIDEST_BAR);
    const drawn = rows.flatMap((row, index) => {
      const [middle, top] = [LEFT + slot * (index + 0.5), y(values[index] ?? 0)];
      const below = label([middle, HEIGHT - 3], shownCell(name, row[name], say), { color: QUIET, anchor: 'middle' });
      // Names are thinned so that they do not overlap: with slots of 20 points only every third
      // bar is named. A name too near the right edge is dropped, as half of it would stick out.
      const named = index % Math.ceil(LABEL_WIDTH / slot) === 0 && middle < width - LABEL_WIDTH / 2;
      return [box(middle - thick / 2, top, thick, BOTTOM - top, color), ...(named ? [below] : [])];
    });
    return [...shapes, ...drawn];
  },
});

/** A value over time: points are a moment and the value then, oldest first. */
export const curve = (value: Column, say: Say, color: string, pointsOf: () => Point[]): Draw => ({
  height: HEIGHT,
  shapes(width) {
    const points = pointsOf();
    const { y, shapes } = grid(titleWithUnit(value, say), most(points.map((point) => point[1])), width);
    const [from, to] = [points[0]?.[0] ?? 0, points.at(-1)?.[0] ?? 0];
    // A single moment makes the span 0; dividing by 1 instead puts it at the left edge rather than
    // at NaN.
    const x = (at: number) => LEFT + ((at - from) / (to - from || 1)) * (width - LEFT - RIGHT);
    const moments = ([undefined, 'middle', 'end'] as const).map((anchor, index) => {
      const at = from + ((to - from) * index) / 2;
      return label([x(at), HEIGHT - 3], shownMoment(at), { color: QUIET, anchor });
    });
    return [
      ...shapes,
      ...moments,
      line(
        points.map(([at, height]) => [x(at), y(height)]),
        color,
        0.8,
      ),
    ];
  },
});

const scoreColor = (score: number) => (score >= 85 ? '#16a34a' : score >= 70 ? '#f59e0b' : '#dc2626');

/** Scores as lying bars. Of a long ranking it shows the head and the tail. */
export function ranking(all: Row[], name: Column, say: Say): Draw {
  const half = Math.floor(MOST_RANKED / 2);
  // Rows keep the order they came in. Of 40 rows the first 12 and last 12 remain, and the
  // undefined between them becomes the line with dots, 25 lines in all.
  const rows = all.length > MOST_RANKED ? [...all.slice(0, half), undefined, ...all.slice(-half)] : all;
  const left = 130;
  return {
    height: rows.length * RANK + 4,
    shapes: (width) =>
      rows.flatMap((row, index): Shape[] => {
        const [y, full] = [4 + index * RANK, width - left - 36];
        if (!row) return [label([left, y + 5], '…', { size: 11 })];
        const score = Number(row.score);
        return [
          label([left - 6, y + 7], shownCell(name, row[name], say), { anchor: 'end' }),
          box(left, y, full, 9, RULE),
          box(left, y, (full * score) / 100, 9, scoreColor(score)),
          label([width - 3, y + 7], shownCell('score', score, say), { anchor: 'end', bold: true }),
        ];
      }),
  };
}
