import { report } from '@/core/report';
import { CREDENTIAL_KEYS, tokenStorage } from '@/core/server/credentials';
import { networkStatus } from '@/core/server/network_status';
import { wsManager } from '@/core/socket/socket';
import { inTurns } from '@/core/state/turns';
import { fleetZone } from '@/core/time/fleet_clock';
import { msSince } from '@/core/time/since';
import { appState } from '@/platform/app_state';

import { getGeozones } from '../api/geozones';
import { isSameVehicle, readNews, type VehicleNews } from '../api/vehicle_record';
import { getVehicleGroups, type VehicleGroup, type VehicleRecord } from '../api/vehicles';
import { getWaypoints } from '../api/waypoints';
import { isConnected } from '../shared/vehicle_status';
import { emptyFleet, type Fleet, type FleetState } from './fleet_state';
import { countOf, hasMoreThan, isCut, readStart, readWhole, withKnown, type ListStart } from './long_lists';
import { isStale, mergeWSData } from './merge';
import { PlaceLists } from './place_lists';
import { fleetStorage } from './stored_fleet';
import { WorkingList } from './working_list';
import { watchZone } from './zone_watch';

/** The whole fleet, and the selected group's vehicles where these are asked for apart. */
type Starts = [all: ListStart, group: ListStart | undefined];

const REFETCH_EVERY = 30_000;
/** A window that stays hidden for longer is read for again when the user comes back: a long fleet is megabytes an hour. */
const HIDDEN_FOR = 5 * 60_000;
/** The fleet has been in view all the time when it was last read within this time. */
const WATCHED_WITHIN = 3 * REFETCH_EVERY;
/** Messages come one per vehicle and fix; screens are redrawn no more often than this. */
const PUBLISH_EVERY = 2_000;

/**
 * The live fleet of one account and sub-user: what the device kept at once, the server's lists every 30 s, and the
 * socket's messages in between. Another account gets another store.
 */
export class FleetStore {
  /** Working lists: they hold every merged message at once, the published lists follow in batches. */
  private readonly allVehicles = new WorkingList();
  private readonly vehicles = new WorkingList();

  private fleet: Fleet;
  private readonly listeners = new Set<() => void>();
  private readonly stored;
  private readonly geozones;
  private readonly waypoints;
  private readonly hearFix;
  /** Raised at every start and end, so that what was begun before changes nothing. */
  private run = 0;
  private fetching = false;
  private fetchedOnce = false;
  /** The lists whose rest is on its way. */
  private readingOn: Starts | undefined;
  /** What the socket told since the server was asked for the lists: they may have been written before it. */
  private meanwhile: VehicleNews[] = [];
  /** How often the user has chosen: no selection is then every vehicle, and not one that is still to be read. */
  private choices = 0;
  private publication: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly accountId: number,
    subId: number,
  ) {
    this.stored = fleetStorage(accountId, subId);
    this.hearFix = watchZone(this.stored.saveZone);
    this.geozones = new PlaceLists(this.stored.geozones, getGeozones, (geozones) => this.publish({ geozones }));
    this.waypoints = new PlaceLists(this.stored.waypoints, getWaypoints, (waypoints) => this.publish({ waypoints }));
    this.fleet = {
      ...emptyFleet,
      loading: accountId !== 0,
      setSelectedGroupId: (id) => this.select(id ?? undefined),
      refresh: () => this.fetch(true),
      getVehicle: (vindex) => this.allVehicles.find(Number(vindex)),
      refreshGeozones: async () => void (accountId && (await this.geozones.refresh(this.whileRunning()))),
      refreshWaypoints: async () => void (accountId && (await this.waypoints.refresh(this.whileRunning()))),
      allVehiclesRef: this.allVehicles,
      vehiclesRef: this.vehicles,
    };
  }

  readonly getState = () => this.fleet;

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => {
      this.listeners.delete(listener);
    };
  };

  /** Begins to load and to listen; gives the function that ends it. */
  start() {
    this.run++;
    this.fetching = false;
    this.readingOn = undefined;
    const stopPositions = wsManager.onPosition((message) => this.take(readNews(message)));
    const stopTracking = wsManager.onTracking((message) => this.take(readNews(message)));
    let leftAt = 0;
    const refetch = () => {
      const rests = appState.current() !== 'active' && msSince(leftAt) > HIDDEN_FOR;
      // On a slow line the rest of a long fleet would never come if it began anew each time.
      if (!rests && !this.readingOn) void this.fetch(true);
    };
    const timer = this.accountId ? setInterval(refetch, REFETCH_EVERY) : undefined;
    // Whoever comes back, or is online again, must not look at old positions until the next turn.
    const stopResuming = appState.subscribe((state) => {
      leftAt = Date.now();
      if (state === 'active' && msSince(this.fleet.lastFetchAt) > REFETCH_EVERY) void this.fetch(true);
    });
    const stopReconnecting = networkStatus.subscribe((isOnline) => isOnline && void this.fetch(true));
    if (this.accountId) {
      const isCurrent = this.whileRunning();
      void this.stored.loadZone().then((zone) => isCurrent() && fleetZone.set(zone));
      void this.showStored(isCurrent);
      void this.geozones.load(isCurrent, () => this.ownsCredentials());
      void this.waypoints.load(isCurrent, () => this.ownsCredentials());
    }
    return () => {
      this.run++;
      clearInterval(timer);
      clearTimeout(this.publication);
      this.publication = undefined;
      stopPositions();
      stopTracking();
      stopResuming();
      stopReconnecting();
      fleetZone.set(undefined);
    };
  }

  private whileRunning() {
    const run = this.run;
    return () => run === this.run;
  }

  private publish(news: Partial<FleetState>) {
    const before = this.fleet;
    if (Object.entries(news).every(([name, value]) => before[name as keyof FleetState] === value)) return;
    this.fleet = { ...before, ...news };
    for (const listener of [...this.listeners]) listener();
  }

  private select(selectedGroupId: number | undefined) {
    this.choices++;
    if (this.accountId) void this.stored.saveGroupChoice(selectedGroupId);
    if (selectedGroupId === this.fleet.selectedGroupId) return;
    if (selectedGroupId === undefined) {
      this.vehicles.replace(this.allVehicles.current);
      const { hasMore } = this.fleet;
      const vehicles = [...this.vehicles.current];
      this.publish({ selectedGroupId, shownGroupId: undefined, vehicles, groupHasMore: hasMore });
    } else this.publish({ selectedGroupId });
    void this.fetch(true);
  }

  /** During a switch the credentials already speak for the next account. */
  private ownsCredentials() {
    const held = tokenStorage.syncGet(CREDENTIAL_KEYS.ACC_ID);
    return !held || held === String(this.accountId);
  }

  private async showStored(isCurrent: () => boolean) {
    const { vehicles, groups } = await this.stored.loadFleet();
    if (!isCurrent()) return;
    if (vehicles.length && !this.fetchedOnce) {
      const vehicleCount = { total: vehicles.length, online: countOnline(vehicles) };
      this.showLists(vehicles, vehicles, { groups, vehicleCount, loading: false });
    }
    await this.fetch(false);
  }

  private showLists(allVehicles: VehicleRecord[], vehicles: VehicleRecord[], news: Partial<FleetState>) {
    this.allVehicles.replace(allVehicles);
    this.vehicles.replace(vehicles);
    for (const message of this.meanwhile) this.merge(message);
    clearTimeout(this.publication);
    this.publication = undefined;
    this.publish({ allVehicles: [...this.allVehicles.current], vehicles: [...this.vehicles.current], ...news });
  }

  /** One fetch at a time: a further one is dropped. It doesn't wait for what another one still reads on. */
  private async fetch(isForced: boolean): Promise<void> {
    if (this.fetching || !this.accountId || !this.ownsCredentials()) return;
    const isCurrent = this.whileRunning();
    this.fetching = true;
    this.readingOn = undefined;
    if (isForced || this.fetchedOnce) this.publish({ syncing: true });
    let { choices } = this;
    try {
      const read = await getVehicleGroups();
      if (!isCurrent()) return;
      const groups = JSON.stringify(read) === JSON.stringify(this.fleet.groups) ? this.fleet.groups : read;
      this.publish({ groups });
      const selected = await this.settleSelection(groups);
      if (!isCurrent()) return;
      choices = this.choices;
      this.meanwhile = [];
      const starts: Starts = await Promise.all([
        readStart(selected, '%'),
        selected !== undefined && groups.length > 1 ? readStart(selected) : undefined,
      ]);
      const [all, group] = starts;
      const inGroup = this.fleet.shownGroupId === selected ? this.vehicles.current : [];
      const { allVehicles, groupVehicles } = await this.reuse(
        withKnown(all, this.allVehicles.current),
        group && withKnown(group, inGroup),
      );
      if (!isCurrent() || !this.ownsCredentials()) return;
      this.fetchedOnce = true;
      for (const vehicle of allVehicles) this.noteFix(this.allVehicles.find(vehicle.vindex), vehicle);
      // The user may have chosen meanwhile.
      const selectedGroupId = choices === this.choices ? selected : this.fleet.selectedGroupId;
      const showsAll = selectedGroupId === undefined;
      const hasMore = hasMoreThan(allVehicles, all);
      this.showLists(allVehicles, showsAll ? allVehicles : groupVehicles, {
        selectedGroupId,
        shownGroupId: showsAll ? undefined : selected,
        vehicleCount: { total: countOf(all, allVehicles), online: groups.reduce((sum, { online }) => sum + online, 0) },
        hasMore,
        groupHasMore: showsAll || !group ? hasMore : hasMoreThan(groupVehicles, group),
        lastFetchAt: Date.now(),
        // A rest that could not be read is still missing.
        failed: hasMore && this.fleet.hasMore ? this.fleet.failed : undefined,
        loading: false,
        syncing: false,
      });
      if (!isCut(all) && !(group && isCut(group))) void this.stored.saveFleet(allVehicles, groups);
      else if (choices === this.choices) void this.readOn(starts);
    } catch (failure) {
      // What is shown stays; the next fetch tries again.
      report('fleet', failure);
      if (isCurrent()) this.publish({ failed: failure });
    } finally {
      if (isCurrent()) {
        this.fetching = false;
        if (!this.readingOn) this.meanwhile = [];
        this.publish({ loading: false, syncing: false });
        // A group chosen while this fetch was on its way doesn't wait for the next one.
        if (choices !== this.choices) void this.fetch(true);
      }
    }
  }

  /** The rest of long lists shows once all of it has come. Another fetch begins anew. */
  private async readOn(starts: Starts) {
    this.readingOn = starts;
    const isCurrent = this.whileRunning();
    const isWanted = () => isCurrent() && this.readingOn === starts && this.ownsCredentials();
    const [all, group] = starts;
    try {
      const whole = await Promise.all([readWhole(all, isWanted), group && readWhole(group, isWanted)]);
      const { allVehicles, groupVehicles } = await this.reuse(...whole);
      if (!isWanted()) return;
      const vehicleCount = { ...this.fleet.vehicleCount, total: countOf(all, allVehicles) };
      this.showLists(allVehicles, groupVehicles, {
        vehicleCount,
        hasMore: false,
        groupHasMore: false,
        failed: undefined,
      });
    } catch (failure) {
      // What was known of it stays; the next fetch tries again.
      report('fleet', failure);
      if (isWanted()) this.publish({ failed: failure });
    } finally {
      if (isWanted()) void this.stored.saveFleet(this.allVehicles.current, this.fleet.groups);
      if (this.readingOn === starts) {
        this.readingOn = undefined;
        this.meanwhile = [];
      }
    }
  }

  /** The lists with the old objects where nothing has changed; the second is the first where no group was read apart. */
  private async reuse(all: readonly VehicleRecord[], group: readonly VehicleRecord[] | undefined) {
    const allVehicles = await keepUnchanged(this.allVehicles, all);
    return {
      allVehicles,
      groupVehicles: group ? await keepUnchanged(new WorkingList(allVehicles), group) : allVehicles,
    };
  }

  private async settleSelection(groups: VehicleGroup[]): Promise<number | undefined> {
    const isGroup = (id: number | undefined) => groups.some((group) => group.i === id);
    const first = groups[0]?.i;
    const selected = this.fleet.selectedGroupId;
    if (selected !== undefined) return isGroup(selected) ? selected : first;
    if (this.choices || this.fetchedOnce) return undefined;
    const choice = await this.stored.loadGroupChoice();
    // The user may have chosen meanwhile.
    if (this.choices) return this.settleSelection(groups);
    return isGroup(choice) ? choice : first;
  }

  private take(message: VehicleNews) {
    if (this.fetching || this.readingOn) this.meanwhile.push(message);
    if (this.merge(message)) this.publication ??= setTimeout(() => this.publishMerged(), PUBLISH_EVERY);
  }

  /** Tells whether the message was news. */
  private merge(message: VehicleNews) {
    const inFleet = this.allVehicles.find(message.vindex);
    const inGroup = this.vehicles.find(message.vindex);
    if (!inFleet && !inGroup) return false;
    if ([inFleet, inGroup].some((held) => held && isStale(held, message))) return false;
    this.noteFix(inFleet, message);
    const merged = inFleet && mergeWSData(inFleet, message);
    if (merged) this.allVehicles.put(merged);
    if (inGroup) this.vehicles.put(merged && inGroup === inFleet ? merged : mergeWSData(inGroup, message));
    return true;
  }

  /** Only what comes in while the fleet is read again and again is of this moment. */
  private noteFix(held: VehicleRecord | undefined, { vindex, dt }: VehicleNews) {
    const { lastFetchAt, vehicleCount } = this.fleet;
    if (held?.dt && dt && dt > held.dt && msSince(lastFetchAt) < WATCHED_WITHIN) {
      this.hearFix(vindex, dt, vehicleCount.online);
    }
  }

  private publishMerged() {
    this.publication = undefined;
    const allVehicles = [...this.allVehicles.current];
    const { hasMore, vehicleCount } = this.fleet;
    this.publish({
      allVehicles,
      vehicles: [...this.vehicles.current],
      // The groups count those too that are still to come.
      vehicleCount: hasMore ? vehicleCount : { ...vehicleCount, online: countOnline(allVehicles) },
    });
  }
}

/** The new list with the old objects in place of those that say the same: only what is another object is redrawn. */
const keepUnchanged = (old: WorkingList, next: readonly VehicleRecord[]) =>
  inTurns(next, (vehicle) => {
    const held = old.find(vehicle.vindex);
    return held && isSameVehicle(held, vehicle) ? held : vehicle;
  });

function countOnline(vehicles: VehicleRecord[]) {
  return vehicles.reduce((online, vehicle) => online + (isConnected(vehicle) ? 1 : 0), 0);
}
