import { act, fireEvent, screen } from '@testing-library/react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { fakeNavigation, settle, show } from '@/kit/testing';

import { storeVehicle } from '../api/vehicle_settings';
import { VehicleEditScreen } from './vehicle_edit_screen';

jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual<object>('@react-navigation/native'),
  usePreventRemove: () => undefined,
}));
jest.mock('@/fleet/shared/vehicle_provider', () => ({ useVehicles: () => ({ refresh: async () => undefined }) }));

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const stored = () => server.asked(({ params }) => params.task === 'store').map(({ params }) => params);
const type = (field: string, text: string) => fireEvent.changeText(screen.getByLabelText(field), text);

async function press(name: string | RegExp, role: 'button' | 'radio' = 'button') {
  fireEvent.press(screen.getAllByRole(role, { name }).at(-1)!);
  await act(async () => jest.advanceTimersByTime(500));
  await settle();
}

async function open(user?: string) {
  await server.signIn(user);
  const { navigation, setFocused, Provider } = fakeNavigation();
  const route = { params: { vindex: 101 } };
  await show(
    <Provider>
      <VehicleEditScreen {...({ navigation, route } as unknown as ScreenProps<'VehicleEdit'>)} />
    </Provider>,
  );
  return { navigation, setFocused };
}

test('sends figures as they were meant, speed and odometer only when new, and shows what the server then holds', async () => {
  const { navigation, setFocused } = await open();
  type('Registration', ' LT 1 ');
  type('Year', '-20a1.9');
  expect(screen.getByLabelText('Year').props.value).toBe('2019');
  type('Fuel consumption (L/100km)', '7,5');
  await press('Save');
  expect(stored()).toMatchObject([{ id: '101', tag: 'LT 1', cons_factor: '7.5' }]);
  expect(stored()[0]).not.toHaveProperty('speed');
  expect(stored()[0]).not.toHaveProperty('odometer');
  await press('OK');
  expect(navigation.goBack).toHaveBeenCalledTimes(1);

  act(() => setFocused(true));
  await settle();
  type('Odometer (km)', '150 000,5');
  await press(/^Max Speed/);
  expect(screen.queryByText('System default')).toBeNull();
  await press('130 km/h', 'radio');
  await press('Save');
  expect(stored()[1]).toMatchObject({ speed: '130', odometer: '150000.5' });
  expect(screen.getByLabelText('Odometer (km)').props.value).toBe('150000,5');
});

test('a colleague keeps what he has changed meanwhile, and an odometer is turned back only on purpose', async () => {
  const { setFocused } = await open();
  await storeVehicle({ id: 101, tag2: 'NEW 2', odometer: 200000 });
  type('Year', '2020');
  await press('Save');
  await press('OK');
  expect(stored().at(-1)).toMatchObject({ year: '2020', tag2: 'NEW 2' });

  act(() => setFocused(true));
  await settle();
  const sent = stored().length;
  type('Odometer (km)', '125.000');
  await press('Save');
  expect(screen.getByText('Odometer (km): 200000 → 125')).toBeTruthy();
  await press('Cancel');
  expect(stored()).toHaveLength(sent);
});

test('who turns back the odometer of a vehicle on the road is asked once', async () => {
  let odometer = 150_000;
  const row = {
    id: 101,
    tag: 'LT 1',
    get odometer() {
      return (odometer += 1);
    },
  };
  server.reply(({ params }) => params.task === 'load', { rows: [row] });
  await open();
  type('Odometer (km)', '125000');
  await press('Save');
  expect(screen.getByText(/^Odometer \(km\): 15000\d → 125000$/)).toBeTruthy();
  await press('Confirm');
  expect(stored()).toMatchObject([{ odometer: '125000' }]);
});

test('sends nothing that cannot be read, and never a field that the server did not give', async () => {
  server.reply(({ params }) => params.task === 'load', { rows: [{ id: 101, tag: 'LT 1', year: '', cons_mode: 1 }] });
  await open();
  type('Fuel consumption (L/100km)', '7..5');
  await press('Save');
  await press('OK');
  type('Fuel consumption (L/100km)', '');
  type('Registration', '  ');
  await press('Save');
  expect(screen.getByText('Registration is required')).toBeTruthy();
  await press('OK');
  expect(stored()).toEqual([]);
  type('Registration', 'LT 2');
  await press('Save');
  const fields = Object.entries(stored()[0]!).filter(([name]) => !/^(acc_|_rnd$|frm$|select$|task$)/.test(name));
  expect(Object.fromEntries(fields)).toEqual({ id: '101', tag: 'LT 2', year: '0', cons_mode: '1', cons_factor: '0' });
});

test('a refused change is told and stays to be saved', async () => {
  await open('assistant');
  type('Model', 'Lorry');
  await press('Save');
  expect(screen.getByText('Permission denied')).toBeTruthy();
  expect(screen.getByLabelText('Model').props.value).toBe('Lorry');
});
