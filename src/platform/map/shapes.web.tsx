/*
 * Turns lines, areas and circles into GeoJSON shapes for the browser's map. The components render
 * nothing themselves: useShape puts each shape into the engine's store under an id kept for the
 * component's life, and removes it at the end.
 */
import { useEffect, useState } from 'react';

import { useEngine } from './browser/engine';
import type { Shape } from './browser/overlay';
import type { CircleProps, Coordinate, PolygonProps, PolylineProps } from './types';

function useShape(shape: Shape) {
  const { shapes } = useEngine();
  const [id] = useState(() => shapes.newId());
  useEffect(() => shapes.put(id, shape), [id, shape, shapes]);
  // Kept apart from the put above, so that a changed shape replaces the old one under its id
  // without this removal in between.
  useEffect(() => () => shapes.remove(id), [id, shapes]);
  return null;
}

/**
 * GeoJSON wants the longitude first.
 */
const position = ({ latitude, longitude }: Coordinate) => [longitude, latitude];

export function Line({ coordinates, color, width, zIndex = 0 }: Omit<PolylineProps, 'shown'>) {
  return useShape({
    geometry: { type: 'LineString', coordinates: coordinates.map(position) },
    stroke: color,
    width,
    order: zIndex,
  });
}

export function Polygon({ coordinates, strokeColor, strokeWidth, fillColor, zIndex = 0, onPress }: PolygonProps) {
  // A ring must end where it begins, so the first point is repeated; without points the ring stays
  // empty.
  const first = coordinates[0];
  return useShape({
    geometry: { type: 'Polygon', coordinates: [first ? [...coordinates, first].map(position) : []] },
    stroke: strokeColor,
    width: strokeWidth,
    fill: fillColor,
    order: zIndex,
    press: onPress,
  });
}

const CORNERS = 64;
const METRES_PER_DEGREE = 111320;

export function Circle({ center, radius, strokeColor, strokeWidth, fillColor, zIndex = 0 }: CircleProps) {
  const high = radius / METRES_PER_DEGREE;
  // Degrees of longitude shrink towards the poles: at latitude 60 the cosine is 0.5, so wide is
  // twice high. The floor of 0.01 keeps the division from running away near a pole.
  const wide = high / Math.max(0.01, Math.cos((center.latitude * Math.PI) / 180));
  const ring = Array.from({ length: CORNERS + 1 }, (_, corner) => {
    // The remainder brings corner 64 back to angle 0, so the ring closes on exactly its first
    // point.
    const angle = ((corner % CORNERS) / CORNERS) * 2 * Math.PI;
    return [center.longitude + wide * Math.cos(angle), center.latitude + high * Math.sin(angle)];
  });
  return useShape({
    geometry: { type: 'Polygon', coordinates: [ring] },
    stroke: strokeColor,
    width: strokeWidth,
    fill: fillColor,
    order: zIndex,
  });
}
