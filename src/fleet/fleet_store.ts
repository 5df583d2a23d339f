import { CREDENTIAL_KEYS, tokenStorage } from '@/core/credentials';
import { wsManager } from '@/core/socket';

import { getGeozones, type Geozone } from './api/geozones';
import { keepUnchanged, readNews, type VehicleNews } from './api/vehicle_record';
import { getVehicleGroups, getVehiclePositions, type VehicleGroup, type VehicleRecord } from './api/vehicles';
import { getWaypoints, type Waypoint } from './api/waypoints';
import { isStale, mergeWSData } from './merge';
import { isConnected } from './status_class';
import { fleetStorage, type StoredPlaces } from './stored_fleet';
import { WorkingList } from './working_list';

const REFETCH_EVERY = 30_000;
/** Messages come one per vehicle and fix; screens are redrawn no more often than this. */
const PUBLISH_EVERY = 2_000;

export interface FleetState {
  /** The selected group's vehicles, or the whole fleet. */
  vehicles: VehicleRecord[];
  allVehicles: VehicleRecord[];
  groups: VehicleGroup[];
  /** Undefined: every vehicle. */
  selectedGroupId: number | undefined;
  vehicleCount: { total: number; online: number };
  /** Until there is something to show, or it is known that there is nothing. */
  loading: boolean;
  syncing: boolean;
  /** When the fleet was last read from the server, in ms; 0 before. */
  lastFetchAt: number;
  geozones: Geozone[];
  waypoints: Waypoint[];
}

const emptyFleet: FleetState = {
  vehicles: [],
  allVehicles: [],
  groups: [],
  selectedGroupId: undefined,
  vehicleCount: { total: 0, online: 0 },
  loading: false,
  syncing: false,
  lastFetchAt: 0,
  geozones: [],
  waypoints: [],
};

/**
 * The live fleet of one account and sub-user: what the device kept at once, the server's lists every 30 s, and the
 * socket's messages in between. Another account gets another store.
 */
export class FleetStore {
  /** Working lists: they hold every merged message at once, the published lists follow in batches. */
  readonly allVehicles = new WorkingList();
  readonly vehicles = new WorkingList();

  private state: FleetState;
  private readonly listeners = new Set<() => void>();
  private readonly stored;
  /** Raised at every start and end, so that what was begun before changes nothing. */
  private run = 0;
  private fetching = false;
  private outdated = false;
  private fetchedOnce = false;
  private publication: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly accountId: number,
    subId: number,
  ) {
    this.state = { ...emptyFleet, loading: accountId !== 0 };
    this.stored = fleetStorage(accountId, subId);
  }

  readonly getState = () => this.state;

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => {
      this.listeners.delete(listener);
    };
  };

  /** Begins to load and to listen; gives the function that ends it. */
  start() {
    const run = ++this.run;
    this.fetching = false;
    const stopPositions = wsManager.onPosition((message) => this.take(readNews(message)));
    const stopTracking = wsManager.onTracking((message) => this.take(readNews(message)));
    const timer = this.accountId ? setInterval(() => void this.fetch(true), REFETCH_EVERY) : undefined;
    if (this.accountId) {
      void this.showStored(run);
      void this.loadPlaces(run, this.stored.geozones, getGeozones, (geozones) => this.publish({ geozones }));
      void this.loadPlaces(run, this.stored.waypoints, getWaypoints, (waypoints) => this.publish({ waypoints }));
    }
    return () => {
      this.run++;
      clearInterval(timer);
      clearTimeout(this.publication);
      this.publication = undefined;
      stopPositions();
      stopTracking();
    };
  }

  readonly refresh = () => {
    // What is on its way may have been read before the change that is to show.
    this.outdated = this.fetching;
    return this.fetch(true);
  };

  readonly getVehicle = (vindex: number) => this.allVehicles.find(Number(vindex));

  readonly setSelectedGroupId = (id?: number | null) => {
    const selectedGroupId = id ?? undefined;
    if (this.accountId) void this.stored.saveGroupChoice(selectedGroupId);
    if (selectedGroupId === this.state.selectedGroupId) return;
    this.publish({ selectedGroupId });
    if (this.fetchedOnce) void this.fetch(true);
  };

  readonly refreshGeozones = () =>
    this.readPlaces(this.run, this.stored.geozones, getGeozones, (geozones) => this.publish({ geozones }));

  readonly refreshWaypoints = () =>
    this.readPlaces(this.run, this.stored.waypoints, getWaypoints, (waypoints) => this.publish({ waypoints }));

  private publish(news: Partial<FleetState>) {
    this.state = { ...this.state, ...news };
    for (const listener of [...this.listeners]) listener();
  }

  /** During a switch the credentials already speak for the next account. */
  private ownsCredentials() {
    const held = tokenStorage.syncGet(CREDENTIAL_KEYS.ACC_ID);
    return !held || held === String(this.accountId);
  }

  private async showStored(run: number) {
    const { vehicles, groups } = await this.stored.loadFleet();
    if (run !== this.run) return;
    if (vehicles.length && !this.fetchedOnce) {
      const vehicleCount = { total: vehicles.length, online: countOnline(vehicles) };
      this.showLists(vehicles, vehicles, { groups, vehicleCount, loading: false });
    }
    await this.fetch(false);
  }

  private showLists(allVehicles: VehicleRecord[], vehicles: VehicleRecord[], news: Partial<FleetState>) {
    this.allVehicles.replace(allVehicles);
    this.vehicles.replace(vehicles);
    clearTimeout(this.publication);
    this.publication = undefined;
    this.publish({ allVehicles, vehicles, ...news });
  }

  /** One fetch at a time: a further one is dropped. */
  private async fetch(isForced: boolean): Promise<void> {
    if (this.fetching || !this.accountId || !this.ownsCredentials()) return;
    const run = this.run;
    const isCurrent = () => run === this.run;
    this.fetching = true;
    this.outdated = false;
    if (isForced || this.fetchedOnce) this.publish({ syncing: true });
    let asked = this.state.selectedGroupId;
    try {
      const read = await getVehicleGroups();
      if (!isCurrent()) return;
      const groups = JSON.stringify(read) === JSON.stringify(this.state.groups) ? this.state.groups : read;
      this.publish({ groups });
      const selected = await this.settleSelection(groups);
      if (!isCurrent()) return;
      asked = selected;
      if (selected !== this.state.selectedGroupId) this.publish({ selectedGroupId: selected });
      const [all, group] = await Promise.all([
        getVehiclePositions(selected, '%'),
        selected !== undefined && groups.length > 1 ? getVehiclePositions(selected) : undefined,
      ]);
      if (!isCurrent() || !this.ownsCredentials()) return;
      const allVehicles = keepUnchanged(this.allVehicles.current, all);
      this.fetchedOnce = true;
      this.showLists(allVehicles, group ? keepUnchanged(allVehicles, group) : allVehicles, {
        vehicleCount: { total: allVehicles.length, online: groups.reduce((sum, { online }) => sum + online, 0) },
        lastFetchAt: Date.now(),
      });
      void this.stored.saveFleet(allVehicles, groups);
    } catch {
      // What is shown stays; the next fetch tries again.
    } finally {
      if (isCurrent()) {
        this.fetching = false;
        this.publish({ loading: false, syncing: false });
        // A group chosen or a change made while this fetch was on its way doesn't wait for the next one.
        if (this.fetchedOnce && (this.outdated || asked !== this.state.selectedGroupId)) void this.fetch(true);
      }
    }
  }

  private async settleSelection(groups: VehicleGroup[]): Promise<number | undefined> {
    const isGroup = (id: number | undefined) => groups.some((group) => group.i === id);
    const first = groups[0]?.i;
    const selected = this.state.selectedGroupId;
    if (selected !== undefined) return isGroup(selected) ? selected : first;
    // After the first fetch no selection is the user's choice of every vehicle.
    if (this.fetchedOnce) return undefined;
    const choice = await this.stored.loadGroupChoice();
    // The user may have chosen meanwhile.
    if (isGroup(this.state.selectedGroupId)) return this.state.selectedGroupId;
    return isGroup(choice) ? choice : first;
  }

  private take(message: VehicleNews | undefined) {
    if (!message) return;
    const inFleet = this.allVehicles.find(message.vindex);
    const inGroup = this.vehicles.find(message.vindex);
    if (!inFleet && !inGroup) return;
    if ([inFleet, inGroup].some((held) => held && isStale(held, message))) return;
    const merged = inFleet && mergeWSData(inFleet, message);
    if (merged) this.allVehicles.put(merged);
    if (inGroup) this.vehicles.put(merged && inGroup === inFleet ? merged : mergeWSData(inGroup, message));
    this.publication ??= setTimeout(() => this.publishMerged(), PUBLISH_EVERY);
  }

  private publishMerged() {
    this.publication = undefined;
    const allVehicles = [...this.allVehicles.current];
    this.publish({
      allVehicles,
      vehicles: [...this.vehicles.current],
      vehicleCount: { total: this.state.vehicleCount.total, online: countOnline(allVehicles) },
    });
  }

  private async loadPlaces<Place>(
    run: number,
    stored: PlaceStorage<Place>,
    read: () => Promise<Place[]>,
    show: (places: Place[]) => void,
  ) {
    const { places, isFresh } = await stored.load();
    if (run !== this.run) return;
    if (places.length) show(places);
    if ((places.length && isFresh) || !this.ownsCredentials()) return;
    await this.readPlaces(run, stored, read, show);
  }

  private async readPlaces<Place>(
    run: number,
    stored: PlaceStorage<Place>,
    read: () => Promise<Place[]>,
    show: (places: Place[]) => void,
  ) {
    if (!this.accountId) return;
    try {
      const places = await read();
      if (run !== this.run) return;
      show(places);
      await stored.save(places);
    } catch {
      // What is shown stays.
    }
  }
}

interface PlaceStorage<Place> {
  load(): Promise<StoredPlaces<Place>>;
  save(places: Place[]): Promise<unknown>;
}

function countOnline(vehicles: VehicleRecord[]) {
  return vehicles.reduce((online, vehicle) => online + (isConnected(vehicle) ? 1 : 0), 0);
}
