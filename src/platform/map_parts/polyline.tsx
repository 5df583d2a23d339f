import { memo } from 'react';

import type { PolylineProps } from '../map.types';
import { Line } from './shapes';

/** Points in one piece of a line. */
const PIECE = 250;

/** The pieces that make up a line's first `shown` points, each beginning where the one before ends. */
export function piecesOf(shown: number): { from: number; to: number }[] {
  const pieces = [];
  for (let from = 0; from < shown - 1; from += PIECE) pieces.push({ from, to: Math.min(shown, from + PIECE + 1) });
  return pieces;
}

/** A line is drawn in pieces: one that grows point by point then hands over its last piece only. */
export function Polyline({ coordinates, shown = coordinates.length, ...look }: PolylineProps) {
  return piecesOf(Math.min(shown, coordinates.length)).map(({ from, to }) => (
    <Piece key={from} coordinates={coordinates} from={from} to={to} {...look} />
  ));
}

const Piece = memo(function Piece({ coordinates, from, to, ...look }: PolylineProps & { from: number; to: number }) {
  return <Line coordinates={coordinates.slice(from, to)} {...look} />;
});
