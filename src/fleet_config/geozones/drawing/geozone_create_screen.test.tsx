import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { fireEvent, screen } from '@testing-library/react-native';

import { navigationRef } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { getGeozoneGroups } from '@/fleet/api/geozones';
import { press, show, type, wait } from '@/kit/testing';

import { zoneMaker } from './create_zone';
import { GeozoneCreateScreen } from './geozone_create_screen';

const mockRefreshed = jest.fn(async () => undefined);
jest.mock('@/fleet/shared/vehicle_provider', () => ({ useVehicles: () => ({ refreshGeozones: mockRefreshed }) }));

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const Stack = createNativeStackNavigator();
const task = (name: string) => (request: { params: Record<string, string> }) => request.params.task === name;
const Blank = () => null;
const tap = (latitude: number, longitude: number) =>
  fireEvent(screen.getByTestId('map'), 'press', { latitude, longitude });

async function open(gid: number) {
  await show(
    <NavigationContainer
      ref={navigationRef}
      initialState={{ routes: [{ name: 'Before' }, { name: 'GeozoneCreate', params: { gid } }] }}
    >
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Before" component={Blank} />
        <Stack.Screen name="GeozoneCreate" component={GeozoneCreateScreen as never} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await wait(500);
}

test('a drawn zone joins the chosen group', async () => {
  await server.signIn();
  await open((await getGeozoneGroups())[1]!.id);

  for (const corner of [1, 2, 3, 4]) tap(4 + corner / 100, 9.7 - (corner % 2) / 100);
  fireEvent(screen.getByTestId('map'), 'longPress', { latitude: 4, longitude: 9 });
  await press('Continue');
  type('Name', ' Quay ');
  type('Max speed (km/h)', 'fast');
  await press('Save');
  expect(screen.getByText(/Max speed \(km\/h\): Enter a number/)).toBeTruthy();
  await press('OK');
  type('Max speed (km/h)', '030');
  await press('Zone alerts');
  type('Max time in zone (min)', '2,5');
  await press('Save');
  expect(screen.getByText('Geozone created.')).toBeTruthy();

  const [, group] = await getGeozoneGroups();
  expect(group!.zones.filter(({ name }) => name === 'Quay')).toMatchObject([
    { vertex: '4.010000:9.690000*4.020000:9.700000*4.030000:9.690000', max_speed: 30, max_tinzone: 2.5, show: 1 },
  ]);
  expect(mockRefreshed).toHaveBeenCalled();
  await press('OK');
  expect(screen.queryByTestId('map')).toBeNull();
});

test('an older zone of the same name stays in its group', async () => {
  await server.signIn();
  const isSent = () => server.asked(task('new')).length > 0;
  const listed = (...ids: number[]) => [
    { oid: 1, text: 'Sites', children: ids.map((oid) => ({ oid, name: 'Quay', vertex: '4,9,100' })) },
  ];
  server.reply((request) => task('list')(request) && !isSent(), listed(11));
  server.reply((request) => task('list')(request) && isSent(), listed(11, 12));
  server.reply(task('new'), { success: true, message: '_OK_' });
  server.reply(task('move'), '_OK_');
  await zoneMaker()({ name: 'Quay', color: '#000000', vertex: '4,9,100' }, 2);
  expect(server.asked(task('move')).map(({ params }) => [params.vindex, params.gid])).toEqual([['12', '2']]);
});

test('a zone whose answer was lost is drawn once, and joins its group at the next try', async () => {
  await server.signIn();
  const [, group] = await getGeozoneGroups();
  const make = zoneMaker();
  const zone = { name: 'Quay', color: '#000000', vertex: '4.000000,9.000000,100' };
  server.demo.faults.calls['GeoZonesEdit/new'] = 'losing';
  const first = expect(make(zone, group!.id)).rejects.toThrow('Connection error');
  server.demo.faults.calls['GeoZonesEdit/list'] = 'failing';
  await first;
  server.demo.faults.calls = {};
  await make({ ...zone, max_speed: 30 }, group!.id);
  const zones = (await getGeozoneGroups()).flatMap((one) => one.zones).filter(({ name }) => name === 'Quay');
  expect(zones).toMatchObject([{ groupId: group!.id, max_speed: 30 }]);
});

test('a refused zone stays drawn, and is not left without a question', async () => {
  await server.signIn('assistant');
  await open(0);
  fireEvent.press(screen.getByRole('radio', { name: 'Circle' }));
  tap(4, 9);
  await press('Continue');
  type('Name', 'Yard');
  await press('Save');
  expect(screen.getByText('Permission denied')).toBeTruthy();
  await press('OK', 'Back');
  expect(screen.getByText('Leave without saving?')).toBeTruthy();
  await press('Cancel');
  expect(screen.getByTestId('circle').props).toMatchObject({ center: { latitude: 4, longitude: 9 }, radius: 100 });
});

test('another zone, drawn after one that got no answer, does not take its place', async () => {
  await server.signIn();
  await open(0);
  fireEvent.press(screen.getByRole('radio', { name: 'Circle' }));
  tap(4, 9);
  await press('Continue');
  type('Name', 'Quay');
  server.demo.faults.calls = { 'GeoZonesEdit/new': 'losing', 'GeoZonesEdit/list': 'dropping' };
  await press('Save');
  await wait(3000);
  server.demo.faults.calls = {};
  await press('OK', 'Clear');
  tap(5, 10);
  expect(screen.getByLabelText('Name')).toHaveDisplayValue('');
  type('Name', 'Yard');
  await press('Save');
  const names = (await getGeozoneGroups()).flatMap(({ zones }) => zones).map(({ name }) => name);
  expect(names).toEqual(expect.arrayContaining(['Quay', 'Yard']));
});
