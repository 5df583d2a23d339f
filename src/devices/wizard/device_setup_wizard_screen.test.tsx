/*
 * Drives the whole wizard against the demo server and judges it by the requests that arrive and
 * the texts that show. `open` signs in, reads the record for later comparison and renders the
 * screen; `goTo` and `choose` then move through it. A reply that is set before `open` decides what
 * the form begins with, while one set after it plays a colleague who changed the record meanwhile.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { button, fakeNavigation, press, settle, show, type, wait } from '@/kit/testing';

import { loadDeviceConfig, type DeviceConfig } from '../api/trackers/device_config';
import { DeviceSetupWizardScreen } from './device_setup_wizard_screen';

// Only `usePreventRemove` is replaced, by a hook that does nothing; the rest of the module stays
// real.
jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual<object>('@react-navigation/native'),
  usePreventRemove: () => undefined,
}));
// The wizard refreshes the vehicles after a save, so the stub needs a `refresh` that resolves.
jest.mock('@/fleet/shared/vehicle_provider', () => ({ useVehicles: () => ({ refresh: async () => undefined }) }));

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Tells a save from the reads, whose task is "get".
 */
const isUpdate = ({ params }: { params: Record<string, string> }) => params.task === 'update';

/**
 * The record is read before the screen renders, so `before` is what the server held at the start.
 * It comes straight from the server, without the fuel mode that the form adds.
 */
async function open(vindex = 112) {
  await server.signIn();
  const before = await loadDeviceConfig(vindex);
  const { navigation, Provider } = fakeNavigation();
  const navigate = jest.fn();
  const route = { params: { vindex } };
  // Only the props that the wizard uses are given, hence the cast.
  const props = { navigation: { ...navigation, navigate }, route } as unknown as ScreenProps<'DeviceSetupWizard'>;
  await show(
    <Provider>
      <DeviceSetupWizardScreen {...props} />
    </Provider>,
  );
  return { before, navigate };
}

/**
 * The name is matched in part, so a piece of a step's label is enough.
 */
const goTo = async (step: string) => {
  fireEvent.press(screen.getByRole('radio', { name: new RegExp(step) }));
  await wait(100);
};

/**
 * The button's name goes on with the present choice after the colon, so the pattern finds it
 * whatever is chosen.
 */
async function choose(field: string, option: string) {
  await press(new RegExp(`^${field}: `));
  fireEvent.press(screen.getByRole('radio', { name: option }));
  await wait(500);
}

// Five times Next leads from Device to Review. The first save sends a request although nothing was
// changed, which is why two are counted at the end. The switch is pressed twice and so must not
// show up as a change.
test('a walk through every step changes on the server only what was changed', async () => {
  const { before } = await open();
  await press('Next', 'Next', 'Next', 'Next', 'Next', 'Save');
  expect(screen.getByText('Configuration saved')).toBeTruthy();
  expect(await loadDeviceConfig(112)).toEqual(before);

  await goTo('Device');
  type('Registration', ' LT 7');
  await goTo('Equipment');
  fireEvent.press(screen.getByRole('checkbox', { name: 'CH1' }));
  fireEvent.press(screen.getByRole('switch', { name: 'LCA Alarm' }));
  fireEvent.press(screen.getByRole('switch', { name: 'LCA Alarm' }));
  await press('Save');
  // The blank before "LT 7" stays: the registration is trimmed for the check, not for the record.
  expect(await loadDeviceConfig(112)).toEqual({ ...before, tag: ' LT 7', dvr_channels_mask: 4 });
  expect(server.asked(isUpdate)).toHaveLength(2);
});

// Only the VIN was typed, so the other three have to come from the record as it is read again on
// saving. Sending the form's old odometer would undo the distance driven since.
test('a save keeps what a colleague has set meanwhile, and the way that the vehicle has made', async () => {
  const { before } = await open();
  const meanwhile = { odometer: 111_044, gprs_apn: 'internet.b', intervals: 6 };
  server.reply(({ params }) => params.task === 'get', { rows: [{ ...before, ...meanwhile }] });
  type('VIN', 'ONE');
  await press('Save');
  expect(server.asked(isUpdate)).toMatchObject([
    { params: { vin: 'ONE', odometer: '111044', gprs_apn: 'internet.b', intervals: '6' } },
  ]);
});

// The port was changed on both sides, here to 5099 and there to 6000, so the save must stop at the
// question. Cancel has to end it before any update goes out.
test('a tracker that a colleague has sent to another server is not called back unasked', async () => {
  const { before } = await open();
  await goTo('Network');
  type('Port', '5099');
  const moved = { ...before, gprs_ip: 'gprs.other.example', gprs_port: 6000 };
  server.reply(({ params }) => params.task === 'get', { rows: [moved] });
  await press('Save');
  expect(screen.getByText('This has been changed meanwhile')).toBeTruthy();
  await press('Cancel');
  expect(server.asked(isUpdate)).toEqual([]);
});

// "8O" ends in a letter. The unreadable speed is reported before the odometer's question is asked,
// and the save opens the Reporting step itself, so the speed can be typed again without `goTo`.
// "125.000" is read as 125, not as 125 thousand.
test('an odometer is turned back only after a question, and what is no number is not sent', async () => {
  const { before } = await open();
  await goTo('Reporting');
  type('Speed limit (km/h)', '8O');
  await goTo('Equipment');
  type('Odometer (km)', '125.000');
  await press('Save');
  expect(screen.getByText('Speed limit (km/h): Enter a number')).toBeTruthy();
  await press('OK');
  type('Speed limit (km/h)', ' 80 ');
  await press('Save');
  expect(screen.getByText(`Odometer (km): ${String(before.odometer)} → 125`)).toBeTruthy();
  // Cancel sends neither figure; the next save asks again and then sends both, the speed without
  // its blanks.
  await press('Cancel');
  expect(server.asked(isUpdate)).toEqual([]);
  await press('Save', 'Confirm');
  expect(server.asked(isUpdate)).toMatchObject([{ params: { odometer: '125', speed: '80' } }]);
});

// The tank's volume is asked for with the gauge but not with mileage. So "38O" blocks the first
// save, and after the change of source the volume goes out as it was before.
test('a slip in a field that shows no more holds nothing up, and is not sent', async () => {
  const { before } = await open();
  await goTo('Fuel');
  await choose('Fuel measured on', 'Vehicle gauge (volts)');
  type('Tank Volume (litres)', '38O');
  await press('Save', 'OK');
  expect(server.asked(isUpdate)).toEqual([]);
  await choose('Fuel measured on', 'Mileage calculations');
  await press('Save');
  expect(screen.getByText('Configuration saved')).toBeTruthy();
  expect(await loadDeviceConfig(112)).toMatchObject({ fuel_meter: 0, tank_volume: before.tank_volume });
});

// The first update is held back until "TWO" has been typed. When it ends, the form still differs
// from what was stored, so it must not be called saved, and the second save has to carry "TWO".
test('what is changed while it is being saved is still to be saved', async () => {
  await open();
  const release = server.hold(isUpdate);
  type('VIN', 'ONE');
  await press('Save');
  type('VIN', 'TWO');
  release();
  await wait(500);
  expect(screen.queryByText('Configuration saved')).toBeNull();
  await press('Save');
  expect(screen.getByText('Configuration saved')).toBeTruthy();
  expect(button('Saved')).toBeTruthy();
  expect(server.asked(isUpdate).map(({ params }) => params.vin)).toEqual(['ONE', 'TWO']);
});

// An empty field and a null look alike as text. By the second save "ONE" has been stored, so the
// empty VIN must be sent as a change and not be taken for the null that the form began with.
test('a field that had no value can be emptied again while its first one is being saved', async () => {
  await server.signIn();
  server.reply(({ params }) => params.task === 'get', { rows: [{ ...(await loadDeviceConfig(112)), vin: null }] });
  await open();
  const release = server.hold(isUpdate);
  type('VIN', 'ONE');
  await press('Save');
  type('VIN', '');
  release();
  await wait(500);
  await press('Save');
  expect(server.asked(isUpdate).map(({ params }) => params.vin)).toEqual(['ONE', '']);
});

// The three values are a null, a text and a 2. A switch that wrote its own on and off would turn
// them into others; two presses must bring back the very value, and the null must not be sent at
// all.
test('a switch that is pressed twice goes back as it came', async () => {
  await server.signIn();
  const odd = { canbus: null, car_alarm: 'true', camera: 2 };
  server.reply(({ params }) => params.task === 'get', { rows: [{ ...(await loadDeviceConfig(112)), ...odd }] });
  await open();
  await goTo('Equipment');
  for (const name of ['FMS & CAN Bus', 'LCA Alarm', 'Digital Camera']) {
    fireEvent.press(screen.getByRole('switch', { name }));
    fireEvent.press(screen.getByRole('switch', { name }));
  }
  await press('Save');
  const [request] = server.asked(isUpdate);
  expect(request?.params).toMatchObject({ car_alarm: 'true', camera: '2' });
  expect(request?.params).not.toHaveProperty('canbus');
});

// Both fields are lacking, and the registration is named first. The save leads from Network back
// to Device, so both can be typed there straight away.
test('a blank registration leads back to its field, and a refusal names the field', async () => {
  const { before } = await open();
  type('Registration', '  ');
  type('Device serial', '');
  await goTo('Network');
  await press('Save');
  expect(screen.getByText('Registration is required')).toBeTruthy();
  await press('OK');
  expect(server.asked(isUpdate)).toEqual([]);

  const { vehiculeid } = await loadDeviceConfig(101);
  // Puts a blank after the fourth character, as a serial is printed. The server must still
  // recognise it as that of vehicle 101, while the field keeps what was typed.
  const printed = String(vehiculeid).replace(/^.{4}/, '$& ');
  type('Registration', String(before.tag));
  type('Device serial', printed);
  await press('Save');
  expect(screen.getByText('This device serial is already assigned to another vehicle')).toBeTruthy();
  await press('OK');
  expect(screen.getByLabelText('Device serial').props.value).toBe(printed);
});

// Without the fuel step, Next leads from Equipment to Review. The diagnostic gets the stored
// registration, not the one just typed, and an empty serial goes as `undefined` without a
// question.
test('a clone has no fuel and no buzzer, and leads on to its diagnostic', async () => {
  await server.signIn();
  const config: DeviceConfig = { ...(await loadDeviceConfig(112)), is_clone: true, vehiculeid: '' };
  server.reply('VehicleEdit', { rows: [config] });
  const { navigate } = await open();
  type('Registration', 'Not saved yet');
  await goTo('Equipment');
  expect(screen.queryByText('Buzzer output')).toBeNull();
  await press('Next', 'Diagnostic');
  await settle();
  expect(screen.queryByText('Fuel measured on')).toBeNull();
  const { tag, model } = config;
  expect(navigate).toHaveBeenCalledWith('DeviceDiagnostic', {
    vindex: 112,
    tag,
    serial: undefined,
    model,
    linked: false,
  });
});
