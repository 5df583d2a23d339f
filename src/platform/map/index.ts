import { MarkerLayer } from './layer';
import { Marker } from './marker';
import { Polyline } from './polyline';
import { Circle, Polygon } from './shapes';
import type { MapModule } from './types';
import { MapView } from './view';

/** Says in one place that both platforms' parts keep the contract. */
({ MapView, Marker, Polyline, Polygon, Circle, MarkerLayer }) satisfies MapModule;

export { Circle, MapView, Marker, MarkerLayer, Polygon, Polyline };
