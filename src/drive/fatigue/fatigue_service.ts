import { Listeners, type Listener } from '@/core/state/listeners';
import { msSince } from '@/core/time/since';

/** Over how many seconds PERCLOS, the share of samples with closed eyes, is taken. */
export const DMS_PERCLOS_WINDOW_S = 60;
/** The PERCLOS, in percent, from which the level is 1, and 2. */
export const DMS_PERCLOS_STAGE1 = 30;
export const DMS_PERCLOS_STAGE2 = 40;
/** Eyes closed without a break for so many seconds: level 3. */
export const DMS_EYES_CLOSED_CRITICAL_S = 3;
/** An eye whose height is a smaller part of its width than this is closed. */
export const DMS_EAR_THRESHOLD = 0.2;
/** Between two alerts that don't raise the level. */
export const DMS_ALERT_COOLDOWN_S = 5;

type FatigueAlert = 1 | 2 | 3;
export type FatigueLevel = 0 | FatigueAlert;

export interface FatigueResult {
  level: FatigueLevel;
  /** Percent of the last minute's samples with closed eyes. */
  perclos: number;
  /** Eye aspect ratio: an eye's height as a part of its width; 0 without a face. */
  ear: number;
  eyesClosed: boolean;
  eyesClosedDurationS: number;
  hasFace: boolean;
}

const NOTHING_SEEN: FatigueResult = {
  level: 0,
  perclos: 0,
  ear: 0,
  eyesClosed: false,
  eyesClosedDurationS: 0,
  hasFace: false,
};

/** Tells from the driver's eyes, sample by sample, how tired he is, and when he must be warned. */
class FatigueDetectorService {
  /** Oldest first. */
  private window: { at: number; closed: boolean }[] = [];
  private eyesClosedSince: number | undefined;
  /** Only rises until the next reset: the first alert of a higher level sounds at once, any other waits its turn. */
  private lastAlertLevel: FatigueLevel = 0;
  private lastAlertAt = 0;
  private lastResult = NOTHING_SEEN;
  private readonly resultListeners = new Listeners<[FatigueResult]>('Fatigue');
  private readonly alertListeners = new Listeners<[FatigueAlert]>('Fatigue alert');

  /** Takes what the camera sees now. */
  pushSample(ear: number, hasFace: boolean): FatigueResult {
    // A driver who nods off may leave the picture: that ends no run of closed eyes.
    if (!hasFace) return this.publish({ ...NOTHING_SEEN, perclos: this.computePerclos() });

    const now = Date.now();
    const eyesClosed = ear < DMS_EAR_THRESHOLD;
    this.window.push({ at: now, closed: eyesClosed });
    this.window = this.window.filter(({ at }) => msSince(at) <= DMS_PERCLOS_WINDOW_S * 1000);
    this.eyesClosedSince = eyesClosed ? Math.min(this.eyesClosedSince ?? now, now) : undefined;

    const eyesClosedDurationS = (now - (this.eyesClosedSince ?? now)) / 1000;
    const perclos = this.computePerclos();
    const level = levelOf(perclos, eyesClosedDurationS);
    const result = this.publish({ level, perclos, ear, eyesClosed, eyesClosedDurationS, hasFace });
    if (level !== 0 && this.shouldAlert(level, now)) this.alertListeners.tell(level);
    return result;
  }

  reset() {
    this.window = [];
    this.eyesClosedSince = undefined;
    this.lastAlertLevel = 0;
    this.lastAlertAt = 0;
    this.publish(NOTHING_SEEN);
  }

  getResult(): FatigueResult {
    return { ...this.lastResult };
  }

  /** Calls at once with the last result, and then after each sample. Gives what ends it. */
  subscribe(listener: Listener<[FatigueResult]>) {
    return this.resultListeners.addWith(listener, this.lastResult);
  }

  /** Calls with the level of each alert. Gives what ends it. */
  subscribeAlert(listener: Listener<[FatigueAlert]>) {
    return this.alertListeners.add(listener);
  }

  private publish(result: FatigueResult) {
    this.lastResult = result;
    this.resultListeners.tell(result);
    return result;
  }

  private computePerclos() {
    const closed = this.window.filter((sample) => sample.closed).length;
    return this.window.length && Math.round((closed * 100) / this.window.length);
  }

  private shouldAlert(level: FatigueAlert, now: number) {
    const isRise = level > this.lastAlertLevel;
    if (!isRise && msSince(this.lastAlertAt) < DMS_ALERT_COOLDOWN_S * 1000) return false;
    if (isRise) this.lastAlertLevel = level;
    this.lastAlertAt = now;
    return true;
  }
}

function levelOf(perclos: number, eyesClosedDurationS: number): FatigueLevel {
  if (eyesClosedDurationS >= DMS_EYES_CLOSED_CRITICAL_S) return 3;
  if (perclos >= DMS_PERCLOS_STAGE2) return 2;
  return perclos >= DMS_PERCLOS_STAGE1 ? 1 : 0;
}

export const fatigue = new FatigueDetectorService();
