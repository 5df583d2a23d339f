import type { StyleSpecification } from 'maplibre-gl';

import { config } from '@/config';

import type { MapType } from '../types';
import { withShapes } from './overlay';

/** Shown until the real style has come, and while the style server cannot be reached. */
export function emptyStyle(dark: boolean): StyleSpecification {
  return withShapes({
    version: 8,
    sources: {},
    layers: [{ id: 'ground', type: 'background', paint: { 'background-color': dark ? '#1b2330' : '#eef0ee' } }],
  });
}

/** The style to draw with; fails when the style server does not answer. */
export async function loadStyle(type: MapType, dark: boolean): Promise<StyleSpecification> {
  const plan = dark ? 'dark' : 'liberty';
  if (type === 'standard') return withShapes(await fetched(plan));
  if (config.satelliteTiles && type !== 'terrain') {
    return withShapes(photographed(config.satelliteTiles, type === 'hybrid' ? await fetched('dark') : undefined));
  }
  return withShapes(await fetched(type).catch(() => fetched(plan)));
}

const known = new Map<string, Promise<StyleSpecification>>();

function fetched(name: string): Promise<StyleSpecification> {
  const address = `${config.mapStyleServer}/styles/${name}`;
  const held = known.get(address);
  if (held) return held;
  const style = fetch(address).then(async (reply) => {
    if (!reply.ok) throw new Error(`The map style ${name} answered ${reply.status}`);
    return absolute((await reply.json()) as StyleSpecification, address);
  });
  known.set(address, style);
  style.catch(() => known.delete(address));
  return style;
}

/** Data that a style names without a server lies on the style's own; the library would look beside the page. */
function absolute(style: StyleSpecification, address: string): StyleSpecification {
  for (const source of Object.values(style.sources)) {
    if (source.type === 'geojson' && typeof source.data === 'string') source.data = new URL(source.data, address).href;
  }
  return style;
}

/** Pictures from above, with the names of a plan over them when one is given. */
function photographed(tiles: string, names?: StyleSpecification): StyleSpecification {
  return {
    version: 8,
    ...(names?.glyphs ? { glyphs: names.glyphs } : {}),
    ...(names?.sprite ? { sprite: names.sprite } : {}),
    sources: { ...names?.sources, photographs: { type: 'raster', tiles: [tiles], tileSize: 256, maxzoom: 19 } },
    layers: [
      { id: 'photographs', type: 'raster', source: 'photographs' },
      ...(names?.layers.filter((layer) => layer.type === 'symbol') ?? []),
    ],
  };
}

/** A style's traffic layers say so in their metadata, and start hidden. */
export function trafficLayers(style: StyleSpecification): string[] {
  return style.layers
    .filter(({ metadata }) => (metadata as { group?: unknown } | undefined)?.group === 'traffic')
    .map(({ id }) => id);
}
