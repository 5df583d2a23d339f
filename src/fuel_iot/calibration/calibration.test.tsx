import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { fireEvent, screen, within } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { button, press, settle, show, type, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { addCalibrationPoint, listCalibration, updateCalibrationPoint } from '../api/calibration';
import { IotCalibrationScreen } from './calibration_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const Stack = createNativeStackNavigator<{ IotCalibration: { tank_profile_id?: number | string } }>();
const asked = (task: string, plug = 'TankCalibration') =>
  server.asked(({ params }) => params.plug === plug && params.task === task).map(({ params }) => params);

/** A tank of the demonstration: 4 and 5 have ten and two points. */
async function open(tank: number | string, user = 'demo') {
  await server.signIn(user);
  await show(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen
          name="IotCalibration"
          component={IotCalibrationScreen as never}
          initialParams={{ tank_profile_id: tank }}
        />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await wait(500);
}

async function choose(role: 'radio', name: string | RegExp) {
  fireEvent.press(screen.getByRole(role, { name }));
  await settle();
}

test('after a failure the points and the versions are read again together', async () => {
  let isDown = true;
  server.reply(({ params }) => isDown && params.package === 'iotmanager.calibration', 'Bad gateway', 502);
  await open('4');
  expect(screen.getByRole('radio', { name: 'History (—)' })).toBeTruthy();
  isDown = false;
  await press('Retry');
  expect(screen.getByRole('radio', { name: /^Points \(\d+\)/ })).toBeTruthy();
  expect(screen.getByRole('radio', { name: /^History \(\d+\)/ })).toBeTruthy();
});

test('a reading below 0 is typed, stored and tried as it is, and stands in its place at once', async () => {
  await open('5');
  await press('Add');
  type('Sensor value', '-2,5');
  type('Volume (L)', '1.5');
  type('Reference temperature', '0');
  await press('Save');
  expect(asked('new')).toMatchObject([
    { tank_profile_id: '5', sensor_value: '-2.5', volume_liters: '1.5', temperature_ref: '0' },
  ]);

  // The list is slow to come again, and the point has moved to the end meanwhile.
  const isList = ({ params }: DemoRequest) => params.plug === 'TankCalibration' && params.task === 'list';
  const release = server.hold((request) => isList(request) && asked('update').length > 0);
  await press(/-2\.5 → 1\.5 L/);
  type('Sensor value', '120');
  await press('Save');
  expect(screen.getByLabelText('Sensor range: 0–120')).toBeTruthy();
  expect(within(button(/120 → 1\.5 L/)).getByText('Decreasing')).toBeTruthy();
  release();
  await settle();

  type('Sensor value', '-1');
  await press('=');
  expect(asked('interpolate')).toMatchObject([{ sensor_value: '-1' }]);
});

test('a text that is no number is not saved, nor is a point without a volume', async () => {
  await open(5);
  await press('Add');
  type('Sensor value', '12');
  await press('Save');
  expect(screen.getByText('Give a sensor value and a volume.')).toBeTruthy();
  await press('OK');
  type('Volume (L)', '1.2.3');
  await press('Save');
  expect(screen.getByText('Malformed form')).toBeTruthy();
  await press('OK');
  // More than the tank holds.
  type('Volume (L)', '777');
  await press('Save');
  expect(screen.getByText('Malformed form')).toBeTruthy();
  expect(asked('new')).toEqual([]);
});

test('a point is one measurement: of two people’s, one’s reading never gets the other’s litres', async () => {
  await open(5);
  const [, point] = await listCalibration(5);
  await press(/100 → 60 L/);
  await updateCalibrationPoint({ ...point!, sensor_value: 50, volume_liters: 31 });
  type('Volume (L)', '58');
  await press('Save');
  expect(asked('update').at(-1)).toMatchObject({ sensor_value: '100', volume_liters: '58' });

  // A temperature says nothing against the litres that somebody has corrected.
  await press(/100 → 58 L/);
  await updateCalibrationPoint({ ...point!, volume_liters: 57 });
  type('Reference temperature', '15,5');
  await press('Save');
  expect(asked('update').at(-1)).toMatchObject({ volume_liters: '57', temperature_ref: '15.5' });
});

test('points that came after the table was read are lost only once the user knows of them', async () => {
  await open(5);
  await press('Generate');
  type('Sensor value when empty', '0');
  type('Sensor value when full', '100');
  type('Steps', '5');
  await addCalibrationPoint(5, { sensor_value: 50, volume_liters: 31, temperature_ref: null });
  await press('Generate', 'Generate');
  expect(screen.getByText(/\s3 existing points will be lost/)).toBeTruthy();
  await press('Cancel');
  expect(asked('generate')).toEqual([]);

  server.hold('TankCalibration/generate');
  await press('Generate', 'Generate');
  await wait(35_000);
  // The answer was lost, and the new table is there.
  expect(screen.queryByText('Steps')).toBeNull();
  expect(screen.getByText('50 → 30 L')).toBeTruthy();
  expect(asked('generate')).toHaveLength(1);
});

test('a yes holds for the very points that are lost, and not for those that came in the meantime', async () => {
  await open(4);
  await press('Generate');
  type('Sensor value when empty', '0');
  type('Sensor value when full', '5');
  const [point] = await listCalibration(4);
  await updateCalibrationPoint({ ...point!, volume_liters: 1 });
  await press('Generate', 'Generate');
  await updateCalibrationPoint({ ...point!, volume_liters: 2 });
  await press('Generate');
  expect(asked('generate')).toEqual([]);
  expect(screen.getByText('This has been changed meanwhile')).toBeTruthy();
  await press('Generate');
  expect(asked('generate')).toHaveLength(1);
});

test('with another tank, no version of the former one can be restored, even where the new one cannot be read', async () => {
  await open(5);
  await choose('radio', /^History/);
  expect(screen.getByText('Table generated')).toBeTruthy();
  const isOfVan = ({ params }: DemoRequest) => params.tank_profile_id === '4';
  const release = server.hold(isOfVan);
  server.reply(isOfVan, { success: false, msg: 'Locked' });
  await press(/^Tank profile: /);
  await choose('radio', /^Van tank/);
  expect(screen.queryByText('Table generated')).toBeNull();
  release();
  await wait(500);
  expect(screen.getByText('Locked')).toBeTruthy();
  expect(screen.queryByText('Table generated')).toBeNull();
  expect(button('Generate')).toBeDisabled();
});

test('a table is generated only once the user knows what is lost, and its former version can be restored', async () => {
  await open(4);
  await press('Generate');
  type('Sensor value when empty', '0');
  type('Steps', '1');
  await press('Generate');
  expect(screen.getByText('Fill the capacity, both bounds and at least 2 steps.')).toBeTruthy();
  await press('OK');
  type('Sensor value when full', '5');
  type('Steps', '3');
  await press('Generate');
  expect(screen.getByText(/Van tank 70 L\.\s+10 existing points will be lost\./)).toBeTruthy();
  expect(asked('generate')).toEqual([]);
  await press('Generate');
  expect(asked('generate')).toMatchObject([{ capacity: '70', min_sensor: '0', max_sensor: '5', steps: '3' }]);
  expect(screen.getByText('2.5 → 35 L')).toBeTruthy();

  await choose('radio', 'History (3)');
  await press(/^Point added/, 'Restore');
  expect(asked('restore', 'CalibrationHistory')).toHaveLength(1);
  expect(screen.getByText('2.4 → 29 L')).toBeTruthy();
});

test('a refusal is told, and so is a lost connection', async () => {
  await open(5, 'assistant');
  await choose('radio', /^History/);
  await press(/^Table generated/, 'Restore');
  expect(screen.getByText('You may look at this, but not change it.')).toBeTruthy();
  await press('OK');
  server.offline = true;
  fireEvent(button(/0 → 0 L/), 'longPress');
  await wait(500);
  await press('Delete');
  await wait(5000);
  expect(screen.getByText(/it may have been done/)).toBeTruthy();
});
