import type { Coordinate } from '@/platform/map/types';

import { findApproachingSigns, SIGN_META, type RoadSign } from '../signs/road_signs';
import type { Journal } from './journal';

const AGAIN_AFTER = 30_000;

/** Tells of the nearest road sign ahead. */
export class SignWatch {
  private signs: readonly RoadSign[] = [];
  /** When each was told last. Of two that stand close together, each may be the nearest in turn. */
  private readonly told = new Map<string, number>();

  constructor(private readonly journal: Journal) {}

  watch(signs: readonly RoadSign[]) {
    this.signs = signs;
  }

  check({ latitude, longitude }: Coordinate, heading: number, speed: number) {
    if (!this.signs.length) return;
    const [next] = findApproachingSigns(latitude, longitude, heading, speed, this.signs);
    if (!next) return;
    const sign = `${next.type}-${next.lat.toFixed(4)}`;
    const now = Date.now();
    if (now - (this.told.get(sign) ?? 0) < AGAIN_AFTER) return;
    this.told.set(sign, now);
    const meta = SIGN_META[next.type];
    if (meta) this.journal.add('SIGN', `${meta.label} à ${next.distance.toFixed(0)}m`, meta.color);
  }
}
