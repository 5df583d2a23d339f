import { createStore } from '@/core/state/store';
import type { Geozone } from '@/fleet/api/geozones';
import type { Coordinate } from '@/platform/map/types';

import { prepareZones, zoneAt, type PreparedZone } from '../geo/prepared_zones';
import { warn } from '../sound/warnings';
import { BLUE, GRAY, type Journal } from './journal';

/** Tells when the vehicle comes into a geozone and when it leaves the last one. */
export class ZoneWatch {
  private zones: readonly PreparedZone<Geozone>[] = [];
  /** Which held the last position. */
  readonly current = createStore<Geozone | undefined>(undefined);

  constructor(private readonly journal: Journal) {}

  get isEmpty() {
    return !this.zones.length;
  }

  watch(zones: readonly Geozone[]) {
    this.zones = prepareZones(zones);
  }

  check({ latitude, longitude }: Coordinate) {
    if (this.isEmpty) return;
    const left = this.current.get()?.name ?? '';
    const zone = zoneAt(latitude, longitude, this.zones);
    this.current.set(zone);
    // Zones that adjoin under one name are one to the driver; from one straight into another he needs no telling.
    if (left === (zone?.name ?? '')) return;
    if (!zone) this.journal.add('ZONE', `← ${left}`, GRAY);
    else if (!left) {
      this.journal.add('ZONE', `→ ${zone.name}${zone.max_speed ? ` (${zone.max_speed} km/h)` : ''}`, BLUE);
      warn('zoneEntered');
    }
  }
}
