import type { Geozone } from '../api/geozones';
import type { VehicleGroup, VehicleRecord } from '../api/vehicles';
import type { Waypoint } from '../api/waypoints';

export interface FleetState {
  /** The selected group's vehicles, or the whole fleet. */
  vehicles: VehicleRecord[];
  allVehicles: VehicleRecord[];
  groups: VehicleGroup[];
  /** Undefined: every vehicle. */
  selectedGroupId: number | undefined;
  /** Whose vehicles `vehicles` are: while the selected group's are on their way, another's. */
  shownGroupId: number | undefined;
  vehicleCount: { total: number; online: number };
  /** Vehicles that nobody has seen here yet are still on their way: one that isn't found may be among them. */
  hasMore: boolean;
  /** The same of `vehicles`: counts of them are no more than a part. */
  groupHasMore: boolean;
  /** Until there is something to show, or it is known that there is nothing. */
  loading: boolean;
  syncing: boolean;
  /** When the fleet was last read from the server, in ms; 0 before. */
  lastFetchAt: number;
  /** Why the last reading failed; undefined after a good one. */
  failed: unknown;
  geozones: Geozone[];
  waypoints: Waypoint[];
}

export interface Fleet extends FleetState {
  /** Chooses a group; nothing chooses every vehicle. */
  setSelectedGroupId(id?: number | null): void;
  refresh(): Promise<void>;
  getVehicle(vindex: number): VehicleRecord | undefined;
  refreshGeozones(): Promise<void>;
  refreshWaypoints(): Promise<void>;
  /** The newest positions, ahead of the lists that screens are drawn from. */
  allVehiclesRef: { readonly current: VehicleRecord[] };
  vehiclesRef: { readonly current: VehicleRecord[] };
}

export const emptyFleet: FleetState = {
  vehicles: [],
  allVehicles: [],
  groups: [],
  selectedGroupId: undefined,
  shownGroupId: undefined,
  vehicleCount: { total: 0, online: 0 },
  hasMore: false,
  groupHasMore: false,
  loading: false,
  syncing: false,
  lastFetchAt: 0,
  failed: undefined,
  geozones: [],
  waypoints: [],
};
