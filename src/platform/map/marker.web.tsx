/*
 * Shows a marker in the browser as an element whose content React renders and whose place a Spot
 * looks after. Each commit hands the spot the present coordinate, look and press handler. Pointer
 * and keyboard presses are meant to meet in that one handler, which opens the callout and then
 * tells the caller. Which callout is open is state shared by all markers of the engine.
 */
import { useEffect, useLayoutEffect, useRef, useState, useSyncExternalStore, type KeyboardEvent } from 'react';
import { createPortal } from 'react-dom';
import { StyleSheet, Text, View } from 'react-native';

import { dragSpot } from './browser/drag';
import { useEngine } from './browser/engine';
import { Spot } from './browser/spot';
import { Pin } from './pin';
import type { MarkerProps } from './types';

const CENTRE = { x: 0.5, y: 0.5 };
const TIP = { x: 0.5, y: 1 };

/** An element on the map's stage: React draws its content, the stage moves it. */
export function Marker(props: MarkerProps) {
  const { coordinate, glide = 0, children, sign, flat = false, rotation = 0 } = props;
  const {
    anchor = children || sign ? CENTRE : TIP,
    opacity = 1,
    zIndex = 0,
    onPress,
    onDragEnd,
    title,
    description,
    callout,
  } = props;
  const { stage, callouts } = useEngine();
  const [spot] = useState(() => new Spot(stage));
  const element = useRef<HTMLDivElement>(null);
  const speaks = Boolean(title || description || callout);
  // An invisible marker cannot be pressed, but it still takes the pointer when it can be dragged.
  const pressable = Boolean(onPress || speaks) && opacity > 0;
  const draggable = Boolean(onDragEnd);
  const isUnder = zIndex < 0;

  // Crossing zero in zIndex moves the marker into or out of the portal, which makes a new element,
  // so it is attached again. This effect stands before the next one so that the spot has its
  // element when it first takes the properties.
  useLayoutEffect(() => (element.current ? spot.attach(element.current) : undefined), [spot, isUnder]);
  useLayoutEffect(() => spot.take({ coordinate, glide, anchor, flat, rotation, opacity, sign }));
  // Set again after every render, so that a press meets the latest properties.
  useEffect(() => {
    spot.onPress(() => {
      if (!pressable) return;
      if (speaks) callouts.show(spot);
      onPress?.();
    });
  });

  // The latest handler is read through a ref; a new function at each render then does not set up
  // dragging again, perhaps in the middle of a drag.
  const released = useRef(onDragEnd);
  useEffect(() => {
    released.current = onDragEnd;
  });
  useEffect(
    () => (draggable ? dragSpot(stage, spot, (place) => released.current?.(place)) : undefined),
    [draggable, spot, stage],
  );

  const button = {
    role: 'button',
    tabIndex: 0,
    'aria-label': props.accessibilityLabel ?? title ?? sign?.label,
    onKeyDown: (event: KeyboardEvent) => {
      if (event.key === 'Enter' || event.key === ' ') spot.press();
    },
  };
  // A sign is left out of React's content, as is its opacity: both go to the spot through take.
  const marker = (
    <div
      ref={element}
      className={sign ? 'map-spot map-spot-sign' : 'map-spot'}
      style={{ opacity: sign ? undefined : opacity, zIndex, pointerEvents: pressable || draggable ? 'auto' : 'none' }}
      {...(pressable ? button : {})}
    >
      {sign ? null : (children ?? <Pin color={props.pinColor} />)}
      {speaks ? <Callout spot={spot}>{callout ?? <Caption title={title} description={description} />}</Callout> : null}
    </div>
  );
  return isUnder ? createPortal(marker, stage.ground) : marker;
}

function Callout({ spot, children }: { spot: Spot; children: React.ReactNode }) {
  const { callouts } = useEngine();
  // The store's value is compared with this very spot, so two markers' callouts are never open
  // together.
  const open = useSyncExternalStore(callouts.subscribe, callouts.get) === spot;
  return open ? <div className="map-callout">{children}</div> : null;
}

function Caption({ title, description }: Pick<MarkerProps, 'title' | 'description'>) {
  return (
    <View style={styles.bubble}>
      {title ? <Text style={styles.title}>{title}</Text> : null}
      {description ? <Text style={styles.description}>{description}</Text> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  bubble: {
    maxWidth: 240,
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: '#fff',
    boxShadow: '0 2px 10px #00000040',
  },
  title: { color: '#111827', fontSize: 14, fontWeight: '600' },
  description: { color: '#4b5563', fontSize: 12 },
});
