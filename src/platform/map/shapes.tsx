/*
 * Draws lines, areas and circles with react-native-maps, giving each a zIndex of 0 unless told
 * otherwise.
 */
import { Circle as NativeCircle, Polygon as NativePolygon, Polyline } from 'react-native-maps';

import type { CircleProps, PolygonProps, PolylineProps } from './types';

/**
 * Draws one piece of a Polyline. Neighbouring pieces share an end point, where the round caps
 * overlap and close the joint.
 */
export function Line({ coordinates, color, width, zIndex = 0 }: Omit<PolylineProps, 'shown'>) {
  return (
    <Polyline
      coordinates={[...coordinates]}
      strokeColor={color}
      strokeWidth={width}
      lineCap="round"
      lineJoin="round"
      zIndex={zIndex}
    />
  );
}

export function Polygon({ coordinates, zIndex = 0, onPress, ...colors }: PolygonProps) {
  return (
    <NativePolygon
      coordinates={[...coordinates]}
      {...colors}
      zIndex={zIndex}
      tappable={Boolean(onPress)}
      onPress={onPress}
    />
  );
}

export function Circle({ center, radius, zIndex = 0, ...colors }: CircleProps) {
  return <NativeCircle center={center} radius={radius} {...colors} zIndex={zIndex} />;
}
