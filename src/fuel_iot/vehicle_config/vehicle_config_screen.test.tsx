/*
 * Drives the configuration screen against the demo server, mostly to prove that a save writes the
 * right fields to the right vehicle. `server.hold` delays chosen answers, `server.reply` replaces
 * them, and a direct `saveVehicleFuelConfig` plays the colleague who writes while the screen is
 * open. What counts in the end is what the server was sent or has stored, besides what the screen
 * says. Time is faked, so long waits cost nothing.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { getVehicleFuelConfig, saveVehicleFuelConfig } from '../api/vehicle_config';
import { configOf, NEW_CONFIG } from './config_fields';
import { IotVehicleConfigScreen } from './vehicle_config_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const Stack = createNativeStackNavigator();
/**
 * Picks out the requests of one task, for one vehicle if given. Parameters are compared as text,
 * hence '101' and not 101.
 */
const task = (name: string, vindex?: string) => (request: DemoRequest) =>
  request.params.task === name && (!vindex || request.params.vindex === vindex);

/**
 * Signing in comes first, as the screen loads its data once it is shown; the wait lets those
 * answers arrive.
 */
async function open(params?: object, user = 'demo') {
  await server.signIn(user);
  await show(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Config" component={IotVehicleConfigScreen as never} initialParams={params} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await wait(500);
}

async function choose(vehicle: RegExp) {
  await press(/^Vehicle:/);
  fireEvent.press(screen.getByRole('radio', { name: vehicle }));
  await wait(500);
}

/**
 * The button is missing, not just disabled, while there is no configuration to save.
 */
const canSave = () => screen.queryByRole('button', { name: 'Save' }) !== null;

test('what is shown and saved is the chosen vehicle’s own, however late the former one’s answer comes', async () => {
  const answerFormer = server.hold(task('get_config', '101'));
  const answer = server.hold(task('get_config', '104'));
  await open({ vindex: 101 });
  await choose(/LT 302 TK/);
  // The answer for 101 comes when 104 is already chosen. It must not open a form, or a save would
  // write the values of 101 to 104.
  answerFormer();
  await wait(500);
  expect(canSave()).toBe(false);
  answer();
  await wait(500);

  fireEvent.press(screen.getByRole('switch', { name: 'OBD' }));
  fireEvent.changeText(screen.getByLabelText('OBD fuel PID'), '2F');
  // Switched off again, the PID is hidden but still sent, as '2F' beside an `obd_enabled` of '0'.
  fireEvent.press(screen.getByRole('switch', { name: 'OBD' }));
  // A number left unfinished after its comma is read as 7.
  fireEvent.changeText(screen.getByLabelText('Window'), '7,');
  await press('Save');
  expect(screen.getByText('Saved.')).toBeTruthy();
  const [sent, ...more] = server.asked(task('save_config'));
  // One press makes exactly one save.
  expect(more).toEqual([]);
  expect(sent?.params).toMatchObject({ vindex: '104', obd_enabled: '0', obd_fuel_pid: '2F', smoothing_window: '7' });
});

test('a vehicle’s first configuration is sent whole, and counts as saved only once it is there', async () => {
  await open({ vindex: 104 });
  server.demo.faults.calls['IotManager/save_config'] = 'dropping';
  await press('Save');
  await wait(5000);
  expect(screen.queryByText('Saved.')).toBeNull();
  await press('OK');
  // The fault has to go before the second attempt, which is the one that must succeed.
  server.demo.faults.calls = {};
  fireEvent.changeText(screen.getByLabelText('Window'), '7');
  await press('Save');
  expect(screen.getByText('Saved.')).toBeTruthy();
  // Only the window was touched, so all the other fields must have arrived with the values of a
  // new configuration.
  expect(await getVehicleFuelConfig(104)).toEqual({ ...configOf(NEW_CONFIG), smoothing_window: 7 });
});

test('what a colleague has changed meanwhile stays, and a lost answer is no failure', async () => {
  await open({ vindex: 101 });
  const config = (await getVehicleFuelConfig(101))!;
  // Written after the screen has read its copy, so the form still holds the former threshold.
  await saveVehicleFuelConfig(101, { ...config, loss_threshold_pct: 22 });
  fireEvent.changeText(screen.getByLabelText('Coefficient 1'), '1,25');
  // The release function is not kept, so the save is never answered. 'Saved.' has to appear
  // without that answer once the 70 seconds are over.
  server.hold(task('save_config'));
  await press('Save');
  await wait(70_000);
  expect(screen.getByText('Saved.')).toBeTruthy();
  // Both changes stand: 22 from the colleague and 1.25 from the form.
  expect(await getVehicleFuelConfig(101)).toEqual({ ...config, loss_threshold_pct: 22, tank1_coefficient: 1.25 });
});

test('who turns alerts on brings back no address that a colleague has taken off', async () => {
  const stored = async () => (await getVehicleFuelConfig(101))!;
  await server.signIn('demo');
  const off = { alert_email_enabled: false, alert_sms_enabled: false };
  const addresses = { alert_emails: 'old@x.example, new@x.example', alert_phones: '+237 600' };
  // The addresses are stored with their alerts off, so turning an alert on is the form's only
  // change.
  await saveVehicleFuelConfig(101, { ...(await stored()), ...off, ...addresses });
  await open({ vindex: 101 });
  fireEvent.press(screen.getByRole('switch', { name: 'By email' }));
  // The form still holds both addresses; saving must not send the old one back.
  await saveVehicleFuelConfig(101, { ...(await stored()), alert_emails: 'new@x.example' });
  await press('Save', 'OK');
  expect(await stored()).toMatchObject({ alert_email_enabled: true, alert_emails: 'new@x.example' });

  fireEvent.press(screen.getByRole('switch', { name: 'By SMS' }));
  // This time no number is left, so the alert would go nowhere: the save is held up, the stored
  // switch stays off, and the field shows the now empty value.
  await saveVehicleFuelConfig(101, { ...(await stored()), alert_phones: '' });
  await press('Save');
  expect(screen.getByText(/This field is required\s+Phone numbers/)).toBeTruthy();
  expect(await stored()).toMatchObject({ alert_sms_enabled: false, alert_phones: '' });
  expect(screen.getByLabelText('Phone numbers').props.value).toBe('');
});

// Two unreadable answers: one that is no JSON object at all, and one that reports success but has
// a text where the configuration belongs.
test.each([['Bad gateway'], [{ success: true, data: 'Bad gateway' }]])(
  'a configuration that could not be read (%j) is not replaced by the usual one',
  async (answer) => {
    server.reply(task('get_config'), answer);
    await open({ vindex: 101 });
    expect(screen.getByText('Loading failed')).toBeTruthy();
    // A form filled from `NEW_CONFIG` could be saved here over a configuration that does exist.
    expect(canSave()).toBe(false);
  },
);

test('once the server is back, “Retry” reads all that the screen shows', async () => {
  // The reply's condition reads this variable at each request, so setting it to false brings the
  // server back.
  let isDown = true;
  server.reply(({ params }) => isDown && Boolean(params.plug || params.sys === 'GetVehiclesTree'), 'Bad gateway', 502);
  await open({ vindex: 101 });
  isDown = false;
  await press('Retry');
  expect(screen.getByText('fuel sensor')).toBeTruthy();
  // `ProfileField` shows '#' and a number for a profile its catalogue lacks, so none of these
  // means that the catalogues were read again too.
  expect(screen.queryByText(/^#\d/)).toBeNull();
});

test('a refused save leaves what was typed, and another vehicle is not opened over it unasked', async () => {
  await open({ vindex: 101 }, 'assistant');
  fireEvent.changeText(screen.getByLabelText('Channel 1'), 'AIN9');
  await press('Save', 'OK');
  // Choosing another vehicle with 'AIN9' unsaved brings up a question, and 'Cancel' keeps both the
  // vehicle and the text.
  await choose(/LT 302 TK/);
  await press('Cancel');
  expect(screen.getByDisplayValue('AIN9')).toBeTruthy();
});

test('another client is not chosen over unsaved changes unasked', async () => {
  await open({ vindex: 500001 }, 'partner');
  fireEvent.changeText(screen.getByLabelText('Channel 1'), 'AIN9');
  await press(/^Working on/);
  // The second entry is another client than the current one, 'My account', which must still be in
  // place after 'Cancel'.
  fireEvent.press(screen.getAllByRole('radio')[1]!);
  await wait(500);
  await press('Cancel');
  expect(screen.getByDisplayValue('AIN9')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Working on: My account' })).toBeTruthy();
});
