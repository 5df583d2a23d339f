/*
 * Puts a MapLibre map on the page: once mounted, the view loads the library, builds a `MapEngine`
 * in a host div and draws the children into the engine's stage through a portal. Until then a
 * waiting mark shows, and calls through the ref are held by `Waiting`. Props reach the engine
 * through effects that run in the order written, so listeners, look and gestures are handed over
 * before readiness is announced.
 */
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { EngineContext, MapEngine } from './browser/engine';
import { LayerMapContext } from './layer';
import { Marker } from './marker';
import type { Coordinate, MapHandle, MapViewProps } from './types';

/** The library is fetched with the first map, and drawn into by the second at once. */
const library = () => import('maplibre-gl');

export function MapView({ ref, ...props }: MapViewProps) {
  const { initialRegion, style, children, mapType = 'standard', dark = false, loadingColor } = props;
  const { showsTraffic = false, showsUserLocation, gestures = true, turnable = true, onReady } = props;
  const host = useRef<HTMLDivElement>(null);
  const [engine, setEngine] = useState<MapEngine>();
  // Kept from the first render, so the effect that builds the engine does not run again when these
  // props change; a later `dark` goes through `setLook` instead.
  const [start] = useState({ initialRegion, dark });
  const [waiting] = useState(() => new Waiting());

  useImperativeHandle(ref, () => waiting.handle, [waiting]);

  useEffect(() => {
    let made: MapEngine | undefined;
    // The import may finish after the cleanup has run; without this flag an engine would then be
    // built that nothing removes.
    let gone = false;
    library().then(
      (loaded) => {
        if (gone || !host.current) return;
        made = new MapEngine(loaded, host.current, start.initialRegion, start.dark);
        setEngine(made);
      },
      () => undefined,
    );
    return () => {
      gone = true;
      setEngine(undefined);
      made?.remove();
    };
  }, [start]);

  // Has no dependency list on purpose: it runs after every render, so the engine gets the newest
  // callbacks.
  useEffect(() => engine?.listen(props));
  useEffect(
    () => engine?.setLook({ type: mapType, dark, traffic: showsTraffic }),
    [engine, mapType, dark, showsTraffic],
  );
  useEffect(() => engine?.setGestures(gestures, turnable), [engine, gestures, turnable]);

  // Holds the newest `onReady`, so that a new function from the parent does not run the effect
  // below again and announce readiness twice.
  const ready = useRef(onReady);
  useEffect(() => {
    ready.current = onReady;
  });
  useEffect(() => {
    if (!engine) return;
    // Held calls run from a promise, thus after `onReady` and `reportRegion` here; a call made
    // inside `onReady` finds the engine present and runs at once.
    waiting.begin(engine);
    ready.current?.();
    engine.reportRegion();
  }, [engine, waiting]);

  return (
    <View
      role="region"
      accessibilityLabel={props.accessibilityLabel}
      style={[styles.frame, { backgroundColor: loadingColor ?? (dark ? '#1b2330' : '#eef0ee') }, style]}
    >
      <div ref={host} style={{ position: 'absolute', inset: 0 }} />
      {engine ? (
        createPortal(
          <EngineContext value={engine}>
            <LayerMapContext value={engine}>
              {showsUserLocation ? <UserPosition /> : null}
              {children}
            </LayerMapContext>
          </EngineContext>,
          engine.stage.element,
        )
      ) : (
        <ActivityIndicator aria-hidden style={styles.wait} />
      )}
    </View>
  );
}

/** Calls made before the map is there are kept for it. */
class Waiting {
  /**
   * Must stay above `engine`: the promise's executor runs during construction and puts the real
   * resolver here, which a later initializer would overwrite.
   */
  private begun: (engine: MapEngine) => void = () => undefined;
  private readonly engine = new Promise<MapEngine>((resolve) => (this.begun = resolve));
  private present: MapEngine | undefined;

  readonly handle: MapHandle = {
    animateToRegion: (...given) => this.run((map) => map.animateToRegion(...given)),
    fitToCoordinates: (...given) => this.run((map) => map.fitToCoordinates(...given)),
    animateCamera: (...given) => this.run((map) => map.animateCamera(...given)),
    getCamera: async () => (this.present ?? (await this.engine)).getCamera(),
    getBounds: async () => (this.present ?? (await this.engine)).getBounds(),
  };

  begin(engine: MapEngine) {
    this.present = engine;
    this.begun(engine);
  }

  /**
   * Runs at once when the engine is present; otherwise the calls follow in the order they were
   * made.
   */
  private run(action: (map: MapEngine) => void) {
    if (this.present) action(this.present);
    else void this.engine.then(action);
  }
}

/** The blue dot, once the browser lets the page know where it is; it never asks. */
function UserPosition() {
  const [place, setPlace] = useState<Coordinate>();
  useEffect(() => {
    let watch: number | undefined;
    let permission: PermissionStatus | undefined;
    const follow = () => {
      // `watchPosition` would itself ask the user, so it waits for a granted permission; the
      // second test keeps repeated change events from starting a second watch.
      if (permission?.state !== 'granted' || watch !== undefined) return;
      watch = navigator.geolocation.watchPosition(
        ({ coords }) => setPlace({ latitude: coords.latitude, longitude: coords.longitude }),
        () => undefined,
      );
    };
    let gone = false;
    // Querying does not prompt. Where the browser lacks `permissions`, the whole chain is skipped
    // and no dot appears.
    navigator.permissions?.query({ name: 'geolocation' }).then(
      (found) => {
        if (gone) return;
        permission = found;
        found.addEventListener('change', follow);
        follow();
      },
      () => undefined,
    );
    return () => {
      gone = true;
      permission?.removeEventListener('change', follow);
      if (watch !== undefined) navigator.geolocation.clearWatch(watch);
    };
  }, []);
  return place ? (
    <Marker coordinate={place} glide={500}>
      <View style={styles.user} />
    </Marker>
  ) : null;
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  wait: { position: 'absolute', inset: 0 },
  user: {
    width: 18,
    height: 18,
    borderRadius: 9,
    borderWidth: 3,
    borderColor: '#fff',
    backgroundColor: '#2f7df6',
    boxShadow: '0 0 0 6px #2f7df633, 0 1px 4px #00000060',
  },
});
