import type { MapModule } from './map.types';
import { MarkerLayer } from './map_parts/layer';
import { Marker } from './map_parts/marker';
import { Polyline } from './map_parts/polyline';
import { Circle, Polygon } from './map_parts/shapes';
import { MapView } from './map_parts/view';

/** Says in one place that both platforms' parts keep the contract. */
({ MapView, Marker, Polyline, Polygon, Circle, MarkerLayer }) satisfies MapModule;

export { Circle, MapView, Marker, MarkerLayer, Polygon, Polyline };
