/*
 * Plays one scenario in which each step builds on the last: the fleet changes, then a choice is
 * made while storage is being read.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { storage } from '@/platform/storage';

import { FleetSize, loadUserMode, useUserMode } from './user_mode';

test('the mode follows the fleet until somebody chooses, and a choice reaches every reader at once', async () => {
  await storage.set('user_mode_preference', 'public');
  // Filled when `Switch` renders, so the test can choose from outside the components.
  let choose = (_mode: 'pro') => {};
  const Switch = () => {
    choose = useUserMode().setPreference;
    return null;
  };
  const Tabs = () => <Text>{useUserMode().effectiveMode}</Text>;
  const application = (vehicles: number) => (
    <FleetSize value={vehicles}>
      <Switch />
      <Tabs />
    </FleetSize>
  );
  // The stored "public" has not been read yet, so the fleet alone decides, first with 0 vehicles
  // and then with 3.
  const { rerender } = render(application(0));
  expect(screen.getByText('public')).toBeTruthy();
  rerender(application(3));
  expect(screen.getByText('pro')).toBeTruthy();

  // The stored preference arrives after the choice, and must not undo it.
  const reading = loadUserMode();
  act(() => choose('pro'));
  await act(() => reading);
  // With 0 vehicles the mode would fall back to "public" had the choice been lost.
  rerender(application(0));
  expect(screen.getByText('pro')).toBeTruthy();
  expect(await storage.get('user_mode_preference')).toBe('pro');
});
