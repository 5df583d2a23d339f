import { createStore } from '@/core/state/store';

/** Milliseconds between two points at speed 1. */
const STEP = 200;

interface PlayerOptions {
  step?: number;
  /** Started on the last point, it begins at the first one. */
  startsOver?: boolean;
}

export type PlayerSpeed = 1 | 2 | 4 | 8;

export const nextSpeed = (speed: PlayerSpeed) => (speed === 8 ? 1 : speed * 2) as PlayerSpeed;

/** Goes through a list of points, one after the other. */
export class TracePlayer {
  /** Apart from each other, so that whoever shows only one is not drawn again for the other. */
  readonly index = createStore(0);
  readonly playing = createStore(false);
  private timer: ReturnType<typeof setInterval> | undefined;
  private readonly step: number;
  private readonly startsOver: boolean;

  constructor(
    private count: number,
    private speed: number,
    { step = STEP, startsOver = true }: PlayerOptions = {},
  ) {
    this.step = step;
    this.startsOver = startsOver;
  }

  /** The list has grown, or another one takes its place. */
  setCount(count: number) {
    this.count = count;
  }

  togglePlay() {
    if (this.playing.get()) return this.stop();
    if (!this.count) return;
    if (this.startsOver && this.index.get() >= this.count - 1) this.index.set(0);
    this.playing.set(true);
    this.startTimer();
  }

  stop() {
    clearInterval(this.timer);
    this.playing.set(false);
  }

  setSpeed(speed: number) {
    this.speed = speed;
    if (this.playing.get()) this.startTimer();
  }

  /** Neither starts nor stops it. */
  seek(index: number) {
    this.index.set(Math.max(0, Math.min(this.count - 1, Math.round(index))));
  }

  /** The user holds the cursor. */
  drag(index: number) {
    this.stop();
    this.seek(index);
  }

  /** How long the camera may take to a point before the next one comes. */
  get cameraMove() {
    return (0.75 * this.step) / this.speed;
  }

  private startTimer() {
    clearInterval(this.timer);
    this.timer = setInterval(() => {
      const next = this.index.get() + 1;
      if (next < this.count) this.index.set(next);
      else this.stop();
    }, this.step / this.speed);
  }
}
