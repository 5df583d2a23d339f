import type { Vehicle } from '../world/fleet_types';
import { perWorld } from '../world/kept';
import type { World } from '../world/world';

/** How long a sleeping unit takes to open its streams. Units whose IMEI is even are awake already. */
const WAKES_MS = 6000;

/** A unit that sends its cameras' pictures, because somebody asked for them. */
export interface OpenUnit {
  vehicle: Vehicle;
  /** When its pictures begin. */
  ready: number;
  /** Channels whose beginning is going to be announced. */
  announced: Set<string>;
  /** How far its pictures lie in the past: a recording plays as if it were live. */
  behind: number;
}

export const openUnits = perWorld(() => new Map<number, OpenUnit>());

export function openUnit(world: World, vehicle: Vehicle, now: number): OpenUnit {
  const open = openUnits(world);
  const asleep = Number(vehicle.imei.slice(-1)) % 2 === 1;
  const unit: OpenUnit = open.get(vehicle.vindex) ?? {
    vehicle,
    ready: asleep ? now + WAKES_MS : now,
    announced: new Set(),
    behind: 0,
  };
  open.set(vehicle.vindex, unit);
  return unit;
}
