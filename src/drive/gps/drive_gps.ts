import type { TextKey } from '@/core/i18n';
import { Listeners, type Listener } from '@/core/state/listeners';
import { TONES } from '@/core/theme/tones';
import { device } from '@/platform/device';
import { position } from '@/platform/position';
import type { Fix } from '@/platform/position/types';

/** One fix of the phone's own receiver. */
export interface DriveGpsSample {
  latitude: number;
  longitude: number;
  /** km/h */
  speed: number;
  heading: number;
  /** Metres, as `accuracy`; an accuracy of 999 isn't known. */
  altitude: number;
  accuracy: number;
  timestamp: number;
}

export const UNKNOWN_ACCURACY = 999;

export const readFix = (fix: Fix): DriveGpsSample => ({
  latitude: fix.latitude,
  longitude: fix.longitude,
  speed: Math.max(0, (fix.speed ?? 0) * 3.6),
  heading: fix.heading ?? 0,
  altitude: fix.altitude ?? 0,
  accuracy: fix.accuracy || UNKNOWN_ACCURACY,
  timestamp: fix.timestamp ?? Date.now(),
});

const REASON = {
  title: 'GPS',
  message: "Autoriser l'accès au GPS pour le suivi de conduite ?",
  accept: 'OK',
  refuse: 'Annuler',
};

/** Keeps one watch on the phone's position, whoever listens. */
export class DriveGPSService {
  private readonly listeners = new Listeners<[DriveGpsSample]>('Position');
  private endWatch: (() => void) | undefined;
  private lastPosition: DriveGpsSample | undefined;
  private starting: Promise<boolean> | undefined;
  /** Ends a start that still waits for the permission, or for its first fix. */
  private cancel: (() => void) | undefined;

  get isRunning() {
    return this.endWatch !== undefined;
  }

  get last() {
    return this.lastPosition;
  }

  /** True with the first fix, false when it is refused, fails or is stopped before. A second start joins the first. */
  start(): Promise<boolean> {
    if (this.isRunning && !this.starting) return Promise.resolve(true);
    if (this.starting) return this.starting;
    const starting = new Promise<boolean>((answer) => {
      let cancelled = false;
      this.cancel = () => {
        cancelled = true;
        answer(false);
      };
      device.askLocationPermission(REASON).then(
        (granted) => {
          if (cancelled) return;
          if (!granted) return answer(false);
          this.endWatch = position.watch(
            (fix) => {
              this.take(fix);
              answer(true);
            },
            // It may still find the position later.
            () => answer(false),
          );
        },
        () => answer(false),
      );
    }).finally(() => {
      if (this.starting === starting) this.starting = undefined;
    });
    this.starting = starting;
    return starting;
  }

  stop() {
    this.cancel?.();
    this.cancel = undefined;
    this.starting = undefined;
    this.endWatch?.();
    this.endWatch = undefined;
  }

  /** Tells the last known position at once, and then each new one. */
  subscribe(listener: Listener<[DriveGpsSample]>): () => void {
    return this.lastPosition ? this.listeners.addWith(listener, this.lastPosition) : this.listeners.add(listener);
  }

  private take(fix: Fix) {
    this.lastPosition = readFix(fix);
    this.listeners.tell(this.lastPosition);
  }
}

export const driveGPS = new DriveGPSService();

export interface GpsQualityClass {
  /** Bars, from 0 to 4. */
  level: number;
  /** A text for `t`. */
  label: TextKey;
  color: string;
}

const CLASSES: readonly (GpsQualityClass & { upTo: number })[] = [
  { upTo: 5, level: 4, label: 'Excellent', color: TONES.green },
  { upTo: 15, level: 3, label: 'Good', color: TONES.blue },
  { upTo: 30, level: 2, label: 'Fair', color: TONES.amber },
  { upTo: 60, level: 1, label: 'Poor', color: TONES.red },
];
const NONE: GpsQualityClass = { level: 0, label: 'No GPS', color: TONES.gray };

/** How good a position is that is accurate to so many metres. */
export const gpsQuality = (accuracy: number): GpsQualityClass => CLASSES.find(({ upTo }) => accuracy <= upTo) ?? NONE;
