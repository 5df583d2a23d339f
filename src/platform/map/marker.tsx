import { use, useEffect, useRef, useState, type ComponentRef } from 'react';
import { View } from 'react-native';
import { Callout, Marker as NativeMarker } from 'react-native-maps';

import { Pin } from './pin';
import { PresenceContext } from './presence';
import { Sign } from './sign';
import type { Coordinate, MarkerProps } from './types';

const CENTRE = { x: 0.5, y: 0.5 };
const TIP = { x: 0.5, y: 1 };
/** Fonts and pictures of new content can come late, so its bitmap is drawn again after these waits. */
const REDRAWS = [60, 350];
const LIVE_FRAME = 33;
/** A glide begins, and so ends, a little after it was asked for. */
const GLIDE_LAG = 100;

type Native = ComponentRef<typeof NativeMarker>;

export function Marker(props: MarkerProps) {
  const { coordinate, glide = 0, children, sign, look, live = false } = props;
  const { anchor = children || sign ? CENTRE : TIP, onPress, onDragEnd, title, description, callout, pinColor } = props;
  const marker = useRef<Native>(null);
  // The map moves the marker from here on; a changed property would cut a glide short.
  const [start] = useState(coordinate);
  useMoves(marker, coordinate, glide);
  const signLook = sign && `${sign.color} ${sign.labelColor} ${sign.glyph} ${sign.label}`;
  useRedraws(marker, `${look} ${pinColor} ${signLook}`, live);
  useTurns(marker, sign?.heading, sign?.turn ?? 0);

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

/**
 * A glide does not change the place that the library remembers, and to which it restores the marker when the map returns
 * to the window or the marker gets another rank among its children. So it is told that place too; the bitmap stays.
 */
function useMoves(marker: React.RefObject<Native | null>, { latitude, longitude }: Coordinate, glide: number) {
  const presence = use(PresenceContext);
  const at = useRef({ latitude, longitude, until: 0 });
  useEffect(() => {
    const place = { latitude, longitude };
    const put = () => {
      marker.current?.setCoordinates(place);
      at.current = { ...place, until: 0 };
    };
    const last = at.current;
    const now = Date.now();
    if (last.latitude !== latitude || last.longitude !== longitude) {
      // The map does not end a glide when the next begins: the older one, ending later, would pull the marker back.
      const duration = Math.max(glide, last.until - now);
      if (duration <= 0 || !presence.isHere) return put();
      marker.current?.animateMarkerToCoordinate(place, duration);
      at.current = { ...place, until: now + duration };
    }
    if (!at.current.until) return;
    const arrival = setTimeout(put, at.current.until - now + GLIDE_LAG);
    const stop = presence.onReady(put);
    return () => {
      clearTimeout(arrival);
      stop();
    };
  }, [marker, presence, latitude, longitude, glide]);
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

/** While a sign's arrow turns, its bitmap follows. */
function useTurns(marker: React.RefObject<Native | null>, heading: number | undefined, duration: number) {
  useEffect(() => {
    if (heading === undefined) return;
    const redraw = () => marker.current?.redraw();
    const frames = setInterval(redraw, LIVE_FRAME);
    const end = setTimeout(() => clearInterval(frames), duration + 2 * LIVE_FRAME);
    return () => {
      clearInterval(frames);
      clearTimeout(end);
    };
  }, [marker, heading, duration]);
}
