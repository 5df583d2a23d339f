/*
 * Tests the stored list of signs and the searches in it, against a fake storage. A test of the
 * list writes it with `keep`, calls the module and reads the outcome back with `kept`. Storage is
 * emptied before each test, and `open` gives modules that have loaded nothing yet. The searches
 * take their signs as arguments and need no storage.
 */
import { storage } from '@/platform/storage/index.fake';

import { addSign, findApproachingSigns, findNearbySigns, mergeServerSigns, type RoadSign } from './road_signs';

const KEY = 'drive_road_signs';
const SIGN: RoadSign = {
  id: '1',
  type: 'speed_bump',
  lat: 0,
  lng: 0,
  confidence: 1,
  confirmed: true,
  source: 'driver',
  createdAt: 1,
  radius: 100,
  alertDistance: 500,
};
const { id: _, ...NEW } = SIGN;

type Signs = typeof import('./road_signs') & typeof import('./seed_signs');

/** As the application finds them when it begins. */
function open(): Signs {
  let signs = {} as Signs;
  // The callback runs at once, so `signs` is filled before it is returned. The mock comes before
  // the `require` calls and hands the fresh modules the very storage that the tests look into.
  jest.isolateModules(() => {
    jest.doMock('@/platform/storage', () => ({ storage }));
    signs = { ...require('./road_signs'), ...require('./seed_signs') };
  });
  return signs;
}

const keep = (signs: Partial<RoadSign>[]) =>
  storage.set(KEY, JSON.stringify(signs.map((sign) => ({ ...SIGN, ...sign }))));
const kept = () => JSON.parse(storage.entries.get(KEY) ?? '[]') as RoadSign[];

beforeEach(() => storage.reset());
afterEach(() => jest.restoreAllMocks());

// A degree of latitude is about 111 km: 0.0004 is some 44 m, within the 50 m that make two signs
// one, and 0.0005 is some 56 m. The pothole stays apart for its type.
test.each([
  ['speed_bump', 0.0004, 1],
  ['speed_bump', 0.0005, 2],
  ['pothole', 0.0004, 2],
])('a %s %d degrees from a speed bump makes %d signs', async (type, lat, count) => {
  await keep([{}]);
  const added = await open().addSign({ ...NEW, type, lat });
  expect(added.id).toMatch(/^\d{13}-[a-z\d]{6}$/);
  expect(kept()).toHaveLength(count);
});

test('a full list loses its oldest sign, and what has expired', async () => {
  // Id '0' is the oldest. Neighbours stand 0.01 degrees apart, over a kilometre, so none counts as
  // the same sign as another.
  const full = Array.from({ length: 5000 }, (_sign, at) => ({ id: `${at}`, lat: at / 100, createdAt: at + 1 }));
  await keep([...full.reverse(), { id: 'gone', expiresAt: Date.now() - 1 }]);
  const signs = open();
  expect(await signs.loadSigns()).toHaveLength(5000);
  // Far from all the others, so it is really added: 5001 signs are sorted, the new one comes
  // first, and '0' is cut off the end.
  const { id } = await signs.addSign({ ...NEW, lat: -1, createdAt: Date.now() });
  expect(kept()).toHaveLength(5000);
  expect([kept()[0]?.id, kept().at(-1)?.id]).toEqual([id, '1']);
});

test('changes that overlap lose nothing; known signs are not written again', async () => {
  await keep([{}]);
  // One sign at the start, two added and '2' merged make four. '2' stands on the very spot of '1'
  // and still counts, for merging goes by id alone.
  await Promise.all([
    addSign({ ...NEW, lat: 1 }),
    mergeServerSigns([SIGN, { ...SIGN, id: '2' }]),
    addSign({ ...NEW, lat: 2 }),
  ]);
  expect(kept()).toHaveLength(4);
  const write = jest.spyOn(storage, 'set');
  await mergeServerSigns(kept());
  expect(write).not.toHaveBeenCalled();
});

test('the first signs come into an empty list, and not into one that could not be read', async () => {
  const { importSeedSigns, loadSigns } = open();
  expect([await importSeedSigns(), (await loadSigns()).length, kept().length]).toEqual([19, 19, 19]);
  expect(await importSeedSigns()).toBe(0);

  await keep([{}]);
  // Only the next read fails. The list then looks empty to the import, yet what is stored must
  // outlive it.
  jest.spyOn(storage, 'get').mockRejectedValueOnce(new Error('locked'));
  const later = open();
  expect(await later.loadSigns()).toEqual([]);
  await later.importSeedSigns();
  expect(kept()).toEqual([SIGN]);
});

const at = (lat: number, lng: number) => ({ ...SIGN, id: `${lat} ${lng}`, lat, lng });
const north = at(0.005, 0);
const northEast = at(0.001, 0.001);
const east = at(0, 0.002);
const here = at(0, 0);

// At standstill the search reaches 300 m, at 40 km/h 600 m; the signs stand about 157, 222 and 556
// m away. One at exactly 90 degrees to the heading is left out, and -270 and 400 must work as 90
// and 40.
test.each([
  [0, 0, [northEast]],
  [0, 40, [northEast, north]],
  [90, 40, [northEast, east]],
  [-270, 40, [northEast, east]],
  [400, 40, [northEast, east, north]],
  [180, 40, []],
])('heading %d at %d km/h', (heading, speed, ahead) => {
  const found = findApproachingSigns(0, 0, heading, speed, [north, east, northEast]);
  expect(found.map(({ id }) => id)).toEqual(ahead.map(({ id }) => id));
  expect(found.every(({ distance }) => distance > 100)).toBe(true);
});

// With no way to go the bearing comes out as 0, so a sign on the spot counts as lying due north.
test.each([
  [0, 1],
  [45, 1],
  [315, 1],
  [180, 0],
])('a sign on the spot, heading %d', (heading, count) => {
  expect(findApproachingSigns(0, 0, heading, 0, [here])).toHaveLength(count);
});

test('signs around a place are found on every side', () => {
  // The sign at 0.02 degrees is some 2.2 km away, beyond the usual 2000 m.
  const found = findNearbySigns(0, 0.001, [north, east, at(0.02, 0), here]);
  expect(found.map(({ id, _dist }) => [id, Math.round(_dist)])).toEqual([
    [east.id, 111],
    [here.id, 111],
    [north.id, 567],
  ]);
  expect(findNearbySigns(0, 0, [north], 500)).toEqual([]);
});
