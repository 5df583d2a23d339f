import type { ExpressionSpecification, LayerSpecification } from 'maplibre-gl';

import type { MapColors } from './map_colors';

export const is = (...kinds: string[]): ExpressionSpecification => ['in', ['get', 'kind'], ['literal', kinds]];

/** A width or size at some zooms, smooth in between. */
export function grows(...stops: [zoom: number, size: number][]): ExpressionSpecification {
  const [first, ...rest] = stops.flat();
  return ['interpolate', ['exponential', 1.5], ['zoom'], first ?? 0, ...rest] as ExpressionSpecification;
}

const FONT = ['Roboto', 'Noto Sans', 'Segoe UI', 'sans-serif'];
const BOLD = ['Roboto Bold', ...FONT];

export function nameLayers(colors: MapColors): LayerSpecification[] {
  const paint = (color: string, width = 1.4) => ({
    'text-color': color,
    'text-halo-color': colors.halo,
    'text-halo-width': width,
  });
  const along = (id: string, kinds: string[], minzoom: number, size: number, color: string): LayerSpecification => ({
    id,
    type: 'symbol',
    source: 'city',
    minzoom,
    filter: is(...kinds),
    layout: {
      'symbol-placement': 'line',
      'symbol-spacing': 320,
      'text-field': ['get', 'name'],
      'text-font': FONT,
      'text-size': grows([minzoom, size], [18, size + 4]),
      'text-max-angle': 32,
      'text-padding': 8,
    },
    paint: paint(color),
  });
  const spot = (
    id: string,
    source: 'city' | 'country',
    kind: string,
    [minzoom, maxzoom]: [number, number],
    layout: object,
    color: string,
  ): LayerSpecification => ({
    id,
    type: 'symbol',
    source,
    minzoom,
    maxzoom,
    filter: ['all', is(kind), ['has', 'name']],
    layout: { 'text-field': ['get', 'name'], 'text-font': FONT, 'text-max-width': 8, 'text-padding': 6, ...layout },
    paint: paint(color),
  });
  const uses: ExpressionSpecification = [
    'match',
    ['get', 'use'],
    'health',
    '#e5484d',
    'transport',
    '#3b82f6',
    'shop',
    '#f08c1a',
    'public',
    '#8b6fd6',
    '#8a93a0',
  ];
  return [
    along('street names', ['street'], 15, 11, colors.quietName),
    along('avenue names', ['avenue'], 13.5, 11, colors.name),
    along('highway names', ['highway'], 13, 12, colors.name),
    along('river name', ['river'], 11.5, 13, colors.waterName),
    {
      id: 'landmarks',
      type: 'circle',
      source: 'city',
      minzoom: 14.5,
      filter: is('landmark'),
      paint: {
        'circle-color': uses,
        'circle-radius': grows([14.5, 3.5], [18, 7]),
        'circle-stroke-color': '#ffffff',
        'circle-stroke-width': 1.5,
      },
    },
    spot(
      'landmark names',
      'city',
      'landmark',
      [14.5, 24],
      { 'text-size': 11, 'text-anchor': 'top', 'text-offset': [0, 0.7] },
      colors.quietName,
    ),
    spot('park names', 'city', 'park', [13.5, 24], { 'text-size': 11 }, colors.parkName),
    spot('peaks', 'country', 'peak', [10, 24], { 'text-size': 11 }, colors.quietName),
    spot('sea name', 'country', 'sea', [6, 24], { 'text-size': 15, 'text-letter-spacing': 0.2 }, colors.waterName),
    spot(
      'districts',
      'city',
      'district',
      [12, 17],
      {
        'text-size': grows([12, 11], [16, 16]),
        'text-transform': 'uppercase',
        'text-letter-spacing': 0.08,
        'text-font': BOLD,
      },
      colors.name,
    ),
    spot(
      'town names',
      'country',
      'town',
      [7.5, 24],
      { 'text-size': ['+', 9, ['*', 1.7, ['get', 'size']]] },
      colors.name,
    ),
    spot(
      'city name',
      'city',
      'city',
      [4, 12],
      { 'text-size': grows([5, 13], [11, 21]), 'text-font': BOLD },
      colors.name,
    ),
  ];
}
