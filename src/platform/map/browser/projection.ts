import type { Map as VectorMap } from 'maplibre-gl';

import type { Coordinate } from '../types';

/** Points across the world at zoom 0. */
const WORLD = 512;

/**
 * Coordinates to points of the map's box. The library works out each one through its camera's matrices; a map that is
 * not tilted needs a few multiplications only, which counts with thousands of markers in each frame.
 */
export class Projection {
  private size = 0;
  private flat = false;
  private cos = 1;
  private sin = 0;
  private middle = { x: 0, y: 0 };
  private box = { x: 0, y: 0 };

  constructor(private readonly map: VectorMap) {}

  /** To be called whenever the map has moved. */
  renew() {
    const { map } = this;
    const { clientWidth, clientHeight } = map.getContainer();
    const { lat, lng } = map.getCenter();
    const angle = (-map.getBearing() * Math.PI) / 180;
    this.size = WORLD * 2 ** map.getZoom();
    this.flat = map.getPitch() === 0;
    this.cos = Math.cos(angle);
    this.sin = Math.sin(angle);
    this.middle = { x: across(lng), y: down(lat) };
    this.box = { x: clientWidth / 2, y: clientHeight / 2 };
  }

  project({ latitude, longitude }: Coordinate): { x: number; y: number } {
    if (!this.flat) return this.map.project([longitude, latitude]);
    const x = (across(longitude) - this.middle.x) * this.size;
    const y = (down(latitude) - this.middle.y) * this.size;
    return { x: this.box.x + x * this.cos - y * this.sin, y: this.box.y + x * this.sin + y * this.cos };
  }
}

const across = (longitude: number) => (longitude + 180) / 360;

const down = (latitude: number) => {
  const angle = Math.PI / 4 + (latitude * Math.PI) / 360;
  return 0.5 - Math.log(Math.tan(angle)) / (2 * Math.PI);
};
