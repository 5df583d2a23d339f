import type { VehicleRecord } from '../api/vehicles';

/** A list of vehicles in which one is found and replaced in a time that doesn't grow with the list. */
export class WorkingList {
  current: VehicleRecord[] = [];
  private positions = new Map<number, number>();

  constructor(vehicles: readonly VehicleRecord[] = []) {
    this.replace(vehicles);
  }

  replace(vehicles: readonly VehicleRecord[]) {
    this.current = [...vehicles];
    this.positions = new Map(vehicles.map((vehicle, position) => [vehicle.vindex, position]));
  }

  find(vindex: number): VehicleRecord | undefined {
    const position = this.positions.get(vindex);
    return position === undefined ? undefined : this.current[position];
  }

  put(vehicle: VehicleRecord) {
    const position = this.positions.get(vehicle.vindex);
    if (position !== undefined) this.current[position] = vehicle;
  }
}
