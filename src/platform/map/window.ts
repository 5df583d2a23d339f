import type { Bounds, Coordinate } from './types';

/** The part of the world whose markers are kept on the map: the view and a margin around it. */
export interface MapWindow {
  west: number;
  south: number;
  east: number;
  north: number;
  /** The whole zoom by which markers group; from `SINGLE_LEVEL` on each stands alone. */
  level: number;
}

export const SINGLE_LEVEL = 13;
const MARGIN = 0.3;

/** Goes by the zoom as people read it, with one decimal: 12.0 still groups, 12.1 does not. */
export function levelOf(zoom: number): number {
  const shown = Math.round(zoom * 10) / 10;
  return shown > SINGLE_LEVEL - 1 ? SINGLE_LEVEL : Math.max(1, Math.floor(shown));
}

/**
 * The window for a view. It stays the same object while the view lies inside it, so that small moves change nothing on
 * the map; after zooming in far it shrinks, so that markers out of sight go.
 */
export function windowFor({ northEast, southWest }: Bounds, zoom: number, current?: MapWindow): MapWindow {
  const level = levelOf(zoom);
  const height = northEast.latitude - southWest.latitude;
  const width = northEast.longitude - southWest.longitude;
  const fits =
    current?.level === level &&
    southWest.latitude >= current.south &&
    northEast.latitude <= current.north &&
    southWest.longitude >= current.west &&
    northEast.longitude <= current.east &&
    current.north - current.south <= height * 4;
  if (fits) return current;
  return {
    west: southWest.longitude - width * MARGIN,
    south: southWest.latitude - height * MARGIN,
    east: northEast.longitude + width * MARGIN,
    north: northEast.latitude + height * MARGIN,
    level,
  };
}

/** Tells marker layers when the window changes. */
export class WindowStore {
  private window: MapWindow | undefined;
  private readonly listeners = new Set<() => void>();

  readonly get = () => this.window;

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  show(bounds: Bounds, zoom: number) {
    const next = windowFor(bounds, zoom, this.window);
    if (next === this.window) return;
    this.window = next;
    for (const listener of this.listeners) listener();
  }
}

/** About 300 metres. */
const CLOSEST_FIT = 0.003;

/**
 * The corners of what a fit must show. Vehicles parked side by side would bring the map down to the asphalt, so the box
 * has a least size.
 */
export function boxAround(coordinates: readonly Coordinate[]): Bounds | undefined {
  if (!coordinates.length) return undefined;
  let [south, north, west, east] = [90, -90, 180, -180];
  for (const { latitude, longitude } of coordinates) {
    south = Math.min(south, latitude);
    north = Math.max(north, latitude);
    west = Math.min(west, longitude);
    east = Math.max(east, longitude);
  }
  const tall = Math.max(0, CLOSEST_FIT - (north - south)) / 2;
  const wide = Math.max(0, CLOSEST_FIT - (east - west)) / 2;
  return {
    northEast: { latitude: north + tall, longitude: east + wide },
    southWest: { latitude: south - tall, longitude: west - wide },
  };
}
