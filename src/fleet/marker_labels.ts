import { createStore } from '@/core/store';
import type { Coordinate, Region } from '@/platform/map.types';

import type { VehicleRecord } from './api/vehicles';
import { positionOf } from './map_rules';
import { parseTagCamera } from './vehicle_tag';

interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** The marker's picture around the vehicle's place, in points. */
const DOT = { left: -8, top: -20, right: 8, bottom: 9 };
const LABEL_TOP = 10;
const LABEL_BOTTOM = 26;
const CELL = 80;

/**
 * The vehicles whose names can't be shown, because they would cover another name or another vehicle. Earlier vehicles
 * keep theirs.
 */
export function crowdedLabels(vehicles: readonly VehicleRecord[], region: Region, zoom: number): ReadonlySet<number> {
  const crowded = new Set<number>();
  const inView = vehicles.flatMap((vehicle) => {
    const place = positionOf(vehicle);
    return place && isNear(place, region) ? { vehicle, ...project(place, region, zoom) } : [];
  });
  const taken = new Grid();
  for (const { x, y, vehicle } of inView) taken.add(moved(DOT, x, y), vehicle.vindex);
  for (const { x, y, vehicle } of inView) {
    const half = labelWidth(vehicle) / 2;
    const label = moved({ left: -half, top: LABEL_TOP, right: half, bottom: LABEL_BOTTOM }, x, y);
    if (taken.isTaken(label, vehicle.vindex)) crowded.add(vehicle.vindex);
    else taken.add(label, vehicle.vindex);
  }
  return crowded;
}

function labelWidth({ tag }: VehicleRecord) {
  const { label, hasCamera } = parseTagCamera(tag);
  return Math.min(76, 10 + label.length * 5.8 + (hasCamera ? 13 : 0));
}

const isNear = ({ latitude, longitude }: Coordinate, region: Region) =>
  Math.abs(latitude - region.latitude) < region.latitudeDelta &&
  Math.abs(longitude - region.longitude) < region.longitudeDelta;

function project({ latitude, longitude }: Coordinate, region: Region, zoom: number) {
  const scale = (256 * 2 ** zoom) / 360;
  return {
    x: (longitude - region.longitude) * scale,
    y: ((region.latitude - latitude) * scale) / Math.cos((region.latitude * Math.PI) / 180),
  };
}

const moved = ({ left, top, right, bottom }: Box, x: number, y: number): Box => ({
  left: left + x,
  top: top + y,
  right: right + x,
  bottom: bottom + y,
});

/** Boxes by the squares that they touch, so that one is compared with its neighbours only. */
class Grid {
  private readonly cells = new Map<string, { box: Box; owner: number }[]>();

  add(box: Box, owner: number) {
    for (const key of cellsOf(box)) {
      const cell = this.cells.get(key);
      if (cell) cell.push({ box, owner });
      else this.cells.set(key, [{ box, owner }]);
    }
  }

  isTaken(box: Box, owner: number) {
    return cellsOf(box).some((key) =>
      this.cells.get(key)?.some((other) => other.owner !== owner && overlap(box, other.box)),
    );
  }
}

function cellsOf({ left, top, right, bottom }: Box) {
  const keys: string[] = [];
  for (let x = Math.floor(left / CELL); x <= Math.floor(right / CELL); x++) {
    for (let y = Math.floor(top / CELL); y <= Math.floor(bottom / CELL); y++) keys.push(`${x} ${y}`);
  }
  return keys;
}

const overlap = (one: Box, other: Box) =>
  one.left < other.right && other.left < one.right && one.top < other.bottom && other.top < one.bottom;

/** Followed by every marker, each of which is drawn again only when its own answer changes. */
export const createCrowd = () => createStore<ReadonlySet<number>>(new Set());
