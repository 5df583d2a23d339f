/*
 * Draws the part of a list of records that lies in the map's present window, as single markers and
 * as bubbles for crowded ones. MarkerLayer takes the window from the store that the surrounding
 * map offers by context, and defers it together with the props. Arranged then indexes the records,
 * asks for the arrangement at that window and hands each group to its own marker. A press on a
 * bubble goes back to the map, which is fitted to the bubble's members.
 */
import { createContext, memo, use, useDeferredValue, useSyncExternalStore, type ReactElement } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { MarkerIndex, type Bubble } from './clusters';
import { Marker } from './marker';
import type { MapHandle, MarkerLayerProps } from './types';
import type { WindowStore } from './window';

export interface LayerMap {
  window: WindowStore;
  fitToCoordinates: MapHandle['fitToCoordinates'];
}

/** What a map offers to the marker layers in it. */
export const LayerMapContext = createContext<LayerMap | undefined>(undefined);

const BUBBLE_MARGINS = { top: 90, right: 60, bottom: 90, left: 60 };

export function MarkerLayer<Item>(props: MarkerLayerProps<Item>) {
  const map = use(LayerMapContext);
  if (!map) throw new Error('A MarkerLayer stands inside a MapView.');
  const window = useSyncExternalStore(map.window.subscribe, map.window.get, map.window.get);
  // Hundreds of markers are drawn in slices between frames, so that the map never halts for them.
  const settled = useDeferredValue({ ...props, window });
  // The store can be without a window; until a settled one exists nothing is arranged.
  return settled.window ? <Arranged {...settled} window={settled.window} map={map} /> : null;
}

interface ArrangedProps<Item> extends MarkerLayerProps<Item> {
  map: LayerMap;
  window: NonNullable<ReturnType<WindowStore['get']>>;
}

function Arranged<Item>({ map, window, items, idOf, coordinateOf, render, clustered = true }: ArrangedProps<Item>) {
  // A bubble's id means something only in the index that gave it, so the press below must ask this
  // same index for the members.
  const index = new MarkerIndex(items, coordinateOf);
  const { singles, bubbles } = index.within(window, clustered);
  return (
    <>
      {singles.map((item) => (
        <Single key={idOf(item)} item={item} render={render as (item: unknown) => ReactElement} />
      ))}
      {bubbles.map((bubble) => (
        <BubbleMarker
          key={`bubble ${bubble.id}`}
          bubble={bubble}
          onPress={() => map.fitToCoordinates(index.members(bubble), BUBBLE_MARGINS)}
        />
      ))}
    </>
  );
}

/** Draws a record again only when the record or the way of drawing is another. */
const Single = memo(function Single({ item, render }: { item: unknown; render: (item: unknown) => ReactElement }) {
  // Item and render are compared by identity: a record changed in place keeps its old drawing, and
  // a new render function draws every single again.
  return render(item);
});

function BubbleMarker({ bubble, onPress }: { bubble: Bubble; onPress: () => void }) {
  // The text is also the marker's look, so a new count has its bitmap drawn again. By digits, 42
  // gives a size of 36 and a halo of 44, while 150 gives 41 and 49.
  const count = String(bubble.count);
  // Neighbours can be as near as 40 points: bubbles hardly grow, and the bigger number lies above.
  const size = 26 + 5 * count.length;
  return (
    <Marker
      coordinate={bubble.coordinate}
      look={count}
      zIndex={bubble.count < 100 ? 1 : 2}
      accessibilityLabel={count}
      onPress={onPress}
    >
      <View style={[styles.halo, { width: size + 8, height: size + 8, borderRadius: size }]}>
        <View style={[styles.bubble, { width: size, height: size, borderRadius: size }]}>
          <Text allowFontScaling={false} style={styles.count}>
            {count}
          </Text>
        </View>
      </View>
    </Marker>
  );
}

const styles = StyleSheet.create({
  halo: { alignItems: 'center', justifyContent: 'center', backgroundColor: '#1d5df150' },
  bubble: { alignItems: 'center', justifyContent: 'center', backgroundColor: '#1d5df1' },
  count: { color: '#fff', fontSize: 14, fontWeight: 'bold' },
});
