import type { Coordinate } from '../types';
import type { PlacedSign } from './signs';
import type { SpotPose, Stage } from './stage';

/** From one value to another over a time. */
interface Course<Value> {
  from: Value;
  to: Value;
  start: number;
  duration: number;
}

const partOf = ({ start, duration }: Course<unknown>, now: number) =>
  Math.min(1, Math.max(0, (now - start) / duration));

/** One marker's place on the stage. */
export class Spot {
  at: Coordinate = { latitude: 0, longitude: 0 };
  press: () => void = () => undefined;
  element: HTMLElement | undefined;
  private pose: SpotPose | undefined;
  private heading = 0;
  private glide: Course<Coordinate> | undefined;
  private turn: Course<number> | undefined;
  private drawnAt = { x: NaN, y: NaN };
  private pressedAt: string | undefined;

  constructor(private readonly stage: Stage) {}

  attach(element: HTMLElement) {
    this.element = element;
    this.stage.add(this, element);
    return () => {
      this.element = undefined;
      this.pose = undefined;
      this.stage.remove(this);
    };
  }

  onPress(press: () => void) {
    this.press = press;
  }

  take(pose: SpotPose) {
    const before = this.pose;
    this.pose = pose;
    const to = pose.coordinate;
    if (!before || before.coordinate.latitude !== to.latitude || before.coordinate.longitude !== to.longitude) {
      if (before && pose.glide) {
        this.glide = { from: this.at, to, start: performance.now(), duration: pose.glide };
        this.stage.setMoving(this);
      } else {
        this.glide = undefined;
        this.at = to;
      }
    }
    if (pose.sign) this.takeHeading(pose.sign.heading, before?.sign ? (pose.sign.turn ?? 0) : 0);
    // After a glide or turn has begun, so that the sign is drawn among those that move.
    if (pose.sign || before?.sign) this.stage.showSign(this, Boolean(pose.sign));
    this.place();
  }

  /** Moves on to this moment; false when there is nothing more to do. */
  advance(now: number): boolean {
    if (this.glide) {
      const { from, to } = this.glide;
      const part = partOf(this.glide, now);
      this.at = {
        latitude: from.latitude + (to.latitude - from.latitude) * part,
        longitude: from.longitude + (to.longitude - from.longitude) * part,
      };
      if (part === 1) this.glide = undefined;
      if (this.pose?.sign) this.moveSign();
      else this.place();
    }
    if (this.turn) {
      const part = partOf(this.turn, now);
      this.heading = this.turn.from + (this.turn.to - this.turn.from) * part;
      if (part === 1) this.turn = undefined;
      this.stage.moveSigns();
    }
    return Boolean(this.glide ?? this.turn);
  }

  stand(at: Coordinate) {
    this.glide = undefined;
    this.at = at;
    this.place();
  }

  place() {
    if (!this.pose || !this.element || this.pose.sign) return;
    const { anchor, flat, rotation } = this.pose;
    const { map } = this.stage;
    const { x, y } = this.stage.project(this.at);
    const turn = rotation - (flat ? map.getBearing() : 0);
    const tilt = flat ? map.getPitch() : 0;
    const { style } = this.element;
    style.transformOrigin = `${anchor.x * 100}% ${anchor.y * 100}%`;
    style.transform =
      `translate(${x.toFixed(1)}px,${y.toFixed(1)}px) translate(${-anchor.x * 100}%,${-anchor.y * 100}%)` +
      (tilt ? ` rotateX(${tilt}deg)` : '') +
      (turn ? ` rotate(${turn}deg)` : '');
  }

  placedSign(): PlacedSign | undefined {
    if (!this.pose?.sign) return undefined;
    const { x, y } = this.stage.project(this.at);
    this.drawnAt = { x, y };
    return { sign: this.pose.sign, heading: this.heading, opacity: this.pose.opacity, x, y };
  }

  /** Puts the element that takes the presses under the sign. */
  settle() {
    if (!this.element) return;
    const { x, y } = this.stage.project(this.at);
    // The browser adds up all areas that can be touched at every change; those out of sight would cost for nothing.
    const place = this.stage.isInSight(this.at) ? `${Math.round(x)}px,${Math.round(y)}px` : '';
    if (place === this.pressedAt) return;
    this.pressedAt = place;
    this.element.style.display = place ? '' : 'none';
    this.element.style.left = `${Math.round(x)}px`;
    this.element.style.top = `${Math.round(y)}px`;
  }

  private takeHeading(heading: number, duration: number) {
    const aim = this.turn?.to ?? this.heading;
    if (heading === aim) return;
    if (!duration) {
      this.turn = undefined;
      this.heading = heading;
      return;
    }
    this.turn = { from: this.heading, to: heading, start: performance.now(), duration };
    this.stage.setMoving(this);
  }

  /** A vehicle seen from far above takes a while to cross half a point; until then the picture stays. */
  private moveSign() {
    const { x, y } = this.stage.project(this.at);
    if (Math.abs(x - this.drawnAt.x) + Math.abs(y - this.drawnAt.y) >= 0.5) this.stage.moveSigns();
  }
}
