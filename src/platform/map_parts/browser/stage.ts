import type { Map as VectorMap, Point } from 'maplibre-gl';

import type { Anchor, Coordinate } from '../../map.types';

export interface SpotPose {
  coordinate: Coordinate;
  /** Milliseconds from the present place to `coordinate`; 0 jumps. */
  glide: number;
  anchor: Anchor;
  flat: boolean;
  rotation: number;
}

interface Glide {
  from: Coordinate;
  to: Coordinate;
  start: number;
  duration: number;
}

/**
 * Where the markers' elements stand over the map. A pan moves the stage as a whole and no marker; markers that glide
 * are moved in one loop, which runs only while there are any. MapLibre's own markers each listen to every move and have
 * a layer of their own on the graphics card, which thousands of them do not bear.
 */
export class Stage {
  readonly element = document.createElement('div');
  private readonly spots = new Set<Spot>();
  private readonly byElement = new WeakMap<Element, Spot>();
  private readonly gliding = new Map<Spot, Glide>();
  private frame = 0;
  /** How far the stage has been moved since the markers were last placed one by one. */
  private shift = { x: 0, y: 0 };
  private placedAt = { zoom: NaN, bearing: 0, pitch: 0, center: { lng: 0, lat: 0 }, width: 0, height: 0 };

  constructor(readonly map: VectorMap) {
    this.element.className = 'map-stage';
    map.getCanvasContainer().append(this.element);
    map.on('move', this.follow);
    map.on('resize', this.follow);
  }

  add(spot: Spot, element: HTMLElement) {
    this.spots.add(spot);
    this.byElement.set(element, spot);
  }

  remove(spot: Spot) {
    this.spots.delete(spot);
    this.gliding.delete(spot);
  }

  end() {
    cancelAnimationFrame(this.frame);
    this.gliding.clear();
  }

  /** The marker that an event's target belongs to. */
  spotOf(target: EventTarget | null): Spot | undefined {
    for (
      let node = target instanceof Element ? target : null;
      node && node !== this.element;
      node = node.parentElement
    ) {
      const spot = this.byElement.get(node);
      if (spot) return spot;
    }
    return undefined;
  }

  glide(spot: Spot, to: Coordinate, duration: number) {
    if (!duration) {
      this.gliding.delete(spot);
      spot.stand(to);
      return;
    }
    this.gliding.set(spot, { from: spot.at, to, start: performance.now(), duration });
    this.frame ||= requestAnimationFrame(this.step);
  }

  /** A coordinate in the stage's own points. */
  project({ latitude, longitude }: Coordinate): { x: number; y: number } {
    const { x, y }: Point = this.map.project([longitude, latitude]);
    return { x: x - this.shift.x, y: y - this.shift.y };
  }

  private readonly step = (now: number) => {
    this.frame = 0;
    for (const [spot, { from, to, start, duration }] of this.gliding) {
      const part = Math.min(1, Math.max(0, (now - start) / duration));
      if (part === 1) this.gliding.delete(spot);
      spot.stand(
        part === 1
          ? to
          : {
              latitude: from.latitude + (to.latitude - from.latitude) * part,
              longitude: from.longitude + (to.longitude - from.longitude) * part,
            },
      );
    }
    if (this.gliding.size) this.frame = requestAnimationFrame(this.step);
  };

  private readonly follow = () => {
    const { map, placedAt } = this;
    const canvas = map.getCanvas();
    const now = {
      zoom: map.getZoom(),
      bearing: map.getBearing(),
      pitch: map.getPitch(),
      center: map.getCenter(),
      width: canvas.clientWidth,
      height: canvas.clientHeight,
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
  };
}

/** One marker's place. */
export class Spot {
  at: Coordinate = { latitude: 0, longitude: 0 };
  element: HTMLElement | undefined;
  press: () => void = () => undefined;
  private pose: SpotPose | undefined;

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

  take(pose: SpotPose) {
    const before = this.pose;
    this.pose = pose;
    const moved =
      before?.coordinate.latitude !== pose.coordinate.latitude ||
      before.coordinate.longitude !== pose.coordinate.longitude;
    if (moved) this.stage.glide(this, pose.coordinate, before ? pose.glide : 0);
    else this.place();
  }

  onPress(press: () => void) {
    this.press = press;
  }

  stand(at: Coordinate) {
    this.at = at;
    this.place();
  }

  place() {
    if (!this.pose || !this.element) return;
    const { anchor, flat, rotation } = this.pose;
    const { map } = this.stage;
    const { x, y } = this.stage.project(this.at);
    const turn = rotation - (flat ? map.getBearing() : 0);
    const tilt = flat ? map.getPitch() : 0;
    this.element.style.transform = `translate(${x.toFixed(1)}px,${y.toFixed(1)}px) ${pageTransform(anchor, turn, tilt)}`;
  }
}

function pageTransform(anchor: Anchor, turn: number, tilt: number) {
  const tilted = tilt ? `rotateX(${tilt}deg) ` : '';
  const turned = turn ? `rotate(${turn}deg) ` : '';
  const centred = anchor.x === 0.5 && anchor.y === 0.5;
  return tilted + turned + (centred ? '' : `translate(${(0.5 - anchor.x) * 100}%,${(0.5 - anchor.y) * 100}%)`);
}
