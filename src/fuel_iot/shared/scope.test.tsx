import { act, fireEvent, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { clearAllCaches } from '@/core/state/caches';
import { useLoad } from '@/core/state/load';
import { useDemoServer } from '@/core/testing';
import { settle, show, wait } from '@/kit/testing';
import { storage } from '@/platform/storage';

import { getFleetFuelStatus } from '../api/monitoring';
import { getIotScope, setIotScope } from '../api/scope';
import { IotScopeBar } from './scope_bar';
import { useScopeKey } from './scope_key';
import { useVehicleChoice } from './vehicle_choice';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const KEY = 'iot.scope.client';
const askedFor = () =>
  server.asked(({ params }) => params.task === 'fleet_status').map((one) => one.params.client_userid);

function Fleet() {
  const { data, loading } = useLoad(useScopeKey(), getFleetFuelStatus);
  const options = async () => (await getFleetFuelStatus()).map(({ vindex, tag }) => ({ value: vindex, name: tag }));
  const { vindex } = useVehicleChoice(options, { vindex: 10_010_001 });
  return (
    <>
      <IotScopeBar />
      <Text testID="fleet">{loading ? 'loading' : data?.map((one) => Math.floor(one.vindex / 10_000)).join()}</Text>
      <Text testID="vehicle">{String(vindex)}</Text>
    </>
  );
}

const shown = (id: string) => screen.getByTestId(id).props.children as string | undefined;

test('the client that the device keeps counts from the first request; another one empties the screen at once', async () => {
  await storage.set(KEY, JSON.stringify({ id: 1001, name: 'Levant', owner: 50 }));
  await server.signIn('partner');
  await show(<Fleet />);
  await wait(500);
  expect(new Set(askedFor())).toEqual(new Set(['1001']));
  expect(shown('fleet')).toMatch(/^(1001,?)+$/);
  expect(shown('vehicle')).toBe('10010001');

  // The former client's list is still on its way when the next one is chosen.
  const release = server.hold(({ params }) => params.client_userid === '1002');
  fireEvent.press(screen.getByRole('button', { name: /^Working on: / }));
  await wait(500);
  fireEvent.changeText(screen.getByLabelText('Search...'), 'pharma');
  await wait(300);
  fireEvent.press(screen.getByRole('radio', { name: 'Pharma Express' }));
  await settle();
  expect(shown('fleet')).toBe('loading');
  expect(shown('vehicle')).toBe('undefined');
  act(() => setIotScope({ id: 1003, name: 'Boulangerie Kassa' }));
  release();
  await wait(500);
  expect(shown('fleet')).toMatch(/^(1003,?)+$/);
  expect(shown('vehicle')).toBe('0');
  expect(JSON.parse((await storage.get(KEY)) ?? '')).toEqual({ id: 1003, name: 'Boulangerie Kassa', owner: '50/0' });

  screen.unmount();
  for (const other of ['stagiaire', 'client1']) {
    await server.signIn(other);
    expect(getIotScope().id).toBe(0);
  }
  await clearAllCaches();
  await settle();
  expect(JSON.parse((await storage.get(KEY)) ?? '')).toMatchObject({ id: 0, owner: '1001/0' });
});
