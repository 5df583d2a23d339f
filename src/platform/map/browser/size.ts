import type { Map as VectorMap } from 'maplibre-gl';

/**
 * Keeps a map as big as its place in the page; gives the function that ends it. The library would take a map behind
 * another screen, which has no size, for one of 400 by 300 points, and report the region that such a map shows.
 * `onFirst` is called when a map that was made behind another screen comes to the front.
 */
export function keepSize(map: VectorMap, onFirst: () => void): () => void {
  const host = map.getContainer();
  let size = sizeOf(host);
  const sizes = new ResizeObserver(() => {
    const now = sizeOf(host);
    if (!now) return;
    if (now === size) return void map.triggerRepaint();
    map.resize();
    if (!size) onFirst();
    map.redraw();
    size = now;
  });
  sizes.observe(host);
  return () => sizes.disconnect();
}

const sizeOf = ({ clientWidth, clientHeight }: HTMLElement) =>
  clientWidth && clientHeight ? `${clientWidth} ${clientHeight}` : '';
