/*
 * Runs the fuel profiles screen against the demo server: one catalogue failing, a save in each of
 * the three, and forms that must not be sent. Saves are judged by the requests that the server
 * received, not just by what shows.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show, type, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { IotFuelProfilesScreen } from './fuel_profiles_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Lets through only the writes to the profiles package, so reading the lists doesn't count as a
 * save.
 */
const posted = ({ method, params }: DemoRequest) => method === 'POST' && params.package === 'iotmanager.profiles';

async function open() {
  await server.signIn();
  await show(<IotFuelProfilesScreen />);
  await wait(500);
}

/**
 * No time has to pass: all three lists were asked for when the screen opened, and a tab only
 * changes which one shows.
 */
async function openTab(name: string) {
  fireEvent.press(screen.getByRole('radio', { name }));
  await wait(0);
}

// Only the tanks are refused. The sensors are still counted, because each catalogue has a load of
// its own.
test('a catalogue that cannot be read says so on its tab, and the others show', async () => {
  server.reply('TankProfiles', { success: false, msg: 'Locked' });
  await open();
  expect(screen.getByText('City bus')).toBeTruthy();
  await openTab('Tank profiles');
  expect(screen.getByText('Locked')).toBeTruthy();
  expect(screen.queryByText('No profile')).toBeNull();
  expect(screen.getByLabelText('Sensor profiles: 4')).toBeTruthy();
});

test('each kind is saved with all its fields as they are typed', async () => {
  await open();
  await press(/^City bus/);
  // Clearing the field doesn't send 0: the request below has `tank_count: '1'`.
  type('Tank count', '');
  await press('Save');

  await openTab('Tank profiles');
  await press('Add');
  type('Name', '  Spare tank ');
  // The decimal comma is accepted and sent as 62.5, just as the blanks around the name are cut
  // off.
  type('Capacity (L)', '62,5');
  await press(/^Shape: /);
  fireEvent.press(screen.getByRole('radio', { name: 'vertical cylinder' }));
  await wait(500);
  await press('Save');

  await openTab('Sensor profiles');
  await press(/^Level probe 500/);
  type('Output min', '-40');
  // The switch starts on, so this press turns it off and `0` is sent.
  fireEvent.press(screen.getByRole('switch', { name: 'Temperature compensation' }));
  await press('Save');

  // `toMatchObject` allows further fields in each request but not further requests: there must be
  // exactly these three, in this order.
  expect(server.asked(posted).map(({ params }) => params)).toMatchObject([
    { task: 'update', id: '3', name: 'City bus', vehicle_type: 'bus', secondary_source: 'can', tank_count: '1' },
    {
      task: 'new',
      name: 'Spare tank',
      manufacturer: '',
      shape: 'cylinder_v',
      sensor_type: 'resistive',
      capacity_liters: '62.5',
      usable_capacity: '0',
      reserve_liters: '0',
      calibration_type: 'linear',
    },
    {
      task: 'update',
      id: '2',
      output_min: '-40',
      output_max: '4095',
      precision_percent: '1',
      temperature_compensation: '0',
      io_ref_code: 'RS232-1',
    },
  ]);
  expect(screen.getByText('-40–4095')).toBeTruthy();
});

// The name is checked before the numbers, so each of the two messages needs its own attempt.
test('a name made of blanks or a text that is no number sends nothing', async () => {
  await open();
  await press('Add');
  type('Name', '   ');
  await press('Save');
  expect(screen.getByText('A name is required.')).toBeTruthy();
  await press('OK');
  type('Name', 'Pickup');
  type('Tank count', '2 or 3');
  await press('Save');
  expect(screen.getByText('Malformed form')).toBeTruthy();
  expect(server.asked(posted)).toEqual([]);
});
