/*
 * Checks the stored list of favourites against a fake storage, and the delayed launch of a menu
 * entry against a fake clock. A restart is played by loading the module again: the new copy holds
 * no list in memory and has to read what an earlier one stored.
 */
import { act, renderHook } from '@testing-library/react-native';

import { storage } from '@/platform/storage/index.fake';

import { screenFav, subFav, useFavLaunch } from './favourites';

const look = { label: 'Articles', glyph: 59008, color: '#ad6aad' };
const list = (category: number) => screenFav('ArticlesList', look, { category });

/** The favourites as a new run of the application reads them. */
function nextRun() {
  let module!: typeof import('./favourites');
  jest.isolateModules(() => {
    // What the runs share is the device.
    jest.doMock('@/platform/storage', () => ({ storage }));
    module = require('./favourites');
  });
  return module;
}

beforeEach(() => storage.reset());

test('favourites are kept, newest first, and each set of parameters is one of its own', async () => {
  const { toggleFavorite } = nextRun();
  // None of the three waits for another, so a change built on an outdated list would lose a
  // favourite here.
  await Promise.all([toggleFavorite(list(1)), toggleFavorite(list(2)), toggleFavorite(screenFav('Geozones', look))]);
  // The key alone decides: despite its new label this is the favourite already kept, so it is
  // removed.
  expect(await toggleFavorite({ ...list(1), label: 'Renamed' })).toBe(false);

  const later = await nextRun().getFavorites();
  expect(later.map(({ key }) => key)).toEqual(['Geozones', 'ArticlesList::{"category":2}']);
  expect(later[1]).toEqual(list(2));
  // JSON leaves out `undefined`, so the parameters become `{}` and the key is the bare route.
  expect(screenFav('ArticlesList', look, { category: undefined }).key).toBe('ArticlesList');
});

test('a stored list that cannot be read does no harm', async () => {
  storage.entries.set('torvane_favorites', '[{"route":"Fuel"},{"label":"of nothing"},7');
  expect(await nextRun().getFavorites()).toEqual([]);
  // Rows without a route are dropped. The first has one, which also serves as its label, and its
  // unreadable glyph becomes 0.
  storage.entries.set('torvane_favorites', '[{"route":"Fuel","glyph":"x"},{"label":"of nothing"},7]');
  expect(await nextRun().getFavorites()).toMatchObject([{ key: 'Fuel', label: 'Fuel', glyph: 0 }]);
});

test('favourites that could not be read at first are not lost by the next change', async () => {
  const { getFavorites, toggleFavorite } = nextRun();
  storage.entries.set('torvane_favorites', JSON.stringify([list(1)]));
  storage.failing = true;
  expect(await getFavorites()).toEqual([]);
  storage.failing = false;
  // The toggle loads again before it changes anything. Had the empty answer been kept as the list,
  // only `list(2)` would be stored.
  await toggleFavorite(list(2));
  expect(await nextRun().getFavorites()).toEqual([list(2), list(1)]);
});

test('a menu launches the entry of its favourite once, unless it is left before', () => {
  jest.useFakeTimers();
  const launch = jest.fn();
  const open = () => renderHook((label: string) => useFavLaunch(label, launch), { initialProps: 'Trips' });
  expect(subFav('Tracking', { ...look, label: 'Trips' }).params).toEqual({ favLaunch: 'Trips' });

  open().unmount();
  act(() => jest.runAllTimers());
  expect(launch).not.toHaveBeenCalled();

  const { rerender } = open();
  // Exactly the delay of the launch. The label that follows finds the launch already spent.
  act(() => jest.advanceTimersByTime(350));
  rerender('Playback');
  act(() => jest.runAllTimers());
  expect(launch.mock.calls).toEqual([['Trips']]);
  jest.useRealTimers();
});
