import type { Map as VectorMap } from 'maplibre-gl';

import type { Anchor, Coordinate, MarkerSign } from '../../map.types';
import { SignCanvas } from './signs';
import { Spot } from './spot';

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

/**
 * Where the markers stand over the map. A pan moves the stage as a whole and no marker; whatever glides or turns is
 * moved in one loop, which runs only while something does. MapLibre's own markers each listen to every move and have a
 * layer of their own on the graphics card, which thousands of them do not bear.
 */
export class Stage {
  readonly element = document.createElement('div');
  private readonly canvas = new SignCanvas();
  private readonly spots = new Set<Spot>();
  private readonly signs = new Set<Spot>();
  private readonly byElement = new WeakMap<Element, Spot>();
  private readonly moving = new Set<Spot>();
  private frame = 0;
  private signsChanged = false;
  private settling: ReturnType<typeof setTimeout> | undefined;
  /** How far the stage has been moved since the markers were last placed one by one. */
  private shift = { x: 0, y: 0 };
  private placedAt = { zoom: NaN, bearing: 0, pitch: 0, center: { lng: 0, lat: 0 }, width: 0, height: 0 };

  constructor(readonly map: VectorMap) {
    this.element.className = 'map-stage';
    map.getCanvasContainer().append(this.canvas.element, this.element);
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
    this.wake();
  }

  showSign(spot: Spot, shown: boolean) {
    if (shown) this.signs.add(spot);
    else if (!this.signs.delete(spot)) return;
    this.changeSigns();
  }

  /** The canvas is drawn once a frame, however many signs have changed; what can be pressed follows when all rests. */
  changeSigns() {
    this.signsChanged = true;
    this.wake();
  }

  /** A coordinate in the stage's own points. */
  project({ latitude, longitude }: Coordinate): { x: number; y: number } {
    const { x, y } = this.map.project([longitude, latitude]);
    return { x: x - this.shift.x, y: y - this.shift.y };
  }

  private wake() {
    this.frame ||= requestAnimationFrame(this.step);
  }

  private readonly step = (now: number) => {
    this.frame = 0;
    for (const spot of this.moving) {
      if (!spot.advance(now)) this.moving.delete(spot);
    }
    if (this.signsChanged) this.drawSigns();
    if (this.moving.size) this.wake();
  };

  private drawSigns() {
    this.signsChanged = false;
    const { width, height, bearing } = this.placedAt;
    this.canvas.draw(this.placedSigns(), width, height, bearing);
    this.settling ??= setTimeout(this.settle, SETTLE);
  }

  private *placedSigns() {
    for (const spot of this.signs) {
      const placed = spot.placedSign();
      if (placed) yield placed;
    }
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
    const { clientWidth, clientHeight } = map.getContainer();
    const now = {
      zoom: map.getZoom(),
      bearing: map.getBearing(),
      pitch: map.getPitch(),
      center: map.getCenter(),
      width: clientWidth,
      height: clientHeight,
    };
    const onlyPanned =
      !now.pitch &&
      now.zoom === placedAt.zoom &&
      now.bearing === placedAt.bearing &&
      now.pitch === placedAt.pitch &&
      now.width === placedAt.width &&
      now.height === placedAt.height;
    if (onlyPanned) {
      const { x, y } = map.project(placedAt.center);
      this.shift = { x: Math.round(x - now.width / 2), y: Math.round(y - now.height / 2) };
    } else {
      this.shift = { x: 0, y: 0 };
      this.placedAt = now;
      for (const spot of this.spots) spot.place();
    }
    this.element.style.transform = `translate(${this.shift.x}px,${this.shift.y}px)`;
    // In this very frame: a frame later the signs would lag behind the streets.
    if (this.signs.size) this.drawSigns();
  };
}
