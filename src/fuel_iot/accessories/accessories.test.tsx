import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react-native';

import { navigationRef } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { button, press, show, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { setIotScope } from '../api/scope';
import { IotObjectScreen } from './object/object_screen';
import { IotObjectsScreen } from './objects_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  setIotScope({ id: 0, name: '' });
  jest.useRealTimers();
});

const Stack = createNativeStackNavigator();
const task = (name: string) => (request: DemoRequest) => request.params.task === name;
const sent = (name: string) => server.asked(task(name)).map(({ params }) => params);
const tab = (name: RegExp) => fireEvent.press(screen.getByRole('radio', { name }));

async function open(route: 'IotObjects' | 'IotObject', params?: object, user = 'demo') {
  await server.signIn(user);
  await show(
    <NavigationContainer ref={navigationRef}>
      <Stack.Navigator initialRouteName={route} screenOptions={{ headerShown: false }}>
        <Stack.Screen name="IotObjects" component={IotObjectsScreen} />
        <Stack.Screen name="IotObject" component={IotObjectScreen as never} initialParams={params} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await wait(1000);
}

const BOX = { vindex: 106, key: '106.box' };
const SIMULATED = { vindex: 106, key: '106.sim' };

describe('an action on a real accessory', () => {
  test('is asked about first, and sent once however often it is pressed', async () => {
    await open('IotObject', BOX);
    tab(/^Actions/);
    await press('Run');
    expect(screen.getByText(/^Switch all outputs off\s+The command is sent to the tracker of LT 106/)).toBeTruthy();
    expect(sent('invoke')).toEqual([]);
    const yes = button('Run');
    act(() => {
      fireEvent.press(yes);
      fireEvent.press(yes);
    });
    await wait(500);
    expect(sent('invoke')).toMatchObject([{ key: '106.box', action: 'all_off' }]);
    expect(screen.getByText('Command sent.')).toBeTruthy();
  });

  test('that got no answer is not sent again, nor said to have failed, and its form stays', async () => {
    await open('IotObject', BOX);
    tab(/^Actions/);
    fireEvent.press(screen.getAllByRole('button', { name: 'Run' })[1]!);
    await wait(500);
    fireEvent.changeText(screen.getByLabelText('Duration'), '700');
    server.hold(task('invoke'));
    await press('Run');
    await wait(70_000);
    expect(screen.getByText(/may have been carried out/)).toBeTruthy();
    await press('OK');
    expect(screen.getByDisplayValue('700')).toBeTruthy();
    expect(sent('invoke')).toMatchObject([{ action: 'pulse', params: 'output=1\nduration=700' }]);
  });
});

test('a simulated accessory is driven, its values forced, and removed', async () => {
  await open('IotObjects');
  fireEvent.changeText(screen.getByPlaceholderText('Model, plate or identifier...'), 'trial');
  await press(/Trial in the cool box/, /^Temperature: /);
  fireEvent.changeText(screen.getByLabelText('Value'), '12,5');
  await press('Apply');
  expect(sent('sim_set')).toMatchObject([{ property: 'temperature', value: '12.5' }]);
  expect(button('Temperature: 12.5 °C')).toBeTruthy();
  tab(/^Actions/);
  fireEvent.press(screen.getAllByRole('button', { name: 'Simulate' })[0]!);
  await wait(500);
  fireEvent.changeText(screen.getByLabelText('Highest allowed *'), '9,5');
  await press('Run', 'OK');
  expect(button('Highest allowed: 9.5 °C')).toBeTruthy();
  await press('Remove the object', 'Remove');
  expect(screen.queryByText('Trial in the cool box')).toBeNull();
  expect(sent('sim_remove')).toMatchObject([{ key: '106.sim' }]);
});

test('an accessory stays in sight when it cannot be read again, until the server says that it has gone', async () => {
  await open('IotObject', SIMULATED);
  server.offline = true;
  await press('Refresh');
  await wait(3000);
  expect(screen.getByText('Cannot contact server.')).toBeTruthy();
  expect(screen.getByText('N3 Cold')).toBeTruthy();
  server.offline = false;
  server.reply(task('instances'), { success: true, rows: [] });
  await press('Refresh');
  expect(screen.getByText('Object not found')).toBeTruthy();
});

test('a client’s accessory is read and commanded for that client; another scope ends the choice', async () => {
  await open('IotObjects', undefined, 'partner');
  await press(/^Account/);
  fireEvent.press(screen.getByRole('radio', { name: /^Demo Fleet/ }));
  await wait(500);
  await press(/^Beacon and lock/);
  tab(/^Actions/);
  await press('Run', 'Run');
  expect(sent('invoke')).toMatchObject([{ key: '106.box', client_userid: '100' }]);
  await press('OK', 'Back');
  act(() => setIotScope({ id: 1001, name: 'Transports du Levant' }));
  await wait(500);
  expect(sent('instances').at(-1)).toMatchObject({ client_userid: '1001' });
  expect(button('Account: Transports du Levant')).toBeTruthy();
});
