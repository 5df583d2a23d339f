import { createStore } from '@/core/state/store';
import type { Coordinate } from '@/platform/map/types';

import { getVehicleTracking, type VehicleRecord } from '../api/vehicles';
import { hasStatus, type VehicleStatus } from '../shared/status_filter';
import { isSamePlace } from '../shared/vehicle_position';
import type { MapCamera } from './view/map_camera';

const POLL_EVERY = 5000;
const ALERT_FOR = 5000;

export interface Focus {
  /** Undefined shows every vehicle. */
  filter: VehicleStatus | undefined;
  /** Shown in the information sheet. */
  selected: VehicleRecord | undefined;
  /** The camera stays on it. */
  followed: VehicleRecord | undefined;
  /** Vehicles of other groups that the search put on the map. */
  pinned: readonly VehicleRecord[];
  /** Where an alert was raised, for a moment. */
  alert: Coordinate | undefined;
  /** After a change of account, until its vehicles have come. */
  awaitsFleet: boolean;
}

type Moves = Pick<MapCamera, 'showSelected' | 'showVehicle' | 'keepAboveSheet' | 'fit' | 'follow' | 'show'>;

/** What one account's user looks at on the live map. Another account gets another one, and nothing of this. */
export class MapFocus {
  readonly state;
  private readonly take = (record: VehicleRecord) => {
    if (this.running) this.applyTrackingUpdate(record);
  };
  private readonly selectedPoll = new TrackingPoll(this.take);
  private readonly followedPoll = new TrackingPoll(this.take);
  private readonly alertTimers = new Set<ReturnType<typeof setTimeout>>();
  private group: number | undefined;
  private running = false;

  constructor(
    private readonly camera: Moves,
    private readonly vehicles: { readonly current: readonly VehicleRecord[] },
    private readonly getVehicle: (vindex: number) => VehicleRecord | undefined,
    awaitsFleet = false,
  ) {
    this.state = createStore<Focus>({
      filter: undefined,
      selected: undefined,
      followed: undefined,
      pinned: [],
      alert: undefined,
      awaitsFleet,
    });
  }

  /** Begins to ask for what is looked at. Gives the function that ends it; what is on its way then changes nothing. */
  start() {
    this.running = true;
    this.poll();
    return () => {
      this.running = false;
      this.poll();
      for (const timer of this.alertTimers) clearTimeout(timer);
      this.alertTimers.clear();
      this.state.set({ ...this.state.get(), alert: undefined });
    };
  }

  /** A marker tells which vehicle was pressed; what is known about it by now may be newer than the marker. */
  readonly press = ({ vindex }: VehicleRecord) => {
    const vehicle = this.find(vindex);
    if (vehicle) this.select(vehicle);
  };

  readonly select = (vehicle: VehicleRecord) => {
    this.camera.showSelected(vehicle);
    this.change({ selected: vehicle });
  };

  readonly clear = () => this.change({ selected: undefined });

  readonly follow = (vehicle: VehicleRecord) => this.change({ selected: undefined, followed: vehicle });

  readonly stopFollowing = () => this.change({ followed: undefined });

  /** Shows what the search found: followed in place of the one before, in the sheet, or just on the map. */
  showFound(vehicle: VehicleRecord, opensSheet: boolean) {
    const { pinned, followed } = this.state.get();
    if (!this.find(vehicle.vindex)) this.change({ pinned: [...pinned, vehicle] });
    if (followed) this.change({ followed: vehicle });
    else if (opensSheet) this.select(vehicle);
    else this.camera.showVehicle(vehicle, 0.005);
  }

  /** Pressing the filter in force clears it. */
  readonly setFilter = (status: VehicleStatus | undefined) => {
    if (!status || status === this.state.get().filter) return this.change({ filter: undefined });
    this.change({ filter: status, selected: undefined });
    this.camera.fit(this.known().filter((vehicle) => hasStatus(vehicle, status)));
  };

  showAlert(latitude: number, longitude: number) {
    const alert = { latitude, longitude };
    this.change({ alert });
    this.camera.show(alert, 0.005, { down: 0.00125 });
    const timer = setTimeout(() => {
      this.alertTimers.delete(timer);
      this.change({ alert: undefined });
      const { selected } = this.state.get();
      if (selected) this.camera.showSelected(selected);
    }, ALERT_FOR);
    this.alertTimers.add(timer);
  }

  /** Called with every published list. */
  fleetChanged(vehicles: readonly VehicleRecord[]) {
    if (this.state.get().awaitsFleet && vehicles.length) {
      this.change({ awaitsFleet: false });
      this.camera.fit(vehicles);
    }
    this.refreshPinned();
    this.refreshFollowed();
  }

  groupChanged(group: number | undefined) {
    if (group === this.group) return;
    this.group = group;
    this.change({ pinned: [], filter: undefined });
  }

  applyTrackingUpdate(record: VehicleRecord) {
    const { pinned, selected } = this.state.get();
    const updated = (vehicle: VehicleRecord) =>
      vehicle.vindex === record.vindex ? withNews(vehicle, record) : vehicle;
    this.change({
      selected: selected && updated(selected),
      pinned: pinned.some(({ vindex }) => vindex === record.vindex) ? pinned.map(updated) : pinned,
    });
    this.refreshFollowed();
  }

  private find(vindex: number) {
    return this.known().find((vehicle) => vehicle.vindex === vindex);
  }

  private known() {
    return [...this.vehicles.current, ...this.state.get().pinned];
  }

  /** Polls end with the sheet, and the group's list does not hold these: they would stand still while they drive. */
  private refreshPinned() {
    const { pinned } = this.state.get();
    const newest = pinned.map((vehicle) => {
      const known = this.getVehicle(vehicle.vindex);
      return known?.dt && known.dt > (vehicle.dt ?? '') ? withNews(vehicle, known) : vehicle;
    });
    if (newest.some((vehicle, position) => vehicle !== pinned[position])) this.change({ pinned: newest });
  }

  private refreshFollowed() {
    const { followed } = this.state.get();
    const newest = followed && this.find(followed.vindex);
    if (newest && newest.dt !== followed.dt) this.change({ followed: withNews(followed, newest) });
  }

  private change(news: Partial<Focus>) {
    const before = this.state.get();
    const now = { ...before, ...news };
    this.state.set(now);
    this.poll();
    if (now.selected && !now.alert && !isSamePlace(before.selected, now.selected)) {
      this.camera.keepAboveSheet(now.selected);
    }
    if (now.followed && !isSamePlace(before.followed, now.followed)) void this.camera.follow(now.followed);
  }

  private poll() {
    const { selected, followed } = this.state.get();
    this.selectedPoll.watch(this.running ? selected?.vindex : undefined);
    this.followedPoll.watch(this.running ? followed?.vindex : undefined);
  }
}

/** What a reply leaves out stays as it was: records hold every key, also without a value. */
function withNews(vehicle: VehicleRecord, news: VehicleRecord): VehicleRecord {
  const told = Object.entries(news).filter(([, value]) => value !== undefined);
  return { ...vehicle, ...Object.fromEntries(told) };
}

/** Asks for one vehicle again and again: at once, then every 5 s. */
class TrackingPoll {
  private vindex: number | undefined;
  private timer: ReturnType<typeof setInterval> | undefined;

  constructor(private readonly take: (record: VehicleRecord) => void) {}

  watch(vindex: number | undefined) {
    if (vindex === this.vindex) return;
    this.vindex = vindex;
    clearInterval(this.timer);
    if (vindex === undefined) return;
    void this.ask(vindex, true);
    this.timer = setInterval(() => void this.ask(vindex, false), POLL_EVERY);
  }

  private async ask(vindex: number, isFirst: boolean) {
    const record = await getVehicleTracking(vindex, isFirst).catch(() => null);
    if (record) this.take(record);
  }
}
