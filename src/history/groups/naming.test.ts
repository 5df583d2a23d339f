import { useDemoServer } from '@/core/testing';

import { loadVehicleTree } from '../api/vehicle_settings';
import { groupNamer } from './naming';

const server = useDemoServer();
const names = async () => (await loadVehicleTree()).map(({ text }) => text);

test('a group is made once, and has the name that was typed last, whatever got lost before', async () => {
  await server.signIn();
  const before = await names();
  const store = groupNamer(await loadVehicleTree());
  const { calls } = server.demo.faults;
  calls['VehiclesSetting/new'] = 'losing';
  calls['VehiclesSetting/list'] = 'failing';
  await expect(store('Depot')).rejects.toThrow();
  calls['VehiclesSetting/list'] = 'ok';
  await store('Depots');
  expect(await names()).toEqual([...before, 'Depots']);
});
