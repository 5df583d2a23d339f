import type { ExpressionSpecification, LayerSpecification, StyleSpecification } from 'maplibre-gl';

import type { DemoReply } from '../types';
import { houseMap, streetMap } from './map_city';
import { mapColors, type MapColors } from './map_colors';
import { country } from './map_country';
import { grows, is, nameLayers } from './map_names';

/**
 * The vector styles of the browser's map, drawn from the demonstration's own city, so that it needs no internet. There
 * are no letter shapes to fetch either: a style without them has the browser's own fonts drawn.
 */

const DATA = { country, city: streetMap, houses: houseMap };
const files = new Map<string, DemoReply>();

export function mapFiles(path: string): DemoReply | undefined {
  const held = files.get(path);
  if (held) return held;
  const name = /^\/styles\/(?:data\/)?(\w+)$/.exec(path)?.[1];
  const body = name && (path.startsWith('/styles/data/') ? data(name) : style(name));
  if (!body) return undefined;
  const reply: DemoReply = { status: 200, body, type: 'application/json' };
  files.set(path, reply);
  return reply;
}

function data(name: string) {
  return Object.hasOwn(DATA, name) ? JSON.stringify(DATA[name as keyof typeof DATA]()) : undefined;
}

function style(name: string): StyleSpecification | undefined {
  const names = name !== 'satellite';
  const palette = name === 'hybrid' ? 'satellite' : name;
  if (!Object.hasOwn(mapColors, palette)) return undefined;
  const colors = mapColors[palette as keyof typeof mapColors];
  const source = (file: string, tolerance: number) =>
    ({ type: 'geojson', data: `/styles/data/${file}`, tolerance, maxzoom: 16 }) as const;
  return {
    version: 8,
    name,
    sources: { country: source('country', 0.4), city: source('city', 0.3), houses: source('houses', 0.2) },
    layers: [
      ...landLayers(colors, colors === mapColors.satellite),
      ...roadLayers(colors),
      ...(names ? nameLayers(colors) : []),
    ],
  };
}

const toned = (colors: string[]): ExpressionSpecification => ['to-color', ['at', ['get', 'tone'], ['literal', colors]]];

function fill(id: string, from: 'country' | 'city' | 'houses', kind: string, color: string | string[], minzoom = 0) {
  const paint = { 'fill-color': typeof color === 'string' ? color : toned(color) };
  return { id, type: 'fill', source: from, minzoom, filter: is(kind), paint } satisfies LayerSpecification;
}

function landLayers(colors: MapColors, photograph: boolean): LayerSpecification[] {
  return [
    { id: 'land', type: 'background', paint: { 'background-color': colors.land } },
    fill('fields', 'country', 'field', colors.fields),
    fill('forests', 'country', 'forest', colors.forest),
    fill('hills', 'country', 'hill', colors.hill),
    fill('towns', 'country', 'town', colors.ground),
    fill('ground', 'city', 'ground', colors.ground),
    fill('sand', 'country', 'sand', colors.sand),
    fill('sea', 'country', 'water', colors.water),
    fill('blocks', 'city', 'block', colors.blocks, 12),
    fill('parks', 'city', 'park', colors.park),
    fill('river', 'city', 'water', colors.water),
    {
      id: 'houses',
      type: 'fill',
      source: 'houses',
      minzoom: photograph ? 12 : 13.5,
      filter: is('house'),
      paint: {
        'fill-color': toned(colors.houses),
        'fill-outline-color': colors.houseEdge,
        'fill-opacity': ['interpolate', ['linear'], ['zoom'], photograph ? 12 : 13.5, 0, photograph ? 13 : 14.5, 1],
      },
    },
    {
      id: 'trees',
      type: 'circle',
      source: 'houses',
      minzoom: 14,
      filter: is('tree'),
      paint: {
        'circle-color': colors.tree,
        'circle-opacity': 0.8,
        'circle-radius': grows([14, 1.2], [17, 7], [19, 20]),
      },
    },
  ];
}

const WIDTHS: Record<string, [number, number][]> = {
  street: [
    [11, 0.2],
    [13, 1.4],
    [15, 5],
    [17, 14],
    [19, 44],
  ],
  avenue: [
    [9, 0.4],
    [12, 1.8],
    [14, 5],
    [17, 20],
    [19, 60],
  ],
  highway: [
    [7, 0.8],
    [10, 2],
    [13, 5],
    [15, 9],
    [17, 26],
    [19, 76],
  ],
};

function road(id: string, kinds: string[], color: string, width: [number, number][], minzoom: number, more = 0) {
  return (['country', 'city'] as const).map((source): LayerSpecification => ({
    id: `${id} ${source}`,
    type: 'line',
    source,
    minzoom,
    filter: is(...kinds),
    layout: { 'line-cap': 'round', 'line-join': 'round' },
    paint: {
      'line-color': color,
      'line-width': grows(...width.map(([zoom, size]) => [zoom, size + more] as [number, number])),
    },
  }));
}

/** All edges lie under all surfaces, so that crossings stay open. */
function roadLayers(colors: MapColors): LayerSpecification[] {
  const { street = [], avenue = [], highway = [] } = WIDTHS;
  const main = ['highway', 'national'];
  const middle = ['avenue', 'regional'];
  return [
    ...road('street edges', ['street'], colors.casing, street, 12.5, 1.4),
    ...road('avenue edges', middle, colors.casing, avenue, 11, 1.6),
    ...road('highway edges', main, colors.highwayCasing, highway, 8, 1.6),
    ...road('streets', ['street'], colors.street, street, 11),
    ...road('avenues', middle, colors.avenue, avenue, 8),
    ...road('highways', main, colors.highway, highway, 5),
    {
      id: 'traffic',
      type: 'line',
      source: 'city',
      minzoom: 10,
      metadata: { group: 'traffic' },
      filter: is('highway', 'avenue'),
      layout: { visibility: 'none', 'line-cap': 'round', 'line-join': 'round' },
      paint: {
        'line-color': ['to-color', ['at', ['get', 'flow'], ['literal', ['#22b357', '#22b357', '#f5a623', '#e0352b']]]],
        'line-width': grows([10, 1.4], [14, 3.4], [17, 8]),
      },
    },
  ];
}
