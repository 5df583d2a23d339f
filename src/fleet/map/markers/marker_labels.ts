/*
 * Decides which vehicles can show their names without covering something. `arrange` projects the
 * vehicles near the region to points, enters their pictures in a grid, and then lets the names
 * claim what is left. Those that find no place end up in a store, which `hasRoom` reads and
 * markers watch through `subscribe`. The region and the vehicles of the last call are kept, so
 * that the next one can tell what changed.
 */
import { createStore } from '@/core/state/store';
import type { Coordinate, Region } from '@/platform/map/types';

import type { VehicleRecord } from '../../api/vehicles';
import { isSamePlace, positionOf } from '../../shared/vehicle_position';
import { parseTagCamera } from '../../shared/vehicle_tag';

/**
 * In points, with y growing downwards, so `top` is the smaller number.
 */
interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** The marker's picture around the vehicle's place, in points. */
const DOT = { left: -8, top: -23, right: 8, bottom: 5 };
const LABEL_TOP = 5;
const LABEL_BOTTOM = 22;
const CELL = 80;

/**
 * Which vehicles have no room for their names: these would cover another name or another vehicle. When the map rests
 * somewhere else everything is laid out anew; in between only vehicles that moved gain or lose their name, so that a
 * few changes never draw the whole fleet again.
 */
export class LabelRoom {
  private readonly crowded = createStore<ReadonlySet<number>>(new Set());
  private region: Region | undefined;
  private placed = new Map<number, VehicleRecord>();

  readonly subscribe = this.crowded.subscribe;

  readonly hasRoom = (vindex: number) => !this.crowded.get().has(vindex);

  arrange(vehicles: readonly VehicleRecord[], region: Region, zoom: number) {
    // Compared by identity: a new region object starts afresh even with equal values, while one
    // changed in place would go unnoticed.
    const before = region === this.region ? this.placed : undefined;
    const isSettled = (vehicle: VehicleRecord) => {
      const last = before?.get(vehicle.vindex);
      return last !== undefined && isSamePlace(last, vehicle) && last.tag === vehicle.tag;
    };
    // Vehicles out of view are not remembered, so they count as changed once they come into view.
    const inView = vehicles.flatMap((vehicle) => {
      const place = positionOf(vehicle);
      return place && isNear(place, region)
        ? { vehicle, isSettled: isSettled(vehicle), ...project(place, region, zoom) }
        : [];
    });
    const grid = new Grid();
    // Every picture goes in before the first name, because a name also gives way to vehicles
    // further down the list.
    for (const { x, y, vehicle } of inView) grid.add(moved(DOT, x, y), vehicle.vindex);
    const crowded = new Set<number>();
    // Settled vehicles keep their earlier answer untested, and claim their space before those that
    // changed.
    for (const { x, y, vehicle } of inView.filter((one) => one.isSettled)) {
      if (this.hasRoom(vehicle.vindex)) grid.add(labelBox(vehicle, x, y), vehicle.vindex);
      else crowded.add(vehicle.vindex);
    }
    for (const { x, y, vehicle } of inView.filter((one) => !one.isSettled)) {
      const label = labelBox(vehicle, x, y);
      if (grid.isTaken(label, vehicle.vindex)) crowded.add(vehicle.vindex);
      else grid.add(label, vehicle.vindex);
    }
    this.region = region;
    this.placed = new Map(inView.map(({ vehicle }) => [vehicle.vindex, vehicle]));
    this.crowded.set(crowded);
  }
}

function labelBox(vehicle: VehicleRecord, x: number, y: number) {
  const half = labelWidth(vehicle) / 2;
  return moved({ left: -half, top: LABEL_TOP, right: half, bottom: LABEL_BOTTOM }, x, y);
}

function labelWidth({ tag }: VehicleRecord) {
  const { label, hasCamera } = parseTagCamera(tag);
  // Nine characters without a camera take 10 + 9 × 5.8 = 62.2 points; from twelve on the cap of 76
  // holds.
  return Math.min(76, 10 + label.length * 5.8 + (hasCamera ? 13 : 0));
}

const isNear = ({ latitude, longitude }: Coordinate, region: Region) =>
  Math.abs(latitude - region.latitude) < region.latitudeDelta &&
  Math.abs(longitude - region.longitude) < region.longitudeDelta;

function project({ latitude, longitude }: Coordinate, region: Region, zoom: number) {
  // At zoom 14 a degree of longitude is about 11,651 points, so 0.0003 degrees are 3.5.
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
  private readonly cells = new Map<number, { box: Box; owner: number }[]>();

  add(box: Box, owner: number) {
    for (const key of cellsOf(box)) {
      const cell = this.cells.get(key);
      if (cell) cell.push({ box, owner });
      else this.cells.set(key, [{ box, owner }]);
    }
  }

  /**
   * The owner's own boxes do not count, or a vehicle could stand in its own way.
   */
  isTaken(box: Box, owner: number) {
    return cellsOf(box).some((key) =>
      this.cells.get(key)?.some((other) => other.owner !== owner && overlap(box, other.box)),
    );
  }
}

function cellsOf({ left, top, right, bottom }: Box) {
  const keys: number[] = [];
  for (let x = Math.floor(left / CELL); x <= Math.floor(right / CELL); x++) {
    // Should two squares ever share a key, that only costs comparisons, since `overlap` looks at
    // the boxes themselves.
    for (let y = Math.floor(top / CELL); y <= Math.floor(bottom / CELL); y++) keys.push(x * 65_536 + y);
  }
  return keys;
}

/**
 * Boxes that merely touch do not overlap.
 */
const overlap = (one: Box, other: Box) =>
  one.left < other.right && other.left < one.right && one.top < other.bottom && other.top < one.bottom;
