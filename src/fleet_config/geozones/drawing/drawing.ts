import type { TextKey } from '@/core/i18n';
import type { GeozoneShape } from '@/fleet/shared/geozone_shape';
import { metresBetween } from '@/fleet/shared/place';
import type { Coordinate } from '@/platform/map/types';

/** A zone's shape while it is drawn; each press on the map adds to it. */
export type Drawing =
  | { mode: 'polygon'; corners: readonly Coordinate[] }
  | { mode: 'circle'; circle?: { center: Coordinate; radius: number } };

const FIRST_RADIUS = 100;
const LEAST_RADIUS = 20;
const LEAST_CORNERS = 3;

export const nothing = (mode: Drawing['mode']): Drawing => (mode === 'polygon' ? { mode, corners: [] } : { mode });

export const isNothing = (drawing: Drawing) => (drawing.mode === 'polygon' ? !drawing.corners.length : !drawing.circle);

/** The first press of a circle is its centre, every further one a point on its edge. */
export function pressedAt(drawing: Drawing, place: Coordinate): Drawing {
  if (drawing.mode === 'polygon') return { ...drawing, corners: [...drawing.corners, place] };
  const { circle } = drawing;
  if (!circle) return { ...drawing, circle: { center: place, radius: FIRST_RADIUS } };
  const radius = Math.max(LEAST_RADIUS, Math.round(metresBetween(circle.center, place)));
  return { ...drawing, circle: { ...circle, radius } };
}

/** Takes back the corner placed last. */
export const withoutLast = (drawing: Drawing): Drawing =>
  drawing.mode === 'polygon' ? { ...drawing, corners: drawing.corners.slice(0, -1) } : drawing;

export function cornerMoved(drawing: Drawing, moved: number, place: Coordinate): Drawing {
  if (drawing.mode !== 'polygon') return drawing;
  return { ...drawing, corners: drawing.corners.map((corner, index) => (index === moved ? place : corner)) };
}

export const centreMoved = (drawing: Drawing, center: Coordinate): Drawing =>
  drawing.mode === 'circle' && drawing.circle ? { ...drawing, circle: { ...drawing.circle, center } } : drawing;

/** What can be saved; undefined while it is not a shape yet. */
export function shapeOf(drawing: Drawing): GeozoneShape | undefined {
  if (drawing.mode === 'circle') return drawing.circle;
  return drawing.corners.length < LEAST_CORNERS ? undefined : { coords: drawing.corners };
}

/** What to do next. */
export function hintFor(drawing: Drawing): TextKey {
  if (drawing.mode === 'circle') {
    return drawing.circle
      ? 'Tap to redefine radius. Drag center to move.'
      : 'Tap to set center, then tap again for radius.';
  }
  if (!drawing.corners.length) return 'Tap on the map to add vertices.';
  return shapeOf(drawing)
    ? 'Drag vertices to adjust. Long-press to undo last.'
    : 'Add at least 3 points. Long-press to undo last.';
}
