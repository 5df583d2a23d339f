import type { Map as VectorMap, MapMouseEvent } from 'maplibre-gl';

import type { Coordinate } from '../types';
import type { Shapes } from './overlay';
import type { Stage } from './stage';

const LONG = 500;
const STILL = 6;

interface PressEvents {
  onPress: (coordinate: Coordinate) => void;
  onLongPress: (coordinate: Coordinate) => void;
  /** A press that something on the map took, or nothing: an open callout closes. */
  onAnyPress: (target: EventTarget | null) => void;
}

/**
 * Gives each press to what lies uppermost: a marker, a pressable area, the map. The library's own click event leaves
 * out drags, which the browser's does not. A pointer held still is a long press, and no press.
 */
export function listenForPresses(map: VectorMap, stage: Stage, shapes: Shapes, events: PressEvents) {
  const canvas = map.getCanvasContainer();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let down: { x: number; y: number } | undefined;
  let wasLong = false;

  const end = () => clearTimeout(timer);

  canvas.addEventListener('pointerdown', (event) => {
    end();
    wasLong = false;
    if (!event.isPrimary || event.button !== 0 || stage.spotOf(event.target)) return;
    down = { x: event.clientX, y: event.clientY };
    const box = canvas.getBoundingClientRect();
    timer = setTimeout(() => {
      wasLong = true;
      const { lat, lng } = map.unproject([event.clientX - box.left, event.clientY - box.top]);
      events.onLongPress({ latitude: lat, longitude: lng });
    }, LONG);
  });
  canvas.addEventListener('pointermove', (event) => {
    if (down && Math.hypot(event.clientX - down.x, event.clientY - down.y) > STILL) end();
  });
  for (const name of ['pointerup', 'pointercancel', 'pointerleave'] as const) canvas.addEventListener(name, end);
  map.on('movestart', end);

  map.on('click', ({ originalEvent, point, lngLat }: MapMouseEvent) => {
    if (wasLong) return;
    const { target } = originalEvent;
    events.onAnyPress(target);
    const spot = stage.spotOf(target);
    if (spot) {
      if (!(target instanceof Element && target.closest('.map-callout'))) spot.press?.();
      return;
    }
    const shape = shapes.pressableAt(point);
    if (shape) shape.press?.();
    else events.onPress({ latitude: lngLat.lat, longitude: lngLat.lng });
  });
  return end;
}
