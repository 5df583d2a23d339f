import { useDemoServer } from '@/core/testing';

import type { VehicleRecord } from '../api/vehicles';
import { MapFocus } from './map_focus';
import { MapCamera } from './view/map_camera';

const server = useDemoServer();

const moves: unknown[][] = [];
const note =
  (name: string) =>
  (...given: unknown[]) =>
    void moves.push([name, ...given]);

function openMap(vehicles: VehicleRecord[], awaitsFleet = false) {
  const camera = new MapCamera();
  camera.attach({
    animateToRegion: note('region'),
    fitToCoordinates: note('fit'),
    animateCamera: note('camera'),
    getCamera: async () => ({ center: { latitude: 0, longitude: 0 }, zoom: 12, altitude: undefined }),
    getBounds: () => Promise.reject(new Error('not asked')),
  });
  camera.region = { latitude: 4, longitude: 9, latitudeDelta: 0.2, longitudeDelta: 0.2 };
  const list = { current: vehicles };
  const others: VehicleRecord[] = [];
  const focus = new MapFocus(camera, list, (wanted) => others.find(({ vindex }) => vindex === wanted), awaitsFleet);
  return { list, others, focus, stop: focus.start(), state: focus.state.get };
}

const car = (vindex: number, news: Partial<VehicleRecord> = {}): VehicleRecord => ({
  vindex,
  lt: 4.01,
  lg: 9,
  dt: '2026-05-01 08:00:00',
  ...news,
});

const tracked = (record: VehicleRecord) => server.reply(({ params }) => params.task === 'tracking', { rows: [record] });
const polls = () =>
  server.requests.filter(({ params }) => params.task === 'tracking').map(({ params }) => params.isnew);

beforeEach(async () => {
  jest.useFakeTimers();
  moves.length = 0;
  await server.signIn();
});
afterEach(() => jest.useRealTimers());

test('a press takes what is known by now, not what the marker was drawn from', () => {
  const { list, focus, state, stop } = openMap([car(1)]);
  list.current = [car(1, { spe: 50 })];
  focus.press(car(1));
  expect(state().selected?.spe).toBe(50);
  stop();
});

test('the selected vehicle is asked for every 5 s and kept above its sheet', async () => {
  const { focus, state, stop } = openMap([car(1)]);
  tracked(car(1, { spe: 30 }));
  focus.select(car(1));
  await jest.advanceTimersByTimeAsync(5001);
  expect(polls()).toEqual(['1', '0']);
  expect(state().selected?.spe).toBe(30);
  expect(moves).toHaveLength(1);

  tracked(car(1, { lt: 3.9 }));
  await jest.advanceTimersByTimeAsync(5000);
  expect(moves[1]).toEqual([
    'region',
    { latitude: 3.9 - 0.05, longitude: 9, latitudeDelta: 0.2, longitudeDelta: 0.2 },
    400,
  ]);

  stop();
  await jest.advanceTimersByTimeAsync(20_000);
  expect(polls()).toHaveLength(3);
});

test('what a reply leaves out stays, the position among it', async () => {
  const { focus, state, stop } = openMap([car(1, { drv: 'Paul' })]);
  tracked({ vindex: 1, spe: 30 });
  focus.press(car(1));
  await jest.advanceTimersByTimeAsync(1);
  expect(state().selected).toMatchObject({ lt: 4.01, lg: 9, drv: 'Paul', spe: 30 });

  tracked({ vindex: 1, lat: 4.02, lng: 9.01 });
  await jest.advanceTimersByTimeAsync(5000);
  expect(state().selected).toMatchObject({ lt: 4.02, lg: 9.01, drv: 'Paul' });
  stop();
});

test('a reply that comes after the map has gone moves nothing', async () => {
  const { focus, state, stop } = openMap([car(1)]);
  tracked(car(1, { lt: 3 }));
  const release = server.hold(({ params }) => params.task === 'tracking');
  focus.select(car(1));
  await jest.advanceTimersByTimeAsync(1);
  stop();
  release();
  await jest.advanceTimersByTimeAsync(1);
  expect(state().selected?.lt).toBe(4.01);
  expect(moves).toHaveLength(1);
});

test('a vehicle of another group that the search found is pinned, updated and followed', async () => {
  const { focus, state, stop } = openMap([car(1)]);
  tracked(car(7, { lt: 4.02, dt: '2026-05-01 08:01:00' }));
  focus.showFound(car(7), false);
  focus.showFound(car(7), false);
  expect(state().pinned).toHaveLength(1);
  focus.follow(car(7));
  await jest.advanceTimersByTimeAsync(1);
  expect(state().followed?.lt).toBe(4.02);
  expect(moves.at(-1)).toEqual(['camera', { center: { latitude: 4.02, longitude: 9 }, zoom: 15 }, 500]);

  focus.groupChanged(3);
  expect(state()).toMatchObject({ pinned: [], filter: undefined });
  stop();
});

test('a pinned vehicle drives on when nobody looks at it any more', () => {
  const { focus, others, state, stop } = openMap([car(1)]);
  focus.showFound(car(7), false);
  others.push(car(7, { lt: 4.05, dt: '2026-05-01 08:02:00' }));
  focus.fleetChanged([car(1)]);
  expect(state().pinned).toEqual(others);
  others[0] = car(7, { lt: 4.04, dt: '2026-05-01 08:01:00' });
  focus.fleetChanged([car(1)]);
  expect(state().pinned[0]?.lt).toBe(4.05);
  stop();
});

test('a status filter shows what it lets through; clearing it leaves the map alone', () => {
  const { focus, state, stop } = openMap([
    car(1, { cnx: 1, spe: 40 }),
    car(2, { cnx: 1, spe: 0 }),
    car(3, { cnx: 0, lt: 0 }),
  ]);
  focus.select(car(2));
  moves.length = 0;
  focus.setFilter('moving');
  expect(state().selected).toBeUndefined();
  expect(moves).toEqual([['region', { latitude: 4.01, longitude: 9, latitudeDelta: 0.02, longitudeDelta: 0.02 }, 400]]);
  focus.setFilter('offline');
  focus.setFilter('offline');
  expect(state().filter).toBeUndefined();
  expect(moves).toHaveLength(1);
  stop();
});

test('after a change of account the map waits for the new vehicles, then shows them all', () => {
  const { focus, state, stop } = openMap([], true);
  focus.fleetChanged([]);
  expect(state().awaitsFleet).toBe(true);
  focus.fleetChanged([car(1), car(2, { lt: 4.5 })]);
  expect(state().awaitsFleet).toBe(false);
  expect(moves.map(([name]) => name)).toEqual(['fit']);
  focus.fleetChanged([car(1)]);
  expect(moves).toHaveLength(1);
  stop();
});

test('an alert is shown for 5 s, during which the vehicle does not pull the map back', async () => {
  const { focus, state, stop } = openMap([car(1)]);
  focus.select(car(1));
  tracked(car(1, { lt: 3.9 }));
  focus.showAlert(5, 10);
  moves.length = 0;
  await jest.advanceTimersByTimeAsync(4999);
  expect(moves).toEqual([]);
  await jest.advanceTimersByTimeAsync(1);
  expect(state().alert).toBeUndefined();
  expect(moves[0]?.[1]).toMatchObject({ longitude: 9, latitudeDelta: 0.01 });
  stop();
});
