import { useImperativeHandle, type ReactNode } from 'react';
import { Pressable, Text, View } from 'react-native';

import type {
  Camera,
  CircleProps,
  MapHandle,
  MapViewProps,
  MarkerLayerProps,
  MarkerProps,
  PolygonProps,
  PolylineProps,
} from './types';

/**
 * What a test sets (the camera that the map reports) and finds (every movement that a screen asked for, newest last).
 * Map, lines and areas hold their properties: find them by label or test id and fire `regionChangeComplete`, `panDrag`
 * or `press` on them. Markers that can be pressed are buttons.
 */
export const fakeMap = {
  calls: [] as { name: keyof MapHandle; given: unknown[] }[],
  camera: { center: { latitude: 0, longitude: 0 }, zoom: 12, altitude: undefined } as Camera,
  bounds: { northEast: { latitude: 1, longitude: 1 }, southWest: { latitude: -1, longitude: -1 } },
};

export function MapView({ ref, children, ...props }: MapViewProps) {
  useImperativeHandle(ref, () => {
    const noted =
      (name: keyof MapHandle) =>
      (...given: unknown[]) =>
        void fakeMap.calls.push({ name, given });
    return {
      animateToRegion: noted('animateToRegion'),
      fitToCoordinates: noted('fitToCoordinates'),
      animateCamera: noted('animateCamera'),
      getCamera: () => Promise.resolve(fakeMap.camera),
      getBounds: () => Promise.resolve(fakeMap.bounds),
    };
  }, []);
  return (
    <View testID="map" {...props}>
      {children}
    </View>
  );
}

export function Marker({ children, sign, title, description, callout, opacity = 1, ...props }: MarkerProps) {
  const label = props.accessibilityLabel ?? title ?? sign?.label;
  const pressable = Boolean(props.onPress) && opacity > 0;
  return (
    <Pressable
      testID="marker"
      {...props}
      disabled={!pressable}
      accessibilityRole={pressable ? 'button' : undefined}
      accessibilityLabel={label}
      style={{ opacity }}
    >
      {sign ? <Text>{sign.label}</Text> : children}
      {title ? <Text>{title}</Text> : null}
      {description ? <Text>{description}</Text> : null}
      {callout}
    </Pressable>
  );
}

const shape = <Props extends object>(testID: string) =>
  function Shape(props: Props): ReactNode {
    return <View testID={testID} {...props} />;
  };

export const Polyline = shape<PolylineProps>('polyline');
export const Polygon = shape<PolygonProps>('polygon');
export const Circle = shape<CircleProps>('circle');

/** Every record with a position, none grouped. */
export function MarkerLayer<Item>({ items, idOf, coordinateOf, render }: MarkerLayerProps<Item>) {
  return items
    .filter((item) => coordinateOf(item))
    .map((item) => (
      <View key={idOf(item)} testID="record">
        {render(item)}
      </View>
    ));
}
