import Supercluster from 'supercluster';

import type { Coordinate } from './types';
import { SINGLE_LEVEL, type MapWindow } from './window';

/** Several markers shown as one. */
export interface Bubble {
  id: number;
  count: number;
  coordinate: Coordinate;
}

export interface Arrangement<Item> {
  singles: Item[];
  bubbles: Bubble[];
}

/** One list of records, ready to say what a part of the map shows of it. */
export class MarkerIndex<Item> {
  private readonly placed: { item: Item; coordinate: Coordinate }[] = [];
  /** Built when first needed: a map that is zoomed in never groups. */
  private clusters: Supercluster<{ index: number }, object> | undefined;

  constructor(items: readonly Item[], coordinateOf: (item: Item) => Coordinate | undefined) {
    for (const item of items) {
      const coordinate = coordinateOf(item);
      if (coordinate) this.placed.push({ item, coordinate });
    }
  }

  within(window: MapWindow, clustered: boolean): Arrangement<Item> {
    if (!clustered || window.level >= SINGLE_LEVEL) {
      const inside = this.placed.filter(
        ({ coordinate: { latitude, longitude } }) =>
          latitude >= window.south && latitude <= window.north && longitude >= window.west && longitude <= window.east,
      );
      return { singles: inside.map(({ item }) => item), bubbles: [] };
    }
    const bubbles: Bubble[] = [];
    const alone = new Set<number>();
    const box: [number, number, number, number] = [window.west, window.south, window.east, window.north];
    for (const { geometry, properties } of this.grouped().getClusters(box, window.level)) {
      const [longitude = 0, latitude = 0] = geometry.coordinates;
      if ('cluster' in properties) {
        bubbles.push({
          id: properties.cluster_id,
          count: properties.point_count,
          coordinate: { latitude, longitude },
        });
      } else {
        alone.add(properties.index);
      }
    }
    // In the list's order, which stays while vehicles move: Android takes a marker off the map to give it another rank.
    return { singles: this.placed.filter((_, index) => alone.has(index)).map(({ item }) => item), bubbles };
  }

  /** Where the markers of a bubble stand. */
  members(bubble: Bubble): Coordinate[] {
    return this.grouped()
      .getLeaves(bubble.id, Infinity)
      .flatMap(({ properties }) => this.placed[properties.index]?.coordinate ?? []);
  }

  private grouped() {
    this.clusters ??= new Supercluster<{ index: number }, object>({
      radius: 40,
      extent: 256,
      minZoom: 1,
      maxZoom: SINGLE_LEVEL - 1,
      minPoints: 5,
    }).load(
      this.placed.map(({ coordinate }, index) => ({
        type: 'Feature',
        geometry: { type: 'Point', coordinates: [coordinate.longitude, coordinate.latitude] },
        properties: { index },
      })),
    );
    return this.clusters;
  }
}
