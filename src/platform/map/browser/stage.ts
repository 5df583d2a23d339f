import type { Map as VectorMap } from 'maplibre-gl';

import type { Anchor, Coordinate, MarkerSign } from '../types';
import { Projection } from './projection';
import { SignPainter, type PlacedSign } from './signs';
import type { Spot } from './spot';

export interface SpotPose {
  coordinate: Coordinate;
  /** Milliseconds from the present place to `coordinate`; 0 jumps. */
  glide: number;
  anchor: Anchor;
  flat: boolean;
  rotation: number;
  opacity: number;
  /** Drawn on the canvas; the spot's element is then only what can be pressed. */
  sign: MarkerSign | undefined;
}

const SETTLE = 120;
const REACH = 24;
/** Resting signs are drawn this far beyond the view, so that a pan shows some before they must be drawn again. */
const BEYOND = 160;

/**
 * Where the markers stand over the map. A pan moves the stage as a whole and no marker; whatever glides or turns is
 * moved in one loop, which runs only while something does. MapLibre's own markers each listen to every move and have a
 * layer of their own on the graphics card, which thousands of them do not bear.
 */
export class Stage {
  readonly element = layer();
  /** For markers that lie under the signs. */
  readonly ground = layer();
  private readonly projection: Projection;
  /**
   * Most signs rest. Those that move are drawn on a canvas of their own, so that a step touches no other; they go back
   * all together once nothing moves any more.
   */
  private readonly resting = signCanvas(-BEYOND);
  private readonly underway = signCanvas(0);
  private underwayEmpty = true;
  private readonly painter = new SignPainter(() => this.changeSigns());
  private readonly spots = new Set<Spot>();
  private readonly signs = new Set<Spot>();
  private readonly byElement = new WeakMap<Element, Spot>();
  private readonly moving = new Set<Spot>();
  private readonly apart = new Set<Spot>();
  private frame = 0;
  private restingChanged = false;
  private underwayChanged = false;
  private settling: ReturnType<typeof setTimeout> | undefined;
  /** How far the stage has been moved since the markers were last placed one by one. */
  private shift = { x: 0, y: 0 };
  private placedAt = { zoom: NaN, bearing: 0, pitch: 0, center: { lng: 0, lat: 0 }, width: 0, height: 0 };

  constructor(readonly map: VectorMap) {
    this.projection = new Projection(map);
    map.getCanvasContainer().append(this.ground, this.resting, this.underway, this.element);
    map.on('move', this.follow);
    map.on('resize', this.follow);
    this.follow();
  }

  add(spot: Spot, element: HTMLElement) {
    this.spots.add(spot);
    this.byElement.set(element, spot);
  }

  remove(spot: Spot) {
    this.spots.delete(spot);
    this.moving.delete(spot);
    this.apart.delete(spot);
    if (this.signs.delete(spot)) this.changeSigns();
  }

  end() {
    cancelAnimationFrame(this.frame);
    clearTimeout(this.settling);
    this.moving.clear();
  }

  /** The marker that an event's target belongs to. */
  spotOf(target: EventTarget | null): Spot | undefined {
    let node = target instanceof Element ? target : null;
    while (node && node !== this.element) {
      const spot = this.byElement.get(node);
      if (spot) return spot;
      node = node.parentElement;
    }
    return undefined;
  }

  setMoving(spot: Spot) {
    this.moving.add(spot);
    if (this.apart.has(spot)) this.moveSigns();
    else this.changeSigns();
    this.apart.add(spot);
  }

  /** To be called when a sign looks different, has jumped, or is one no longer. */
  showSign(spot: Spot, shown: boolean) {
    if (shown) this.signs.add(spot);
    else this.signs.delete(spot);
    if (this.apart.has(spot)) this.moveSigns();
    else this.changeSigns();
  }

  /** Canvases are drawn once a frame, however many signs have changed; what can be pressed follows when all rests. */
  changeSigns() {
    this.restingChanged = true;
    this.wake();
  }

  /** A sign on its way has come far enough for another picture. */
  moveSigns() {
    this.underwayChanged = true;
    this.wake();
  }

  /** A coordinate in the stage's own points. */
  project(coordinate: Coordinate): { x: number; y: number } {
    const { x, y } = this.projection.project(coordinate);
    return { x: x - this.shift.x, y: y - this.shift.y };
  }

  /** Whether some of a sign's touch area can be seen. */
  isInSight(coordinate: Coordinate) {
    const { x, y } = this.projection.project(coordinate);
    const { width, height } = this.placedAt;
    return x > -REACH && y > -REACH && x < width + REACH && y < height + REACH;
  }

  private wake() {
    this.frame ||= requestAnimationFrame(this.step);
  }

  private readonly step = (now: number) => {
    this.frame = 0;
    for (const spot of this.moving) {
      if (!spot.advance(now)) this.moving.delete(spot);
    }
    if (!this.moving.size && this.apart.size) {
      this.apart.clear();
      this.restingChanged = true;
    }
    if (this.restingChanged) this.drawSigns();
    else if (this.underwayChanged) this.drawUnderway();
    if (this.moving.size) this.wake();
  };

  private drawSigns() {
    this.restingChanged = false;
    const { width, height, bearing } = this.placedAt;
    this.painter.draw(this.resting, this.placed(this.signs, false), {
      width: width + 2 * BEYOND,
      height: height + 2 * BEYOND,
      origin: { x: BEYOND, y: BEYOND },
      bearing,
    });
    this.drawUnderway();
    this.settling ??= setTimeout(this.settle, SETTLE);
  }

  private drawUnderway() {
    this.underwayChanged = false;
    if (this.underwayEmpty && !this.apart.size) return;
    this.underwayEmpty = !this.apart.size;
    const { width, height, bearing } = this.placedAt;
    this.painter.draw(this.underway, this.placed(this.apart, true), { width, height, origin: this.shift, bearing });
  }

  /** Of nameless signs on one spot, as on a car park seen from above, the last covers the others: only it is drawn. */
  private placed(spots: Iterable<Spot>, apart: boolean): Iterable<PlacedSign> {
    const placed = new Map<number | Spot, PlacedSign>();
    for (const spot of spots) {
      const sign = this.apart.has(spot) === apart ? spot.placedSign() : undefined;
      if (sign) placed.set(sign.sign.label ? spot : Math.round(sign.x / 2) * 65_536 + Math.round(sign.y / 2), sign);
    }
    return placed.values();
  }

  private readonly settle = () => {
    this.settling = undefined;
    if (this.map.isMoving()) {
      this.settling = setTimeout(this.settle, SETTLE);
      return;
    }
    for (const spot of this.signs) spot.settle();
  };

  private readonly follow = () => {
    const { map, placedAt } = this;
    this.projection.renew();
    const { clientWidth, clientHeight } = map.getContainer();
    const now = {
      zoom: map.getZoom(),
      bearing: map.getBearing(),
      pitch: map.getPitch(),
      center: map.getCenter(),
      width: clientWidth,
      height: clientHeight,
    };
    const { x, y } = map.project(placedAt.center);
    const shift = { x: Math.round(x - now.width / 2), y: Math.round(y - now.height / 2) };
    const onlyPanned =
      Math.abs(shift.x) < BEYOND &&
      Math.abs(shift.y) < BEYOND &&
      !now.pitch &&
      now.zoom === placedAt.zoom &&
      now.bearing === placedAt.bearing &&
      now.pitch === placedAt.pitch &&
      now.width === placedAt.width &&
      now.height === placedAt.height;
    this.shift = onlyPanned ? shift : { x: 0, y: 0 };
    const transform = `translate(${this.shift.x}px,${this.shift.y}px)`;
    for (const { style } of [this.ground, this.resting, this.element]) style.transform = transform;
    if (onlyPanned) {
      this.drawUnderway();
      return;
    }
    this.placedAt = now;
    for (const spot of this.spots) spot.place();
    // In this very frame: a frame later the signs would lag behind the streets.
    if (this.signs.size) this.drawSigns();
  };
}

function layer() {
  const element = document.createElement('div');
  element.className = 'map-stage';
  return element;
}

function signCanvas(edge: number) {
  const canvas = document.createElement('canvas');
  canvas.className = 'map-signs';
  canvas.style.left = canvas.style.top = `${edge}px`;
  return canvas;
}
