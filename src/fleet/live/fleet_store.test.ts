import { networkStatus } from '@/core/server/network_status';
import { wsManager } from '@/core/socket/socket';
import { useDemoServer } from '@/core/testing';
import { fleetNow } from '@/core/time/fleet_clock';
import { appState } from '@/platform/app_state/index.fake';
import { network } from '@/platform/network/index.fake';
import { storage } from '@/platform/storage';

import { FleetStore } from './fleet_store';

const server = useDemoServer();
let positions: (message: { vindex: number } & Record<string, unknown>) => void;
let stop: () => void = () => undefined;

beforeEach(() => {
  jest.useFakeTimers({ now: new Date('2026-03-02T09:00:00Z') });
  jest.spyOn(wsManager, 'onPosition').mockImplementation((listener) => {
    positions = listener as typeof positions;
    return () => undefined;
  });
});
afterEach(() => {
  stop();
  jest.useRealTimers();
});

const settle = () => jest.advanceTimersByTimeAsync(1);

async function open(accountId: number, subId = 0) {
  const store = new FleetStore(accountId, subId);
  stop = store.start();
  await settle();
  return store;
}

const groups = [
  { i: 1, n: 'North', online: '3', total: 4 },
  { i: 2, n: 'South', online: 4, total: 5 },
];

const isList = ({ params }: { params: Record<string, string> }) =>
  params.app === 'LocateGroups' && params.task === 'lst';

function answerFleet(vehicles: object[], list = groups) {
  server.reply(({ params }) => params.task === 'grp', { rows: list });
  server.reply(isList, { rows: vehicles });
}

it('shows the fleet, counts it by its groups and finds it again without a network', async () => {
  const { accid } = await server.signIn();
  const store = await open(accid);
  const { vehicles, allVehicles, selectedGroupId, vehicleCount, loading } = store.getState();
  expect(loading).toBe(false);
  expect(allVehicles.length).toBeGreaterThan(vehicles.length);
  expect(selectedGroupId).toBe(store.getState().groups[0]!.i);
  expect(vehicleCount.total).toBe(allVehicles.length);

  stop();
  server.offline = true;
  const again = await open(accid);
  expect(again.getState().allVehicles).toEqual(allVehicles);
  expect((await open(accid, 9)).getState().allVehicles).toEqual([]);
});

it('keeps what is shown when the server refuses, or answers nonsense or nothing', async () => {
  const { accid } = await server.signIn();
  answerFleet([{ vindex: 5, tag: 'LT 5' }]);
  const store = await open(accid);
  for (const reply of [{ success: false, msg: 'session' }, '<html>Bad gateway</html>', '']) {
    server.reply('LocateGroups', reply);
    await store.getState().refresh();
    expect(store.getState()).toMatchObject({ allVehicles: [{ vindex: 5 }], selectedGroupId: 1, syncing: false });
  }
  expect(await storage.get(`torvane_vehicles_${accid}`)).toContain('LT 5');
});

it('reads the fleet at once when the network is back, and when the user is after a while', async () => {
  const { accid } = await server.signIn();
  answerFleet([{ vindex: 5, spe: 1 }]);
  const store = await open(accid);
  const speed = () => store.getState().allVehicles[0]?.spe;
  networkStatus.start();
  jest.spyOn(wsManager, 'wake').mockImplementation();
  network.report({ connected: false, internetReachable: false });
  answerFleet([{ vindex: 5, spe: 2 }]);
  network.report({ connected: true, internetReachable: true });
  await settle();
  expect(speed()).toBe(2);

  answerFleet([{ vindex: 5, spe: 3 }]);
  appState.change('background');
  appState.change('active');
  await settle();
  expect(speed()).toBe(2);
  // A window that was forgotten behind others asks for nothing.
  appState.change('background');
  await jest.advanceTimersByTimeAsync(6 * 60_000);
  answerFleet([{ vindex: 5, spe: 4 }]);
  await jest.advanceTimersByTimeAsync(60_000);
  expect(speed()).toBe(3);
  appState.change('active');
  await settle();
  expect(speed()).toBe(4);
  networkStatus.stop();
});

it('publishes merged messages together and keeps the identity of what did not change', async () => {
  const { accid } = await server.signIn();
  answerFleet([
    { vindex: 5, cnx: 0, dt: '2026-03-02 08:00:00' },
    { vindex: 6, cnx: 1, dt: '2026-03-02 08:00:00' },
  ]);
  const store = await open(accid);
  const before = store.getState();
  const drawn = jest.fn();
  store.subscribe(drawn);

  positions({ vindex: 5, cnx: 1, spe: 10, dt: '2026-03-02 08:01:00' });
  positions({ vindex: 5, spe: 99, dt: '2026-03-02 08:00:30' });
  positions({ vindex: 5, spe: 20, dt: '2026-03-02 08:02:00' });
  expect(store.getState().getVehicle(5)?.spe).toBe(20);
  expect(drawn).not.toHaveBeenCalled();

  await jest.advanceTimersByTimeAsync(2_000);
  expect(drawn).toHaveBeenCalledTimes(1);
  const after = store.getState();
  expect(after.vehicleCount).toEqual({ total: 2, online: 2 });
  expect(after.allVehicles[0]).toMatchObject({ cnx: 1, spe: 20 });
  expect(after.allVehicles[1]).toBe(before.allVehicles[1]);
});

it('keeps what the socket tells while the lists are on their way, unless they are newer', async () => {
  const { accid } = await server.signIn();
  answerFleet([5, 6, 7].map((vindex) => ({ vindex, spe: 0, dt: '2026-03-02 08:05:00' })));
  const release = server.hold(isList);
  const store = await open(accid);
  positions({ vindex: 5, spe: 10, dt: '2026-03-02 08:06:00' });
  positions({ vindex: 6, spe: 20, dt: '2026-03-02 08:04:00' });
  release();
  await settle();
  positions({ vindex: 7, spe: 30, dt: '2026-03-02 08:06:00' });
  const speeds = () => store.getState().allVehicles.map(({ spe }) => spe);
  expect(speeds()).toEqual([10, 0, 0]);
  await jest.advanceTimersByTimeAsync(2_000);
  expect(speeds()).toEqual([10, 0, 30]);
});

it('shows nothing of an account that was left while its answers were on their way', async () => {
  const { accid } = await server.signIn();
  const release = server.hold('LocateGroups');
  const store = await open(accid);
  stop();
  release();
  await settle();
  expect(store.getState().groups).toEqual([]);

  await server.signIn('client1');
  const late = await open(accid);
  expect(late.getState().allVehicles).toEqual([]);
});

it('follows the chosen group at once, also while a fetch is under way, and keeps "every vehicle" chosen', async () => {
  const { accid } = await server.signIn();
  answerFleet([{ vindex: 5 }]);
  const store = await open(accid);
  const asked = () => server.asked(isList).map(({ params }) => [params.gid, params.query]);
  expect(asked()).toEqual([
    ['1', '%'],
    ['1', undefined],
  ]);

  const release = server.hold(isList);
  void store.getState().refresh();
  await settle();
  store.getState().setSelectedGroupId(2);
  expect(store.getState()).toMatchObject({ selectedGroupId: 2, shownGroupId: 1 });
  release();
  await settle();
  expect(asked().at(-1)).toEqual(['2', undefined]);
  expect(store.getState().shownGroupId).toBe(2);

  store.getState().setSelectedGroupId(undefined);
  expect(store.getState()).toMatchObject({ shownGroupId: undefined, vehicles: [{ vindex: 5 }] });
  await settle();
  expect(asked().at(-1)).toEqual([undefined, '%']);
  await store.getState().refresh();
  expect(store.getState().selectedGroupId).toBeUndefined();
  expect(await storage.get(`torvane_group_filter_${accid}`)).toBeNull();

  answerFleet([{ vindex: 5 }], [groups[1]!]);
  store.getState().setSelectedGroupId(1);
  await settle();
  expect(store.getState().selectedGroupId).toBe(2);
});

describe('a fleet that the server gives in pages', () => {
  const PAGE = 3000;
  const isRest = (request: Parameters<typeof isList>[0]) => isList(request) && request.params.start !== '0';
  const truck = (vindex: number) => ({ vindex, spe: 0, dt: '2026-03-02 08:05:00' });
  const firstPage = Array.from({ length: PAGE }, (_, index) => truck(index + 1));

  function answerPages(rest: number[], total: number | null = PAGE + rest.length) {
    answerFleet([], [groups[0]!]);
    server.reply(isList, { rows: firstPage, total });
    server.reply(isRest, { rows: rest.map(truck), total });
  }

  const seen = (store: FleetStore) => {
    const { allVehicles, vehicles, vehicleCount, hasMore } = store.getState();
    expect(vehicles).toEqual(allVehicles);
    return [allVehicles.length, vehicleCount.total, hasMore];
  };

  it('shows what has come, then all of it, and loses nothing of that while it is read again', async () => {
    const { accid } = await server.signIn();
    answerPages([4001, 4002, 4003]);
    let release = server.hold(isRest);
    const store = await open(accid);
    expect(seen(store)).toEqual([PAGE, PAGE + 3, true]);
    positions({ vindex: 5, spe: 10, dt: '2026-03-02 08:06:00' });
    positions({ vindex: 4002, spe: 20, dt: '2026-03-02 08:06:00' });
    release();
    await settle();
    expect(seen(store)).toEqual([PAGE + 3, PAGE + 3, false]);
    expect([5, 4001, 4002].map((vindex) => store.getState().getVehicle(vindex)?.spe)).toEqual([10, 0, 20]);

    answerPages([4001, 4003]);
    release = server.hold(isRest);
    await store.getState().refresh();
    expect(seen(store)).toEqual([PAGE + 3, PAGE + 2, false]);
    release();
    await settle();
    expect(seen(store)).toEqual([PAGE + 2, PAGE + 2, false]);
    expect(store.getState().getVehicle(4002)).toBeUndefined();

    server.reply(isRest, {}, 500);
    await store.getState().refresh();
    await settle();
    expect(seen(store)).toEqual([PAGE + 2, PAGE + 2, false]);
  });

  it.each([
    ['one of exactly a page is not asked for more', PAGE, 0],
    ['a server that knows no further pages is asked for one', null, 1],
  ])('%s', async (_, total, further) => {
    const { accid } = await server.signIn();
    answerPages([], total);
    server.reply(isRest, { rows: firstPage });
    const store = await open(accid);
    await settle();
    expect(seen(store)).toEqual([PAGE, PAGE, false]);
    expect(server.asked(isRest)).toHaveLength(further);
  });

  it('says that the rest could not be read until it has come', async () => {
    const { accid } = await server.signIn();
    answerPages([4001]);
    server.reply(isRest, {}, 500);
    const store = await open(accid);
    await settle();
    expect(store.getState()).toMatchObject({ hasMore: true, failed: expect.anything() });

    answerPages([4001]);
    const release = server.hold(isRest);
    await store.getState().refresh();
    expect(store.getState()).toMatchObject({ hasMore: true, failed: expect.anything() });
    release();
    await settle();
    expect(store.getState()).toMatchObject({ hasMore: false, failed: undefined });
  });

  it('shows a chosen group without waiting for the rest, and reads on over the next turns', async () => {
    const { accid } = await server.signIn();
    answerPages([4001]);
    server.reply(({ params }) => params.task === 'grp', { rows: groups });
    const release = server.hold(isRest);
    const store = await open(accid);
    await jest.advanceTimersByTimeAsync(30_000);
    expect(server.asked(isRest)).toHaveLength(2);
    server.reply(({ params }) => params.task === 'lst' && !params.query, { rows: [truck(7)] });
    store.getState().setSelectedGroupId(2);
    await settle();
    expect(store.getState()).toMatchObject({ shownGroupId: 2, groupHasMore: false, vehicles: [{ vindex: 7 }] });
    release();
    await settle();
    expect(store.getState()).toMatchObject({ shownGroupId: 2, vehicles: [{ vindex: 7 }] });
    expect(store.getState().allVehicles).toHaveLength(PAGE + 1);
  });
});

it('learns from new fixes where the fleet is, and keeps that for the account alone', async () => {
  const { accid } = await server.signIn();
  const fixes = (time: string) => [1, 2, 3].map((vindex) => ({ vindex, cnx: 1, dt: `2026-03-02 ${time}` }));
  // In Douala it is ten o'clock. What was there before may be six hours old, or six hours to the west.
  answerFleet(fixes('04:00:00'));
  await open(accid);
  expect(fleetNow().getHours()).toBe(10);
  for (const fix of fixes('04:00:01')) positions(fix);
  await jest.advanceTimersByTimeAsync(3 * 60_000);
  for (const fix of fixes('04:03:01')) positions(fix);
  expect(fleetNow().getHours()).toBe(4);

  stop();
  expect(fleetNow().getHours()).toBe(10);
  await open(accid + 1);
  expect(fleetNow().getHours()).toBe(10);
  stop();
  await open(accid);
  expect(fleetNow().getHours()).toBe(4);
});
