import { useEffect, useState } from 'react';

import { useLatestInView } from '@/core/navigation/in_view';
import { wsManager } from '@/core/socket/socket';
import type { AlarmEvent, PositionEvent } from '@/core/socket/socket_events';
import { createStore, useStore } from '@/core/state/store';
import { fleetNow } from '@/core/time/fleet_clock';
import type { Coordinate } from '@/platform/map/types';

import type { VehicleRecord } from '../api/vehicles';
import { useTracking } from '../live/tracking';
import { positionOf } from '../shared/vehicle_position';
import { alarmText, isAbout, placeOf, positionText, trackingText, withPosition, withTracking } from './news';
import { TrailKeeper, type Trail } from '../shared/trail';

export interface LogEntry {
  id: number;
  kind: 'POS' | 'TRK' | 'ALM';
  time: string;
  detail: string;
}

export interface LiveState {
  vehicle?: VehicleRecord;
  /** Where the map is to look; a new object each time, also for the same place. */
  target?: Coordinate;
  trail: Trail;
  /** Newest first. */
  log: readonly LogEntry[];
  /** When the server last told anything about the vehicle, in ms. */
  heardAt: number;
}

const LOG_LENGTH = 5;

/** One vehicle as replies and socket messages tell of it, whichever came last. */
export class LiveVehicle {
  private readonly keeper = new TrailKeeper();
  private entries = 0;
  readonly state = createStore<LiveState>({ trail: this.keeper.trail, log: [], heardAt: Date.now() });

  constructor(private readonly vindex: number) {}

  /** Hears the realtime socket until the function that it gives is called. */
  listen(tag: string) {
    const stops = [
      wsManager.onPosition((message) => this.isMine(message) && this.takePosition(message)),
      wsManager.onTracking((message) => this.isMine(message) && this.takeTracking(message)),
      wsManager.onAlarm((alarm) => isAbout(tag, alarm) && this.takeAlarm(alarm)),
    ];
    return () => stops.forEach((stop) => stop());
  }

  read(vehicle: VehicleRecord) {
    this.change({ vehicle, ...this.follow(placeOf(vehicle)), heardAt: Date.now() });
  }

  private isMine = ({ vindex }: PositionEvent) => vindex === this.vindex;

  private takePosition(message: PositionEvent) {
    const { vehicle } = this.state.get();
    const told = withPosition({ vindex: this.vindex }, message);
    this.change({
      vehicle: vehicle && withPosition(vehicle, message),
      ...this.follow(positionOf(told)),
      log: this.logged('POS', positionText(message)),
      heardAt: Date.now(),
    });
  }

  private takeTracking(message: PositionEvent) {
    const { vehicle } = this.state.get();
    const told = withTracking({ vindex: this.vindex }, message);
    this.change({
      vehicle: vehicle && withTracking(vehicle, message),
      ...this.follow(placeOf(told)),
      log: this.logged('TRK', trackingText(message)),
      heardAt: Date.now(),
    });
  }

  private takeAlarm(alarm: AlarmEvent) {
    const { vehicle } = this.state.get();
    this.change({
      vehicle: vehicle && { ...vehicle, alm: (vehicle.alm ?? 0) + 1 },
      log: this.logged('ALM', alarmText(alarm)),
    });
  }

  private follow(place: Coordinate | undefined): Partial<LiveState> {
    return place ? { target: { ...place }, trail: this.keeper.add(place) } : {};
  }

  private logged(kind: LogEntry['kind'], detail: string) {
    const entry = { id: ++this.entries, kind, time: fleetNow().toTimeString().slice(0, 8), detail };
    return [entry, ...this.state.get().log].slice(0, LOG_LENGTH);
  }

  private change(next: Partial<LiveState>) {
    this.state.set({ ...this.state.get(), ...next });
  }
}

/**
 * Follows a vehicle while the screen is open: reads it every few seconds while the screen is in view, and hears the
 * socket if wanted, also from behind another screen, so that the trail has no gap. Give the caller a `key` per vehicle.
 */
export function useLiveVehicle(vindex: number, tag: string, hearsSocket: boolean) {
  const [live] = useState(() => new LiveVehicle(vindex));
  const { vehicle, missing, failed, reload } = useTracking(vindex);
  useEffect(() => (hearsSocket ? live.listen(tag) : undefined), [live, tag, hearsSocket]);
  useEffect(() => {
    if (vehicle) live.read(vehicle);
  }, [live, vehicle]);
  return { ...useLatestInView(useStore(live.state)), missing, failed, reload };
}
