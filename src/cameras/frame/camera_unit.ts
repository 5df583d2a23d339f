import { RequestFailed } from '@/core/server/http';
import { whileCurrent } from '@/core/state/current';
import { msSince } from '@/core/time/since';
import { startCameraStream, stopCameraHistory, stopCameraStream } from '@/fleet/api/cameras';
import { appState } from '@/platform/app_state';

import { invalidateRegistry } from '../api/relay';

const RESEND_AFTER = 2000;
/** Nothing but a stop ends a live stream, so one that fails must outlast a tunnel or a server's restart. */
const STOP_AGAIN_AFTER = [2000, 5000, 15_000, 30_000, 60_000, 120_000];
/** So long a start waits for the answer to a stop, which would end it by arriving later. */
const STOP_AWAITED = 3000;
/** Nobody has picked a recording so soon after leaving for them. */
const PLAYBACK_BEGINS = 5000;
const SHARED_START = 10_000;
/** What a unit that starts all its cameras together takes as its channel and its count. */
const ALL_CAMERAS = [3, 2] as const;

const units = new Map<number, CameraUnit>();

/** A unit outlives its screens: two of them can be open, and its answers may come when none is. */
export function cameraUnit(vindex: number) {
  const known = units.get(vindex);
  const unit = known?.isOurs() ? known : new CameraUnit(vindex);
  units.set(vindex, unit);
  return unit;
}

/** Keeps a vehicle's camera unit from sending pictures that nobody looks at: they go over the customer's SIM card. */
export class CameraUnit {
  /** False once another account is signed in, or none, in whose name nothing may be sent. */
  readonly isOurs = whileCurrent();
  /** The screens that want pictures now; the last one to leave owes the stop. */
  readonly watchers = new Set<object>();
  /** Somebody has asked for pictures since the last stop. */
  mayStream = false;
  channels = 1;
  /** Since when the screen of its recordings is open. */
  playbackSince: number | undefined;

  private startsOut = 0;
  private isOvertaken = false;
  private readonly stopsOut = new Set<Promise<unknown>>();
  private nextStop: ReturnType<typeof setTimeout> | undefined;
  private sharedStartAt = 0;

  constructor(private readonly vindex: number) {}

  /** Until a stop is answered, the relay still lists what it is about to end. */
  async stopped() {
    if (!this.stopsOut.size) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    await Promise.race([Promise.all(this.stopsOut), new Promise((done) => (timer = setTimeout(done, STOP_AWAITED)))]);
    clearTimeout(timer);
  }

  /** A command without an answer goes a second time, while it is still `wanted`. */
  async start(wanted: () => boolean, channel: number, channels = this.channels) {
    try {
      return await this.sendStart(channel, channels);
    } catch (failure) {
      if (!isUnanswered(failure) || !wanted()) throw failure;
      await new Promise((done) => setTimeout(done, RESEND_AFTER));
      if (!wanted()) throw failure;
      return this.sendStart(channel, channels);
    }
  }

  /** For a unit with one command for all its cameras. Undefined where another channel has just sent it. */
  startMultiCameraUnit(wanted: () => boolean, force = false) {
    if (!force && msSince(this.sharedStartAt) < SHARED_START) return undefined;
    this.sharedStartAt = Date.now();
    return this.start(wanted, ...ALL_CAMERAS);
  }

  stop(failures = 0) {
    if (this.watchers.size || !this.isOurs()) return;
    clearTimeout(this.nextStop);
    this.mayStream = false;
    this.sharedStartAt = 0;
    this.isOvertaken = this.startsOut > 0;
    this.noteStop(stopCameraStream(this.vindex, this.channels).catch(() => this.stopAgain(failures)));
  }

  /** A recording has the address of the live picture, and would be taken for it until it has ended. */
  stopRecording(wanted: () => boolean) {
    this.noteStop(stopCameraHistory(this.vindex, wanted).catch(() => undefined));
  }

  private noteStop(answered: Promise<unknown>) {
    const stop = answered.then(() => {
      invalidateRegistry();
      this.stopsOut.delete(stop);
    });
    this.stopsOut.add(stop);
  }

  private stopAgain(failures: number) {
    this.mayStream = true;
    const delay = STOP_AGAIN_AFTER[failures];
    if (delay === undefined) return;
    clearTimeout(this.nextStop);
    // In the background Android runs no timer: the later tries wait for the user's return.
    if (!failures && appState.current() === 'background') this.stopLate(1);
    else this.nextStop = setTimeout(() => this.stopLate(failures + 1), delay);
  }

  private async sendStart(channel: number, channels: number) {
    this.mayStream = true;
    this.startsOut += 1;
    try {
      return await startCameraStream(this.vindex, channel, channels);
    } finally {
      invalidateRegistry();
      this.startsOut -= 1;
      // Two requests keep no order: the unit may have got this one after the stop.
      if (this.isOvertaken) this.mayStream = true;
      if (this.isOvertaken && !this.startsOut) {
        this.isOvertaken = false;
        this.stopLate();
      }
    }
  }

  /** While a recording may be playing, it stays owed until that screen is left. */
  private stopLate(failures = 0) {
    const isLent = this.playbackSince !== undefined && msSince(this.playbackSince) >= PLAYBACK_BEGINS;
    if (this.mayStream && !isLent) this.stop(failures);
  }
}

const isUnanswered = (failure: unknown) => failure instanceof RequestFailed && failure.status === undefined;
