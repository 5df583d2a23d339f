import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useImperativeHandle, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import NativeMap, { PROVIDER_GOOGLE, type Region as NativeRegion } from 'react-native-maps';

import { LayerMapContext } from './layer';
import { Presence, PresenceContext } from './presence';
import type { Bounds, MapHandle, MapViewProps } from './types';
import { boxAround, WindowStore } from './window';

export function MapView({ ref, ...props }: MapViewProps) {
  const { dark = false, gestures = true, turnable = true, loadingColor, onReady, onPanDrag } = props;
  const [driver] = useState(() => new MapDriver());
  const { take, moved, layers, presence } = driver;
  const remade = useRemaking(driver);
  const initialRegion = remade.region ?? props.initialRegion;
  useImperativeHandle(ref, () => driver.handle, [driver]);
  // A map made anew for another colour scheme has to be waited for again.
  useEffect(() => () => driver.end(), [driver, dark]);

  return (
    <NativeMap
      // The colour scheme is fixed when the map is made.
      key={`${dark} ${remade.count}`}
      ref={take}
      provider={PROVIDER_GOOGLE}
      style={props.style}
      accessibilityLabel={props.accessibilityLabel}
      initialRegion={initialRegion}
      mapType={props.mapType ?? 'standard'}
      userInterfaceStyle={dark ? 'dark' : 'light'}
      showsTraffic={props.showsTraffic ?? false}
      showsUserLocation={props.showsUserLocation ?? false}
      showsMyLocationButton={false}
      showsCompass={false}
      toolbarEnabled={false}
      zoomControlEnabled={false}
      moveOnMarkerPress={false}
      poiClickEnabled={false}
      scrollEnabled={gestures}
      zoomEnabled={gestures}
      rotateEnabled={gestures && turnable}
      pitchEnabled={gestures}
      cacheEnabled={props.cached ?? false}
      loadingEnabled={loadingColor !== undefined}
      loadingBackgroundColor={loadingColor}
      onLayout={({ nativeEvent }: LayoutChangeEvent) => driver.setWidth(nativeEvent.layout.width)}
      onMapReady={() => {
        presence.ready();
        if (driver.begin(initialRegion)) onReady?.();
      }}
      onRegionChange={moved}
      onRegionChangeComplete={(region) => {
        driver.settled(region);
        props.onRegionChangeComplete?.(region);
      }}
      // Presses on markers and shapes come up to the map too, and say what they were.
      onPress={({ nativeEvent }) => {
        if (!nativeEvent.action || nativeEvent.action === 'press') props.onPress?.(nativeEvent.coordinate);
      }}
      onLongPress={({ nativeEvent }) => props.onLongPress?.(nativeEvent.coordinate)}
      onPanDrag={onPanDrag && (() => onPanDrag())}
    >
      <PresenceContext value={presence}>
        <LayerMapContext value={layers}>{props.children}</LayerMapContext>
      </PresenceContext>
    </NativeMap>
  );
}

/** Follows the screen's focus, and has a map that was spoilt meanwhile made anew where it was. */
function useRemaking(driver: MapDriver) {
  const navigation = use(NavigationContext);
  const [remade, setRemade] = useState<{ count: number; region?: NativeRegion }>({ count: 0 });
  useEffect(() => {
    // A screen that was left stays in the window while it slides away: a map made then is taken out without a word.
    if (navigation && !navigation.isFocused()) driver.presence.blurred();
    return navigation?.addListener('blur', () => driver.presence.blurred());
  }, [navigation, driver]);
  useEffect(
    () =>
      navigation?.addListener('focus', () => {
        if (!driver.presence.isSpoilt) return driver.presence.focused();
        driver.end();
        setRemade(({ count }) => ({ count: count + 1, region: driver.region }));
      }),
    [navigation, driver],
  );
  return remade;
}

/** Keeps calls until the map can take them, and tells marker layers what is in view. */
class MapDriver {
  readonly presence = new Presence();
  region: NativeRegion | undefined;
  private readonly window = new WindowStore();
  private map: NativeMap | null = null;
  private ready = false;
  private early: (() => void)[] = [];
  private width = 360;
  /** A turned map shows more than its zoom says; measured whenever it rests. */
  private correction = 0;

  readonly handle: MapHandle = {
    animateToRegion: (region, duration = 500) => this.run((map) => map.animateToRegion(region, Math.max(1, duration))),
    fitToCoordinates: (coordinates, margins, animated = true) => {
      const box = boxAround(coordinates);
      if (!box) return;
      this.run((map) => map.fitToCoordinates([box.southWest, box.northEast], { edgePadding: margins, animated }));
    },
    animateCamera: (to, duration = 500) =>
      this.run((map) => map.animateCamera(to, { duration: Math.max(1, Math.round(duration)) })),
    getCamera: () =>
      this.ask(async (map) => {
        const { center, zoom, altitude } = await map.getCamera();
        return { center, zoom, altitude: altitude || undefined };
      }),
    getBounds: () => this.ask((map) => map.getMapBoundaries()),
  };

  readonly layers = { window: this.window, fitToCoordinates: this.handle.fitToCoordinates };

  readonly take = (map: NativeMap | null) => {
    this.map = map;
  };

  setWidth(width: number) {
    if (width) this.width = width;
  }

  /** False for a map that only returns to the window: it is where it was left, not where it began. */
  begin(region: NativeRegion) {
    if (this.ready || this.presence.isSpoilt) return false;
    this.ready = true;
    this.moved(region);
    for (const call of this.early.splice(0)) call();
    return true;
  }

  end() {
    this.ready = false;
    this.presence.end();
  }

  readonly moved = (region: NativeRegion) => {
    this.region = region;
    this.window.show(boundsOf(region), this.estimate(region) + this.correction);
  };

  settled(region: NativeRegion) {
    this.moved(region);
    this.map?.getCamera().then(
      ({ zoom }) => {
        if (zoom === undefined) return;
        this.correction = zoom - this.estimate(region);
        this.moved(region);
      },
      () => undefined,
    );
  }

  private estimate({ longitudeDelta }: NativeRegion) {
    return Math.log2(((this.width / 256) * 360) / Math.max(1e-6, longitudeDelta));
  }

  private run(action: (map: NativeMap) => void) {
    const call = () => {
      if (this.map) action(this.map);
    };
    if (this.ready) call();
    else this.early.push(call);
  }

  private ask<Answer>(question: (map: NativeMap) => Promise<Answer>): Promise<Answer> {
    return new Promise((resolve, reject) => this.run((map) => question(map).then(resolve, reject)));
  }
}

function boundsOf({ latitude, longitude, latitudeDelta, longitudeDelta }: NativeRegion): Bounds {
  return {
    northEast: { latitude: latitude + latitudeDelta / 2, longitude: longitude + longitudeDelta / 2 },
    southWest: { latitude: latitude - latitudeDelta / 2, longitude: longitude - longitudeDelta / 2 },
  };
}
