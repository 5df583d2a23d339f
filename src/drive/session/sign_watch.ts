import type { Coordinate } from '@/platform/map/types';

import { findApproachingSigns, SIGN_META, type RoadSign } from '../signs/road_signs';
import type { Journal } from './journal';

/** Tells of the nearest road sign ahead. Of two that stand close together, each may be the nearest in turn. */
export class SignWatch {
  private signs: readonly RoadSign[] = [];

  constructor(private readonly journal: Journal) {}

  watch(signs: readonly RoadSign[]) {
    this.signs = signs;
  }

  check({ latitude, longitude }: Coordinate, heading: number, speed: number) {
    if (!this.signs.length) return;
    const [next] = findApproachingSigns(latitude, longitude, heading, speed, this.signs);
    const meta = next && SIGN_META[next.type];
    if (!meta) return;
    const sign = `${next.type} ${next.lat.toFixed(4)}`;
    this.journal.addOnceInAWhile(sign, 'SIGN', `${meta.label} à ${next.distance.toFixed(0)}m`, meta.color);
  }
}
