import type { Camera, Region } from '@/platform/map/types';

/** Where the map stands, as its readout tells it. */
export interface Readout {
  /** With one decimal. */
  zoom: number;
  /** Whole metres. */
  altitude: number;
}

/** Up to this zoom neighbouring vehicles are shown as one bubble. */
export const CLUSTER_ZOOM = 12;

const EQUATOR = 40075016.686;

/** Maps that don't know their altitude get the ground width of one tile. */
export function readoutOf({ zoom = 0, altitude }: Pick<Camera, 'zoom' | 'altitude'>, latitude: number): Readout {
  const tile = ((EQUATOR * Math.cos((latitude * Math.PI) / 180)) / 2 ** (zoom + 8)) * 256;
  return { zoom: Math.round(zoom * 10) / 10, altitude: Math.round(altitude ?? tile) };
}

export const altitudeText = (altitude: number) =>
  altitude > 1000 ? `${(altitude / 1000).toFixed(1)} km` : `${altitude} m`;

/** The zoom at which a map of this width shows the region. */
export const zoomOf = ({ longitudeDelta }: Region, width: number) => Math.log2(((width / 256) * 360) / longitudeDelta);
