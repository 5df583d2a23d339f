/*
 * Checks the error page, the stored map choice and the map styles without starting the whole
 * application. Small components defined inside the tests stand below the real boundary and
 * provider, and show what these hand down.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { storage } from '@/platform/storage/index.fake';

import { ErrorBoundary } from './error_boundary';
import { MapProviderProvider, useMapProvider } from './map_provider';
import { MAPLIBRE_STYLES, mapTypeRequiresGoogle } from './map_styles';

// The fake storage is shared by the tests, so a map choice saved by one row would otherwise decide
// the next.
beforeEach(() => storage.reset());

test.each([
  [new Error('The map broke'), 'The map broke'],
  [new Error(''), 'Erreur inattendue'],
])('a failure to draw shows its message, and the button draws everything anew: %s', (failure, message) => {
  // React logs caught drawing errors to the console, which would clutter the output of a passing
  // test.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  // Read anew on each draw, so the test decides when a retry succeeds.
  let broken = true;
  const Application = () => {
    if (broken) throw failure;
    return <Text>Home</Text>;
  };
  render(
    <ErrorBoundary>
      <Application />
    </ErrorBoundary>,
  );
  expect(screen.getByText(message)).toBeTruthy();
  fireEvent.press(screen.getByText('Reessayer'));
  // The first retry mounts the child again while it still throws, so the boundary must catch a
  // second failure too.
  expect(screen.getByText(message)).toBeTruthy();
  broken = false;
  fireEvent.press(screen.getByText('Reessayer'));
  expect(screen.getByText('Home')).toBeTruthy();
});

test.each([
  ['google', 'google'],
  ['bing', 'maplibre'],
  [undefined, 'maplibre'],
])('the stored map "%s" gives %s', async (stored, chosen) => {
  // The `undefined` row stores nothing and so stands for a first start.
  if (stored) await storage.set('map:provider', stored);
  const Shown = () => {
    const { provider, ready, setProvider } = useMapProvider();
    return <Text onPress={() => setProvider('google')}>{`${provider} ${ready}`}</Text>;
  };
  render(
    <MapProviderProvider>
      <Shown />
    </MapProviderProvider>,
  );
  // Waiting for `true` makes sure the stored text has been read before the press overrides it.
  fireEvent.press(await screen.findByText(`${chosen} true`));
  expect(screen.getByText('google true')).toBeTruthy();
  // The press must reach storage as well as the screen, or the choice would be lost at the next
  // start.
  expect(await storage.get('map:provider')).toBe('google');
});

test('aerial pictures come from one back-end, drawn styles from the other', () => {
  expect(['standard', 'satellite', 'hybrid'].filter(mapTypeRequiresGoogle)).toEqual(['satellite', 'hybrid']);
  expect(MAPLIBRE_STYLES.dark).toMatch(/\/styles\/bright$/);
});
