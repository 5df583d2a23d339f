import { act, fireEvent, screen } from '@testing-library/react-native';
import { useEffect, useState } from 'react';

import { config } from '@/config';
import type { ScreenProps } from '@/core/navigation/navigation';
import { MAY_BE_DONE } from '@/core/server/failure_texts';
import { useDemoServer } from '@/core/testing';
import { settle, show } from '@/kit/testing';

import { VehicleCommandsScreen } from './vehicle_commands_screen';

jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual<object>('@react-navigation/native'),
  useIsFocused: () => true,
}));

const server = useDemoServer();
const CODE = 'AB-1234-efgh-567';
/** Both have an immobiliser, a camera and a car alarm, or so their records say. */
const [TRUCK, VAN] = [101, 102];

beforeEach(() => {
  jest.useFakeTimers();
  config.securityCode = CODE;
});
afterEach(() => jest.useRealTimers());

let showVehicle: (vindex: number) => void;
function Commands() {
  const [vindex, setVindex] = useState(TRUCK);
  useEffect(() => {
    showVehicle = setVindex;
  }, []);
  const props = { navigation: { goBack: jest.fn() }, route: { params: { vindex, tag: `Vehicle ${vindex}` } } };
  return <VehicleCommandsScreen {...(props as unknown as ScreenProps<'VehicleCommands'>)} />;
}

async function open() {
  await server.signIn();
  await show(<Commands />);
}

async function press(name: string) {
  fireEvent.press(screen.getAllByRole('button', { name }).at(-1)!);
  await pass();
}

/** Dialogs close, answers arrive. */
async function pass() {
  await act(async () => jest.advanceTimersByTime(500));
  await settle();
}

const sent = () => server.asked('VehiclesCmd').map(({ params }) => [params.vindex, params.sid, params.job]);

test('an engine is stopped with the right code and a confirmation alone, once', async () => {
  await open();
  await press('Stop engine');
  fireEvent.changeText(screen.getByLabelText('Secret code'), CODE.toLowerCase());
  await press('Validate');
  expect(screen.getByText('The security code is invalid')).toBeTruthy();
  await press('OK');
  fireEvent.changeText(screen.getByLabelText('Secret code'), CODE);
  await press('Validate');
  expect(screen.getByText(`Vehicle ${TRUCK}\nDo you want to stop the engine of this vehicle?`)).toBeTruthy();
  expect(sent()).toEqual([]);
  await press('Confirm');
  expect(screen.getByText(/^"Stop engine" has been sent to the vehicle\sThe vehicle's page shows/)).toBeTruthy();
  expect(sent()).toEqual([[String(TRUCK), '24', '1']]);
});

test.each(['Output 1 (ON)', 'Kill engine'])('"%s" asks again where the vehicle has driven off', async (name) => {
  await open();
  await press(name);
  server.reply('LocateGroups/tracking', { rows: [{ vindex: TRUCK, spe: 27 }] });
  await press('Confirm');
  const given = () => server.asked(({ params }) => params.task === 'runcmd' || params.task === 'kill');
  expect(given()).toEqual([]);
  expect(screen.getByText(new RegExp(`^Vehicle ${TRUCK}\\sMoving · 27 km/h\\s`))).toBeTruthy();
  await press('OK');
  expect(given()).toHaveLength(1);
});

test('a touch alone changes no speed limit and cuts no engine through its output', async () => {
  await open();
  for (const name of ['Speed limit', 'Output 1 (ON)']) {
    await press(name);
    expect(screen.getByText(new RegExp(`^Vehicle ${TRUCK}\\s`))).toBeTruthy();
    await press('Cancel');
  }
  expect(sent()).toEqual([]);
});

test('of a vehicle that could not be read nothing is said to be missing, and it is read once that can be', async () => {
  const { calls } = server.demo.faults;
  calls['LocateGroups/tracking'] = 'failing';
  await open();
  expect(screen.getByText('Cannot contact server.')).toBeTruthy();
  expect(screen.queryByText(/not installed/i)).toBeNull();
  delete calls['LocateGroups/tracking'];
  await act(() => jest.advanceTimersByTimeAsync(6000));
  expect(screen.getByText('Immobilizer installed')).toBeTruthy();
});

test('two quick presses give one command, and a refused one does not look carried out', async () => {
  await open();
  server.reply('VehiclesCmd', { success: false, msg: 'The device is offline' });
  const locate = screen.getByRole('button', { name: 'Locate' });
  act(() => {
    fireEvent.press(locate);
    fireEvent.press(locate);
  });
  await pass();
  expect(sent()).toEqual([[String(TRUCK), '1', '']]);
  expect(screen.getByText('The device is offline')).toBeTruthy();
  expect(screen.queryByText('Command sent')).toBeNull();
});

test('a question about one vehicle gives no command once another shows, and a late answer names its own', async () => {
  await open();
  const release = server.hold('VehiclesCmd');
  await press('Locate');
  act(() => showVehicle(VAN));
  await pass();
  release();
  await pass();
  expect(screen.getByText(new RegExp(`^Vehicle ${TRUCK}\\s"Locate" has been sent to the vehicle`))).toBeTruthy();
  await press('OK');

  await press('Reboot device');
  act(() => showVehicle(TRUCK));
  await pass();
  await press('Confirm');
  expect(sent()).toEqual([[String(TRUCK), '1', '']]);
});

test('a car alarm that does not answer, or may not be told, keeps its last state', async () => {
  await open();
  await press('Arm');
  expect(screen.getByText('Alarm armed')).toBeTruthy();
  await press('OK');
  server.reply('CarLock', { rows: [] });
  await press('Disarm');
  expect(screen.getByText('No response from device')).toBeTruthy();
  await press('OK');
  server.reply('CarLock', { success: false, msg: '_NO_RIGHT_', rows: [{ armed: 0 }] });
  await press('Disarm');
  expect(screen.getByText('Permission denied')).toBeTruthy();
  expect(screen.getByText('Armed')).toBeTruthy();
});

test('a command without an answer may have been carried out, and the car alarm then shows its true state', async () => {
  await open();
  server.reply('VehiclesCmd', '');
  await press('Locate');
  expect(screen.getByText(MAY_BE_DONE)).toBeTruthy();
  await press('OK');
  server.demo.faults.calls['CarLock/arm'] = 'losing';
  expect(screen.queryByText('Armed')).toBeNull();
  await press('Arm');
  expect(screen.getByText(MAY_BE_DONE)).toBeTruthy();
  expect(screen.getByText('Armed')).toBeTruthy();
});
