/*
 * Plays two conflicts on one fuel profile: a save after a colleague's change, and a deletion whose
 * answer gets lost.
 */
import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show, type, wait } from '@/kit/testing';

import { findFuelProfile, updateFuelProfile } from '../api/fuel_profiles';
import { FuelProfilesScreen } from './fuel_profiles_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test("a typed volume goes with its unit, and leaves a colleague's calibration alone", async () => {
  await server.signIn();
  await show(<FuelProfilesScreen />);
  await wait(500);
  await press(/^Hagen T360/);
  const before = (await findFuelProfile(13))!;
  // Changes unit, volume and precision behind the open form.
  await updateFuelProfile({ ...before, unit: 2, volume: 100, precision: 91 });
  type('Tank 1 capacity', '400');
  await press('Save');
  expect(screen.getByText('This has been changed meanwhile')).toBeTruthy();
  await press('Save');
  // After the second "Save", volume and unit come from the form as a pair, 400 in the former unit,
  // while the precision of 91 stays the colleague's.
  expect(await findFuelProfile(13)).toEqual({ ...before, volume: 400, precision: 91 });

  server.demo.faults.calls['FuelProfiles/delete'] = 'losing';
  await press(/^Hagen T360/, 'Delete', 'Delete');
  await wait(3000);
  expect(screen.queryByText('Edit fuel profile')).toBeNull();
  expect(screen.queryByText(/^Hagen T360/)).toBeNull();
});
