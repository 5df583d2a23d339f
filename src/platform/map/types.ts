import type { ReactElement, ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

/**
 * The map: Google's on a phone, vector tiles in a browser. A `MapView` holds `Marker`, `Polyline`, `Polygon`, `Circle`
 * and `MarkerLayer` elements (or components that draw these) and nothing else. Zooms count in Google's way everywhere:
 * the whole world is 256 points wide at zoom 0.
 */

export interface Coordinate {
  latitude: number;
  longitude: number;
}

export interface Region extends Coordinate {
  latitudeDelta: number;
  longitudeDelta: number;
}

export interface Bounds {
  northEast: Coordinate;
  southWest: Coordinate;
}

export interface Camera {
  center: Coordinate;
  zoom: number | undefined;
  /** Metres, where the platform knows it. */
  altitude: number | undefined;
}

export interface Margins {
  top: number;
  right: number;
  bottom: number;
  left: number;
}

/**
 * In a browser satellite, hybrid and terrain are styles that the style server may have; where it has none, the plan
 * shows in their place.
 */
export type MapType = 'standard' | 'satellite' | 'terrain' | 'hybrid';

/** What a `ref` of `MapView` gives. Every call made before the map is ready runs once it is. */
export interface MapHandle {
  /** Milliseconds; 0 jumps. */
  animateToRegion(region: Region, duration?: number): void;
  /** Shows all coordinates within the margins; none does nothing. */
  fitToCoordinates(coordinates: readonly Coordinate[], margins: Margins, animated?: boolean): void;
  getCamera(): Promise<Camera>;
  /** What is left out stays as it is. */
  animateCamera(to: { center?: Coordinate; zoom?: number }, duration?: number): void;
  /** Fails when the map cannot tell. */
  getBounds(): Promise<Bounds>;
}

export interface MapViewProps {
  ref?: Ref<MapHandle>;
  /** Where the map starts; later changes of it do nothing. */
  initialRegion: Region;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
  /** What a screen reader calls the map. */
  accessibilityLabel?: string;
  mapType?: MapType;
  dark?: boolean;
  showsTraffic?: boolean;
  /** Shown once the user lets the application know the position; the map itself never asks. */
  showsUserLocation?: boolean;
  /** False holds the map still: no panning, zooming, turning or tilting. */
  gestures?: boolean;
  /** False keeps north at the top. */
  turnable?: boolean;
  /** Behind a loading mark, until the map shows. */
  loadingColor?: string;
  /** Android: a picture takes the map's place once drawn; only for maps that hold still. */
  cached?: boolean;
  onReady?: () => void;
  /** At the end of every move, the user's or the application's. */
  onRegionChangeComplete?: (region: Region) => void;
  /** A press that no marker and no pressable shape took. */
  onPress?: (coordinate: Coordinate) => void;
  onLongPress?: (coordinate: Coordinate) => void;
  /** The user drags the map; called again and again while it lasts. */
  onPanDrag?: () => void;
}

/** Which point of the marker's picture stands on the coordinate: 0 to 1 from its top left. */
export interface Anchor {
  x: number;
  y: number;
}

/**
 * The sign of a vehicle: a heading arrow over a dot over its name, 80 wide, anchored at its centre. Both platforms draw
 * it themselves: on a phone its bitmap is renewed only when it must be, in a browser all signs share one canvas, so that
 * thousands cost no more than a picture.
 */
export interface MarkerSign {
  color: string;
  /** Degrees, clockwise from north. */
  heading: number;
  /** Milliseconds in which the arrow turns to a changed heading, straight through the numbers in between; 0 jumps. */
  turn?: number;
  /** Empty draws arrow and dot alone. */
  label: string;
  labelColor: string;
  /** A character of the icon font, small and white behind the label. */
  glyph?: string;
}

export interface MarkerProps {
  coordinate: Coordinate;
  /**
   * Milliseconds in which the marker glides to a changed `coordinate`; left out or 0, it jumps. Gliding never draws the
   * content again. A change during a glide starts from where the marker is.
   */
  glide?: number;
  /** The marker's picture: any view. Without one it is a pin in `pinColor`. */
  children?: ReactNode;
  /** In place of `children`: made for fleets. `look` and `live` are not needed with it. */
  sign?: MarkerSign;
  pinColor?: string;
  /** The centre when there is content, the tip of the pin when there is none. */
  anchor?: Anchor;
  /** Lies on the map and turns with it. */
  flat?: boolean;
  /** Degrees, clockwise. */
  rotation?: number;
  opacity?: number;
  /** Higher stands above lower. */
  zIndex?: number;
  /**
   * Android shows a bitmap of the content, which must be drawn anew when the content changes: give here a text that
   * changes whenever the content looks different (colour, label …). Drawing goes on for a moment after each change and
   * after the first showing, then stops. Browsers need none of it.
   */
  look?: string;
  /** Draws the bitmap at every frame while true: only while something in the content is being animated. */
  live?: boolean;
  onPress?: () => void;
  /** Makes the marker one that the user can drag; called with the place where it is released. */
  onDragEnd?: (coordinate: Coordinate) => void;
  /** What a screen reader calls a marker that can be pressed; the title when left out. */
  accessibilityLabel?: string;
  /** A press shows these in a bubble … */
  title?: string;
  description?: string;
  /** … or this view, which brings its own background. */
  callout?: ReactNode;
}

export interface PolylineProps {
  coordinates: readonly Coordinate[];
  /**
   * How many of the coordinates, from the first, are drawn; all when left out. A path that grows while it is played
   * gives the same list and a higher number, so that a step costs the same at the end as at the start.
   */
  shown?: number;
  color: string;
  width: number;
  zIndex?: number;
}

export interface PolygonProps {
  coordinates: readonly Coordinate[];
  strokeColor: string;
  strokeWidth: number;
  fillColor: string;
  zIndex?: number;
  onPress?: () => void;
}

export interface CircleProps {
  center: Coordinate;
  /** Metres. */
  radius: number;
  strokeColor: string;
  strokeWidth: number;
  fillColor: string;
  zIndex?: number;
}

/**
 * Many markers that group into bubbles while the map is zoomed out (radius 40 on tiles of 256, zooms 1 to 12, 5 markers
 * or more); pressing a bubble shows what it holds. Markers outside a layer are never grouped.
 *
 * Made for thousands of records that are published again and again: `render` runs only for records in or near the view,
 * and again only for those whose identity changed, so give unchanged records as the same objects and keep `render` the
 * same function while nothing that it uses changes. Markers in a layer of thousands should show a `sign`: views in their
 * place work, but some hundreds of them in sight slow a browser down.
 */
export interface MarkerLayerProps<Item> {
  items: readonly Item[];
  idOf: (item: Item) => string | number;
  /** Undefined for a record without a position, which gets no marker. */
  coordinateOf: (item: Item) => Coordinate | undefined;
  /** One record's marker: a `Marker`, or a component that draws one at the record's coordinate. */
  render: (item: Item) => ReactElement;
  /** False keeps every marker apart at any zoom. */
  clustered?: boolean;
}

/** What `@/platform/map` exports. */
export interface MapModule {
  MapView: (props: MapViewProps) => ReactNode;
  Marker: (props: MarkerProps) => ReactNode;
  Polyline: (props: PolylineProps) => ReactNode;
  Polygon: (props: PolygonProps) => ReactNode;
  Circle: (props: CircleProps) => ReactNode;
  MarkerLayer: <Item>(props: MarkerLayerProps<Item>) => ReactNode;
}
