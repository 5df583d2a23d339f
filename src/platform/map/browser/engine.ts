import type { LngLatBounds, Map as VectorMap, StyleSpecification } from 'maplibre-gl';
import { createContext, use } from 'react';

import type { Bounds, Coordinate, MapHandle, MapType, MapViewProps, Region } from '../types';
import { boxAround, WindowStore } from '../window';
import { fetchMissingData } from './missing_data';
import { Shapes } from './overlay';
import { listenForPresses } from './presses';
import { addSheet } from './sheet';
import { keepSize } from './size';
import { Stage } from './stage';
import { emptyStyle, loadStyle, trafficLayers } from './styles';

type Library = typeof import('maplibre-gl');

/** The library counts zooms on tiles of 512 points, the application on tiles of 256. */
const ZOOM_SHIFT = 1;
const RETRY = 8000;

type MapEvents = Pick<MapViewProps, 'onPress' | 'onLongPress' | 'onPanDrag' | 'onRegionChangeComplete'>;

export interface MapLook {
  type: MapType;
  dark: boolean;
  traffic: boolean;
}

/** One map in the page, without React. */
export class MapEngine implements MapHandle {
  readonly map: VectorMap;
  readonly stage: Stage;
  readonly shapes: Shapes;
  readonly window = new WindowStore();
  readonly callouts = new OpenCallout();
  private events: MapEvents = {};
  private look: MapLook | undefined;
  private style: StyleSpecification | undefined;
  private retry: ReturnType<typeof setTimeout> | undefined;
  private readonly endPresses: () => void;
  private readonly endSizing: () => void;
  private readonly endFetching: () => void;

  constructor(library: Library, host: HTMLElement, region: Region, dark: boolean) {
    addSheet();
    const { southWest, northEast } = boundsOf(region);
    this.map = new library.Map({
      container: host,
      style: emptyStyle(dark),
      bounds: [southWest.longitude, southWest.latitude, northEast.longitude, northEast.latitude],
      attributionControl: false,
      renderWorldCopies: false,
      maxZoom: 20,
      fadeDuration: 150,
      trackResize: false,
    });
    this.map.addControl(new library.AttributionControl({ compact: false }), 'bottom-left');
    this.stage = new Stage(this.map);
    this.shapes = new Shapes(this.map);
    this.map.on('move', this.showWindow);
    this.map.on('moveend', this.reportRegion);
    this.map.on('drag', () => this.events.onPanDrag?.());
    this.endPresses = listenForPresses(this.map, this.stage, this.shapes, {
      onPress: (coordinate) => this.events.onPress?.(coordinate),
      onLongPress: (coordinate) => this.events.onLongPress?.(coordinate),
      onAnyPress: (target) => this.callouts.closeUnless(this.stage.spotOf(target)),
    });
    this.endFetching = fetchMissingData(this.map, RETRY);
    this.showWindow();
    this.endSizing = keepSize(this.map, () => this.animateToRegion(region, 0));
  }

  remove() {
    clearTimeout(this.retry);
    this.endSizing();
    this.endFetching();
    this.endPresses();
    this.stage.end();
    this.shapes.end();
    this.look = undefined;
    this.map.remove();
  }

  /** Called with the newest handlers at every drawing. */
  listen(events: MapEvents) {
    this.events = events;
  }

  setLook(look: MapLook) {
    const before = this.look;
    this.look = look;
    if (before?.type !== look.type || before.dark !== look.dark) void this.dress(look);
    else this.showTraffic();
  }

  setGestures(on: boolean, turnable: boolean) {
    const { map } = this;
    const handlers = [
      map.dragPan,
      map.scrollZoom,
      map.boxZoom,
      map.dragRotate,
      map.keyboard,
      map.doubleClickZoom,
      map.touchZoomRotate,
      map.touchPitch,
    ];
    for (const handler of handlers) {
      if (on) handler.enable();
      else handler.disable();
    }
    if (!turnable) map.dragRotate.disable();
    for (const handler of [map.keyboard, map.touchZoomRotate]) {
      if (turnable) handler.enableRotation();
      else handler.disableRotation();
    }
    map.getContainer().classList.toggle('map-still', !on);
  }

  animateToRegion(region: Region, duration = 500) {
    this.showBox(boundsOf(region), { top: 0, right: 0, bottom: 0, left: 0 }, duration);
  }

  fitToCoordinates(coordinates: readonly Coordinate[], margins: Margins, animated = true) {
    const box = boxAround(coordinates);
    if (box) this.showBox(box, margins, animated ? 500 : 0);
  }

  getCamera() {
    const { lat, lng } = this.map.getCenter();
    return Promise.resolve({
      center: { latitude: lat, longitude: lng },
      zoom: this.map.getZoom() + ZOOM_SHIFT,
      altitude: undefined,
    });
  }

  animateCamera({ center, zoom }: { center?: Coordinate; zoom?: number }, duration = 500) {
    this.map.easeTo({
      ...(center ? { center: [center.longitude, center.latitude] } : {}),
      ...(zoom === undefined ? {} : { zoom: zoom - ZOOM_SHIFT }),
      duration,
      // A camera that follows step by step would otherwise halt at each one.
      ...(duration <= 200 ? { easing: (part: number) => part } : {}),
    });
  }

  getBounds() {
    return Promise.resolve(corners(this.map.getBounds()));
  }

  readonly reportRegion = () => {
    const { northEast, southWest } = corners(this.map.getBounds());
    this.events.onRegionChangeComplete?.({
      latitude: (northEast.latitude + southWest.latitude) / 2,
      longitude: (northEast.longitude + southWest.longitude) / 2,
      latitudeDelta: northEast.latitude - southWest.latitude,
      longitudeDelta: northEast.longitude - southWest.longitude,
    });
  };

  private readonly showWindow = () => {
    this.window.show(corners(this.map.getBounds()), this.map.getZoom() + ZOOM_SHIFT);
  };

  private showBox({ southWest, northEast }: Bounds, margins: Margins, duration: number) {
    const { clientWidth, clientHeight } = this.map.getContainer();
    // Margins made for a whole screen would leave nothing of a small map.
    const shrink = Math.min(
      1,
      (clientWidth * 0.7) / Math.max(1, margins.left + margins.right),
      (clientHeight * 0.7) / Math.max(1, margins.top + margins.bottom),
    );
    this.map.fitBounds([southWest.longitude, southWest.latitude, northEast.longitude, northEast.latitude], {
      padding: {
        top: margins.top * shrink,
        right: margins.right * shrink,
        bottom: margins.bottom * shrink,
        left: margins.left * shrink,
      },
      duration,
      linear: true,
    });
  }

  private async dress(look: MapLook) {
    clearTimeout(this.retry);
    try {
      const style = await loadStyle(look.type, look.dark);
      if (this.look !== look && !(this.look?.type === look.type && this.look.dark === look.dark)) return;
      this.style = style;
      this.map.setStyle(style, { diff: false });
      this.map.once('style.load', () => this.showTraffic());
    } catch {
      if (this.look) this.retry = setTimeout(() => this.look && void this.dress(this.look), RETRY);
    }
  }

  private showTraffic() {
    for (const layer of this.style ? trafficLayers(this.style) : []) {
      if (this.map.getLayer(layer)) {
        this.map.setLayoutProperty(layer, 'visibility', this.look?.traffic ? 'visible' : 'none');
      }
    }
  }
}

type Margins = Parameters<MapHandle['fitToCoordinates']>[1];

function boundsOf({ latitude, longitude, latitudeDelta, longitudeDelta }: Region): Bounds {
  return {
    northEast: { latitude: Math.min(85, latitude + latitudeDelta / 2), longitude: longitude + longitudeDelta / 2 },
    southWest: { latitude: Math.max(-85, latitude - latitudeDelta / 2), longitude: longitude - longitudeDelta / 2 },
  };
}

function corners(bounds: LngLatBounds): Bounds {
  return {
    northEast: { latitude: bounds.getNorth(), longitude: bounds.getEast() },
    southWest: { latitude: bounds.getSouth(), longitude: bounds.getWest() },
  };
}

/** A map shows one callout at a time. */
class OpenCallout {
  private open: object | undefined;
  private readonly listeners = new Set<() => void>();

  readonly get = () => this.open;

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  show(owner: object | undefined) {
    if (this.open === owner) return;
    this.open = owner;
    for (const listener of this.listeners) listener();
  }

  closeUnless(owner: object | undefined) {
    if (this.open !== owner) this.show(undefined);
  }
}

export const EngineContext = createContext<MapEngine | undefined>(undefined);

export function useEngine(): MapEngine {
  const engine = use(EngineContext);
  if (!engine) throw new Error('Markers and shapes stand inside a MapView.');
  return engine;
}
