import { createStore } from '@/core/state/store';
import type { Coordinate, MapHandle, Region } from '@/platform/map/types';

import type { VehicleRecord } from '../../api/vehicles';
import { isAboveSheet, positionOf } from '../../shared/vehicle_position';
import { readoutOf, type Readout } from './readout';
import { DEFAULT_REGION } from './stored_view';

const FIT_MARGINS = { top: 140, right: 95, bottom: 100, left: 60 };
/** Closer than this a followed vehicle keeps the user's zoom. */
const FOLLOW_FROM = 14;
const FOLLOW_ZOOM = 15;

/** Moves the live map, and knows where it rests. */
export class MapCamera {
  readonly readout = createStore<Readout>({ zoom: 0, altitude: 0 });
  /** As the map reported it at the end of its last move. */
  region: Region = DEFAULT_REGION;
  private map: MapHandle | null = null;

  readonly attach = (map: MapHandle | null) => {
    this.map = map;
  };

  rested(region: Region) {
    this.region = region;
    this.map?.getCamera().then(
      (camera) => {
        if (this.region === region) this.readout.set(readoutOf(camera, region.latitude));
      },
      () => undefined,
    );
  }

  /** `down` puts the place that many degrees above the middle, clear of what covers the map's lower part. */
  show({ latitude, longitude }: Coordinate, span: number, { down = 0, duration = 500 } = {}) {
    this.map?.animateToRegion(
      { latitude: latitude - down, longitude, latitudeDelta: span, longitudeDelta: span },
      duration,
    );
  }

  /** Above the information sheet. */
  showSelected = (vehicle: VehicleRecord) => this.showVehicle(vehicle, 0.01, 0.0025);

  showVehicle(vehicle: VehicleRecord, span: number, down = 0) {
    const place = positionOf(vehicle);
    if (place) this.show(place, span, { down });
  }

  /** Brings a vehicle that has left the free part of the map back into it. */
  keepAboveSheet(vehicle: VehicleRecord) {
    const place = positionOf(vehicle);
    const { region } = this;
    if (!place || isAboveSheet(place, region)) return;
    this.map?.animateToRegion(
      { ...region, latitude: place.latitude - 0.25 * region.latitudeDelta, longitude: place.longitude },
      400,
    );
  }

  fit(vehicles: readonly VehicleRecord[]) {
    const places = vehicles.flatMap((vehicle) => positionOf(vehicle) ?? []);
    const [first, second] = places;
    if (first && !second) this.show(first, 0.02, { duration: 400 });
    else if (second) this.map?.fitToCoordinates(places, FIT_MARGINS, true);
  }

  async follow(vehicle: VehicleRecord) {
    const center = positionOf(vehicle);
    if (!center) return;
    const zoom = await this.zoom();
    this.map?.animateCamera(
      { center, ...(zoom !== undefined && zoom >= FOLLOW_FROM ? {} : { zoom: FOLLOW_ZOOM }) },
      500,
    );
  }

  async zoomBy(steps: number) {
    const zoom = await this.zoom();
    if (zoom !== undefined) this.map?.animateCamera({ zoom: zoom + steps }, 300);
  }

  home() {
    this.map?.animateToRegion(DEFAULT_REGION, 500);
  }

  private async zoom() {
    return (await this.map?.getCamera().catch(() => undefined))?.zoom;
  }
}
