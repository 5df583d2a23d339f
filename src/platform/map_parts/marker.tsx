import { useEffect, useRef, useState, type ComponentRef } from 'react';
import { View } from 'react-native';
import { Callout, Marker as NativeMarker } from 'react-native-maps';

import type { Coordinate, MarkerProps } from '../map.types';
import { Pin } from './pin';
import { Sign, useTurning } from './sign';

const CENTRE = { x: 0.5, y: 0.5 };
const TIP = { x: 0.5, y: 1 };
/** Fonts and pictures of new content can come late, so its bitmap is drawn again after these waits. */
const REDRAWS = [60, 350];
const LIVE_FRAME = 33;

type Native = ComponentRef<typeof NativeMarker>;

export function Marker(props: MarkerProps) {
  const { coordinate, glide = 0, children, sign, look, live = false } = props;
  const { anchor = children || sign ? CENTRE : TIP, onPress, onDragEnd, title, description, callout, pinColor } = props;
  const marker = useRef<Native>(null);
  // The map moves the marker from here on; a changed property would cut a glide short.
  const [start] = useState(coordinate);
  useMoves(marker, coordinate, glide);
  const turning = useTurning(sign);
  const signLook = sign && `${sign.color} ${sign.labelColor} ${sign.glyph} ${sign.heading} ${sign.label}`;
  useRedraws(marker, `${look} ${pinColor} ${signLook}`, live || turning);

  return (
    <NativeMarker
      ref={marker}
      coordinate={start}
      anchor={anchor}
      flat={props.flat ?? false}
      rotation={props.rotation ?? 0}
      opacity={props.opacity ?? 1}
      zIndex={props.zIndex ?? 0}
      // The map's own watch on the content ends by itself after a few frames; useRedraws takes its place.
      tracksViewChanges={false}
      title={title}
      description={description}
      draggable={Boolean(onDragEnd)}
      onPress={onPress}
      onDragEnd={({ nativeEvent }) => onDragEnd?.(nativeEvent.coordinate)}
    >
      <View collapsable={false}>{sign ? <Sign {...sign} /> : (children ?? <Pin color={pinColor} />)}</View>
      {callout ? <Callout tooltip>{callout}</Callout> : null}
    </NativeMarker>
  );
}

function useMoves(marker: React.RefObject<Native | null>, { latitude, longitude }: Coordinate, glide: number) {
  const at = useRef({ latitude, longitude, until: 0 });
  useEffect(() => {
    const last = at.current;
    if (last.latitude === latitude && last.longitude === longitude) return;
    const now = Date.now();
    // The map does not end a glide when the next begins: the older one, ending later, would pull the marker back.
    const duration = Math.max(glide, last.until - now);
    if (duration > 0) marker.current?.animateMarkerToCoordinate({ latitude, longitude }, duration);
    else marker.current?.setCoordinates({ latitude, longitude });
    at.current = { latitude, longitude, until: now + duration };
  }, [marker, latitude, longitude, glide]);
}

function useRedraws(marker: React.RefObject<Native | null>, look: string, live: boolean) {
  useEffect(() => {
    const timers = REDRAWS.map((wait) => setTimeout(() => marker.current?.redraw(), wait));
    return () => timers.forEach(clearTimeout);
  }, [marker, look, live]);
  useEffect(() => {
    if (!live) return;
    const timer = setInterval(() => marker.current?.redraw(), LIVE_FRAME);
    return () => clearInterval(timer);
  }, [marker, live]);
}
