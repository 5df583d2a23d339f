import type { GeoJSONSource, Map as VectorMap, VectorTileSource } from 'maplibre-gl';

/** A source tells where its data comes from, unless the page itself has drawn it. */
interface Failure {
  error: Error;
  sourceId?: string;
  source?: { data?: unknown; url?: string };
  /** Only this piece of the source failed. */
  tile?: object;
}

/**
 * Asks again for a style's data that did not come, `pause` milliseconds later; gives the function that ends it. The
 * library asks once, and a map opened without a network would stay without streets.
 */
export function fetchMissingData(map: Pick<VectorMap, 'on' | 'getSource'>, pause: number): () => void {
  const waiting = new Map<string, ReturnType<typeof setTimeout>>();
  map.on('error', ({ error, sourceId, source: { data, url } = {}, tile }: Failure) => {
    if (!sourceId || tile || !(url || typeof data === 'string')) {
      // eslint-disable-next-line no-console -- as the library itself does where nobody listens
      console.error(error);
      return;
    }
    const fetch = () => {
      if (url) map.getSource<VectorTileSource>(sourceId)?.setUrl(url);
      else map.getSource<GeoJSONSource>(sourceId)?.setData(data as string);
    };
    clearTimeout(waiting.get(sourceId));
    waiting.set(sourceId, setTimeout(fetch, pause));
  });
  return () => waiting.forEach((timer) => clearTimeout(timer));
}
