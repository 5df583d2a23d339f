/*
 * Checks that a saved map view comes back whole, that unreadable ones give the usual view, and how
 * the readout rounds and estimates. The storage fake is emptied before each test.
 */
import { storage } from '@/platform/storage/index.fake';

import { altitudeText, readoutOf } from './readout';
import { DEFAULT_REGION, loadMapView, saveMapView } from './stored_view';

/**
 * Four different numbers, so that mixed-up fields would show.
 */
const region = { latitude: 1, longitude: 2, latitudeDelta: 0.1, longitudeDelta: 0.2 };
const usual = { region: DEFAULT_REGION, mapType: 'standard', showsTraffic: false };

beforeEach(() => storage.reset());

test('the map opens as it was left', async () => {
  const view = { region, mapType: 'hybrid', showsTraffic: true } as const;
  await saveMapView(view);
  expect(await loadMapView()).toEqual(view);
});

test.each([
  ['nothing', null],
  ['no JSON', '{'],
  ['null', 'null'],
  ['a region beyond the pole', JSON.stringify({ region: { ...region, latitude: 91 } })],
  ['a region without a number', JSON.stringify({ region: { ...region, latitudeDelta: null }, mapType: 'moon' })],
])('a stored view that is %s counts as missing', async (_name, stored) => {
  // For null nothing is written, as on a first start.
  if (stored !== null) await storage.set('torvane_map_state', stored);
  expect(await loadMapView()).toEqual(usual);
});

test('the readout estimates an altitude that the map does not know', () => {
  expect(readoutOf({ zoom: 12.04, altitude: 1500.4 }, 4)).toEqual({ zoom: 12, altitude: 1500 });
  // At the equator and zoom 12 a tile spans 40075016.686 / 4096, about 9784 metres.
  expect(readoutOf({ zoom: 12, altitude: undefined }, 0).altitude).toBe(9784);
  // Exactly 1000 still reads in metres; kilometres begin above it.
  expect([1000, 1500].map(altitudeText)).toEqual(['1000 m', '1.5 km']);
});
