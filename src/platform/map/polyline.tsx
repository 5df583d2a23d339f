import { memo } from 'react';

import { Line } from './shapes';
import type { PolylineProps } from './types';

/** Points in one piece of a line, and pieces that are drawn together. */
const PIECE = 250;
const STRETCH = 20 * PIECE;

interface Part {
  from: number;
  to: number;
}

/** The parts that make up a line from one of its points to another, each beginning where the one before ends. */
function partsOf({ from, to }: Part, length: number): Part[] {
  const parts = [];
  for (let start = from; start < to - 1; start += length)
    parts.push({ from: start, to: Math.min(to, start + length + 1) });
  return parts;
}

/**
 * A line is drawn in pieces: one that grows point by point then hands over its last piece only. They stand in stretches,
 * as looking through hundreds of unchanged ones at every point takes longer than drawing the one that changed.
 */
export function Polyline({ coordinates, shown = coordinates.length, ...look }: PolylineProps) {
  return partsOf({ from: 0, to: Math.min(shown, coordinates.length) }, STRETCH).map((part) => (
    <Stretch key={part.from} coordinates={coordinates} {...part} {...look} />
  ));
}

const Stretch = memo(function Stretch({ from, to, ...line }: PolylineProps & Part) {
  return partsOf({ from, to }, PIECE).map((part) => <Piece key={part.from} {...part} {...line} />);
});

const Piece = memo(function Piece({ coordinates, from, to, ...look }: PolylineProps & Part) {
  return <Line coordinates={coordinates.slice(from, to)} {...look} />;
});
