import type { Coordinate } from '../types';
import type { Spot } from './spot';
import type { Stage } from './stage';

/** Lets the user carry a marker about; the map under it holds still meanwhile. */
export function dragSpot(stage: Stage, spot: Spot, onEnd: (coordinate: Coordinate) => void): () => void {
  const { element } = spot;
  if (!element) return () => undefined;
  let grip: { x: number; y: number; moved: boolean } | undefined;

  const keep = (event: Event) => event.stopPropagation();
  const start = (event: PointerEvent) => {
    if (!event.isPrimary) return;
    const from = stage.map.project([spot.at.longitude, spot.at.latitude]);
    grip = { x: event.clientX - from.x, y: event.clientY - from.y, moved: false };
    element.setPointerCapture(event.pointerId);
  };
  const move = (event: PointerEvent) => {
    if (!grip) return;
    grip.moved = true;
    const { lat, lng } = stage.map.unproject([event.clientX - grip.x, event.clientY - grip.y]);
    spot.stand({ latitude: lat, longitude: lng });
  };
  const end = () => {
    if (grip?.moved) onEnd(spot.at);
    grip = undefined;
  };

  const kept = ['mousedown', 'touchstart'] as const;
  for (const name of kept) element.addEventListener(name, keep);
  element.addEventListener('pointerdown', start);
  element.addEventListener('pointermove', move);
  element.addEventListener('pointerup', end);
  element.addEventListener('pointercancel', end);
  element.style.touchAction = 'none';
  return () => {
    for (const name of kept) element.removeEventListener(name, keep);
    element.removeEventListener('pointerdown', start);
    element.removeEventListener('pointermove', move);
    element.removeEventListener('pointerup', end);
    element.removeEventListener('pointercancel', end);
    element.style.touchAction = '';
  };
}
