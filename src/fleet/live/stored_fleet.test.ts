/*
 * Checks that places come back from the device as they were saved, and that malformed entries are
 * either turned into the expected types or left out.
 */
import { useDemoServer } from '@/core/testing';
import { storage } from '@/platform/storage';

import { getGeozones } from '../api/geozones';
import { getWaypoints } from '../api/waypoints';
import { fleetStorage } from './stored_fleet';

const server = useDemoServer();
const { geozones, waypoints } = fleetStorage(7, 0);

it('gives places back as they were stored', async () => {
  await server.signIn();
  const zones = await getGeozones();
  const points = (await getWaypoints()).map((point) => ({ ...point, priv: 1 }));
  // Gives 0 when either list is empty; two empty lists would pass the comparisons below without
  // proving anything.
  expect(zones.length && points.length).toBeGreaterThan(0);
  await geozones.save(zones);
  await waypoints.save(points);
  expect((await geozones.load()).places).toEqual(zones);
  expect((await waypoints.load()).places).toEqual(points);
});

it('makes texts and numbers of whatever stored places hold', async () => {
  const zones = [null, { id: 1 }, { id: '2', name: { fr: 'Port' }, vertex: 4, color: [] }];
  const wps = ['x', { id: 3, name: {}, latitude: '4.05', longitude: null }];
  // Written past `save`, under the key and member that `load` reads for account 7.
  await storage.set('torvane_geozones_7', JSON.stringify({ zones }));
  await storage.set('torvane_waypoints_7', JSON.stringify({ wps }));
  // The match also compares lengths, so `null` and the zone with nothing but an id must be gone.
  expect((await geozones.load()).places).toMatchObject([{ id: 2, name: '', vertex: '4', color: '#3b82f6' }]);
  expect((await waypoints.load()).places).toMatchObject([{ id: 3, name: '', latitude: 4.05, longitude: 0 }]);
});
