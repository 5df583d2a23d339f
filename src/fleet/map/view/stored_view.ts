/*
 * Keeps the map's region, type and traffic layer as one JSON text in the device's storage. Loading
 * judges each part by itself, so a spoilt region doesn't cost the user the map type. Storage
 * failures don't reach the callers.
 */
import { number, parseJson, record } from '@/core/server/read';
import type { GlyphName } from '@/core/theme/icon';
import type { MapType, Region } from '@/platform/map/types';
import { storage } from '@/platform/storage';

import { isPlace } from '../../shared/place';

/**
 * Serves as the first view and as the target of the camera's `home`.
 */
export const DEFAULT_REGION: Region = { latitude: 4.0511, longitude: 9.7679, latitudeDelta: 0.5, longitudeDelta: 0.5 };

/**
 * Also the list of types accepted on loading: a stored key that isn't here becomes 'standard'.
 */
export const MAP_TYPES = [
  { key: 'standard', label: 'Plan', icon: 'trips_maps' },
  { key: 'satellite', label: 'Satellite', icon: 'satellite' },
  { key: 'terrain', label: 'Terrain', icon: 'tracks' },
  { key: 'hybrid', label: 'Hybrid', icon: 'layers' },
] as const satisfies { key: MapType; label: string; icon: GlyphName }[];

/** How the user left the map; one for the device, whoever signs in. */
export interface MapViewState {
  region: Region;
  mapType: MapType;
  showsTraffic: boolean;
}

const KEY = 'torvane_map_state';

/** What can't be read of the stored view counts as missing. */
export async function loadMapView(): Promise<MapViewState> {
  const stored = record(parseJson(await storage.get(KEY).catch(() => null)));
  return {
    region: readRegion(stored.region) ?? DEFAULT_REGION,
    mapType: MAP_TYPES.find(({ key }) => key === stored.mapType)?.key ?? 'standard',
    showsTraffic: stored.showsTraffic === true,
  };
}

/**
 * Failures are swallowed, so callers may leave the promise unawaited.
 */
export const saveMapView = (view: MapViewState) => storage.set(KEY, JSON.stringify(view)).catch(() => undefined);

function readRegion(value: unknown): Region | undefined {
  const row = record(value);
  // NaN marks a missing number: `NaN > 0` is false, so such a span fails the check below.
  const read = (name: keyof Region) => number(row[name], NaN);
  const region: Region = {
    latitude: read('latitude'),
    longitude: read('longitude'),
    latitudeDelta: read('latitudeDelta'),
    longitudeDelta: read('longitudeDelta'),
  };
  const isRegion = isPlace(region) && [region.latitudeDelta, region.longitudeDelta].every((span) => span > 0);
  return isRegion ? region : undefined;
}
