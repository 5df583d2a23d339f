/*
 * Tests how markers move, and how they are restored, on a mocked native map. The mock writes what
 * the library would remember, glide and redraw into mockNative, which is reset before each test. A
 * test opens a map on a screen with a made-up navigation, changes its children with show, and
 * sends focus or blur with tell. Calling ready plays the native map's message, and pass moves the
 * clock.
 */
import { NavigationContext } from '@react-navigation/native';
import { act, render } from '@testing-library/react-native';
import type { ReactNode, Ref } from 'react';

import { MarkerLayer } from './layer';
import { Marker } from './marker';
import type { Coordinate, Region } from './types';
import { MapView } from './view';

interface NativeMapProps {
  children: ReactNode;
  initialRegion: Region;
  onMapReady: () => void;
  onRegionChange: (region: Region) => void;
}

/** The library as its Android source has it: a glide moves a marker, but not the place that it is restored to. */
const mockNative = { map: {} as NativeMapProps, made: 0, remembered: [] as number[], glides: 0, redraws: 0 };

// Jest lifts this call above the imports, so the factory requires React itself and uses an outer
// variable whose name begins with mock.
jest.mock('react-native-maps', () => {
  const { useEffect, useImperativeHandle } = require('react') as typeof import('react');
  return {
    __esModule: true,
    default: function NativeMap(props: NativeMapProps) {
      // Runs after every render, so that tests call the handlers and read the region of the latest
      // one.
      useEffect(() => void Object.assign(mockNative, { map: props }));
      // Counts mounts, not renders: a higher number means that the map was made anew.
      useEffect(() => void mockNative.made++, []);
      return props.children;
    },
    Marker: function NativeMarker({ ref, coordinate }: { ref: Ref<object>; coordinate: Coordinate }) {
      useEffect(() => {
        // One entry stands for each mounted marker. It follows the coordinate property, which
        // Marker holds at its first value, so a later place gets here only through setCoordinates.
        mockNative.remembered.push(coordinate.latitude);
        return () => void mockNative.remembered.pop();
      }, [coordinate]);
      useImperativeHandle(ref, () => ({
        setCoordinates: ({ latitude }: Coordinate) => mockNative.remembered.fill(latitude),
        animateMarkerToCoordinate: () => mockNative.glides++,
        redraw: () => mockNative.redraws++,
      }));
      return null;
    },
  };
});

const START = { latitude: 4, longitude: 9, latitudeDelta: 0.02, longitudeDelta: 0.02 };
const ready = () => act(() => mockNative.map.onMapReady());
const pass = (time: number) => act(() => jest.advanceTimersByTime(time));

function open(first: ReactNode, isFocused = true) {
  const listeners = new Map<string, () => void>();
  const navigation = {
    isFocused: () => isFocused,
    // Keeps one listener for each event name; a later one takes the place of the earlier, so
    // unsubscribing has nothing to do.
    addListener: (name: string, listener: () => void) => (listeners.set(name, listener), () => {}),
  };
  const screen = (children: ReactNode) => (
    <NavigationContext value={navigation as never}>
      <MapView initialRegion={START}>{children}</MapView>
    </NavigationContext>
  );
  const { rerender } = render(screen(first));
  return {
    show: (children: ReactNode) => rerender(screen(children)),
    tell: (name: 'focus' | 'blur') => act(() => listeners.get(name)?.()),
  };
}

const vehicle = (latitude: number, glide = 2000) => <Marker coordinate={{ latitude, longitude: 9 }} glide={glide} />;

beforeEach(() => {
  // The clock of Date is faked too, so the time left of a glide shrinks as pass moves on.
  jest.useFakeTimers();
  Object.assign(mockNative, { made: 0, remembered: [], glides: 0, redraws: 0 });
});
afterEach(() => jest.useRealTimers());

it.each([
  ['the map is ready again', ready],
  ['its glide is over', () => pass(2200)],
])('a marker is restored to its present place once %s, with the picture that it has', (_when, happen) => {
  const { show } = open(vehicle(4));
  ready();
  pass(1000);
  // The redraws due 60 and 350 ms after mounting are over by now; what is counted from here would
  // come from the move.
  mockNative.redraws = 0;
  show(vehicle(4.1));
  // The same place with another glide time starts no second glide; it only sets the arrival timer
  // again, still 2100 ms after the start.
  show(vehicle(4.1, 500));
  pass(1000);
  expect(mockNative).toMatchObject({ glides: 1, remembered: [4] });
  // After 1000 ms the arrival is 1100 ms away, which 2200 outlast; being ready puts the marker
  // there at once.
  happen();
  expect(mockNative).toMatchObject({ glides: 1, remembered: [4.1], redraws: 0 });
});

it.each([
  ['says that it is back', ready],
  ['turns out to have stayed', () => pass(5000)],
])('markers jump from the moment their screen is left until the map %s', (_when, happen) => {
  const { show, tell } = open(null);
  ready();
  tell('blur');
  show(vehicle(4));
  show(vehicle(4.1));
  tell('focus');
  show(vehicle(4.2));
  expect(mockNative).toMatchObject({ glides: 0, remembered: [4.2] });
  // Presence takes 3000 ms of silence after the focus as a sign that the map stayed, so 5000 are
  // enough.
  happen();
  show(vehicle(4.3));
  expect(mockNative).toMatchObject({ glides: 1, made: 1 });
});

it('a map that is made while its screen slides away lets nothing glide, and is made anew at the return', () => {
  const { show, tell } = open(vehicle(4), false);
  ready();
  show(vehicle(4.1));
  expect(mockNative).toMatchObject({ glides: 0, made: 1 });
  tell('focus');
  ready();
  show(vehicle(4.2));
  expect(mockNative).toMatchObject({ glides: 1, made: 2 });
});

it('keeps the markers of the region that it was moved to, and is made anew there when left before it was ready', () => {
  // A whole degree away, far beyond START's span of 0.02, so that the two records are never in the
  // window together.
  const far = { ...START, latitude: 5 };
  const { tell } = open(
    <MarkerLayer
      items={[4, 5]}
      idOf={String}
      coordinateOf={(latitude) => ({ ...START, latitude })}
      render={(at) => vehicle(at)}
    />,
  );
  ready();
  act(() => mockNative.map.onRegionChange(far));
  tell('blur');
  tell('focus');
  ready();
  expect(mockNative).toMatchObject({ made: 1, remembered: [5] });

  // The second blur comes before the map is ready again: Presence goes from away to returning to
  // spoilt, and the map must be mounted a second time.
  for (const name of ['blur', 'focus', 'blur', 'focus'] as const) tell(name);
  ready();
  expect(mockNative).toMatchObject({ made: 2, remembered: [5], map: { initialRegion: far } });
});
