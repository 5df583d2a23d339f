/*
 * Runs the sign watch against a real journal with a faked clock, as the pause between two tellings
 * is kept by the journal.
 */
import { newSign } from '../signs/road_signs';
import { Journal } from './journal';
import { SignWatch } from './sign_watch';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('of two signs that take turns as the nearest one ahead, each is told once in 30 seconds', () => {
  const journal = new Journal();
  const watch = new SignWatch(journal);
  // The latitudes differ in the fourth decimal, the last that the watch keeps in a sign's key.
  const signAt = (lat: number, lng: number) =>
    newSign({
      type: 'speed_limit',
      lat,
      lng,
      source: 'osm',
      confidence: 1,
      confirmed: true,
      createdAt: 0,
      radius: 50,
      alertDistance: 500,
    });
  watch.watch([signAt(4.002, 9), signAt(4.0021, 9.001)]);
  const told = (seconds: number) => {
    for (let second = 0; second < seconds; second += 1) {
      watch.check({ latitude: 4, longitude: second % 2 ? 9 : 9.001 }, 0, 40);
      jest.advanceTimersByTime(1000);
    }
    return journal.entries.get().length;
  };
  // Told at seconds 0 and 1, then again at 30 and 31.
  expect([told(10), told(24)]).toEqual([2, 4]);
});
