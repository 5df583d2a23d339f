import { msSince } from '@/core/time/since';
import type { VehicleRecord } from '@/fleet/api/vehicles';
import { appState } from '@/platform/app_state';
import { position } from '@/platform/position';

import { driveGPS, readFix, type DriveGpsSample } from '../gps/drive_gps';

const EVERY = 1000;
/** An older position says nothing of where the phone is now, nor how fast. */
const RECENT = 60_000;

/** The phone in the place of a tracker. */
export class PhoneFeed {
  private readonly stops: (() => void)[];
  private last = { timestamp: 0, at: -Infinity };
  private isOver = false;
  private stopFilling = () => {};

  constructor(private readonly take: (record: VehicleRecord, accuracy: number) => void) {
    let isRemembered = true;
    this.stops = [
      driveGPS.subscribe((sample) => {
        if (!isRemembered || msSince(sample.timestamp) < RECENT) this.hear(sample);
      }),
    ];
    isRemembered = false;
  }

  /** Tells whether the phone may be located, and was. */
  async start() {
    const isLocated = await driveGPS.start();
    if (this.isOver) return isLocated;
    this.fillPauses();
    // A refused watch stays silent for good, though the user may have allowed it in the settings since.
    this.stops.push(
      appState.subscribe((state) => state === 'active' && this.fillPauses()),
      () => this.stopFilling(),
    );
    return isLocated;
  }

  stop() {
    this.isOver = true;
    for (const stop of this.stops) stop();
    driveGPS.stop();
  }

  /** The service tells of movements alone: whoever stops at a light would keep his last speed. */
  private fillPauses() {
    this.stopFilling();
    this.stopFilling = position.watch(
      (fix) => {
        if (msSince(this.last.at) >= EVERY) this.hear(readFix(fix));
      },
      () => {},
      0,
    );
  }

  private hear(sample: DriveGpsSample) {
    if (sample.timestamp === this.last.timestamp) return;
    this.last = { timestamp: sample.timestamp, at: Date.now() };
    this.take(readSample(sample), sample.accuracy);
  }
}

const readSample = ({ latitude, longitude, speed, heading }: DriveGpsSample): VehicleRecord => ({
  vindex: -1,
  lt: latitude,
  lg: longitude,
  spe: speed,
  dir: heading,
  cnx: 1,
  pw: { acc: 1, eng: 1, gprs: 1, vbatt: 0 },
});
