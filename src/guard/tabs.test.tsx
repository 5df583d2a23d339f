/*
 * Plays a patrol through against the demo server and the real tab navigator: start it, end it
 * behind the phone's back, then start the guard anew. The notice must come exactly once, which
 * relies on the run's note of having been told outliving the reset.
 */
import { NavigationContainer } from '@react-navigation/native';
import { screen } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { useDemoServer } from '@/core/testing';
import { press, show, wait } from '@/kit/testing';

import { resetGuard, startGuard } from './engine/engine';
import { startPatrol } from './engine/patrol';
import { refreshRun } from './engine/profile';
import { guardApiFor } from './engine/running';
import { getGuardState } from './engine/state';
import { GuardTabNavigator } from './tabs';

const METRICS = { frame: { x: 0, y: 0, width: 360, height: 780 }, insets: { top: 0, left: 0, right: 0, bottom: 0 } };
const server = useDemoServer();
beforeEach(() => void jest.useFakeTimers());
afterEach(() => {
  resetGuard();
  jest.useRealTimers();
});

test('a guard whose patrol was ended elsewhere is told so once, not at each start', async () => {
  const notice = () => screen.queryByText('The patrol was ended by the control centre, or on another phone.');
  await server.signIn('guard');
  void startGuard('300:0');
  await wait(2000);
  void startPatrol(getGuardState().templates[0]!);
  await wait(2000);
  const tabs = (
    <SafeAreaProvider initialMetrics={METRICS}>
      <NavigationContainer>
        <GuardTabNavigator />
      </NavigationContainer>
    </SafeAreaProvider>
  );
  await show(tabs);
  // No notice while the patrol runs, so the later one can only come from its end.
  expect(notice()).toBeNull();
  const { client_uuid: run } = getGuardState().run!;
  // Ends the run through the API alone; the phone learns of it from the `refreshRun` below.
  void guardApiFor().complete({ run, outcome: 'ABANDONED', device_ts: new Date().toISOString() });
  await wait(500);
  void refreshRun();
  await wait(500);
  expect(notice()).toBeOnTheScreen();
  await press('OK');

  // Unmounting and resetting stand in for closing the application.
  screen.unmount();
  resetGuard();
  void startGuard('300:0');
  await wait(2000);
  await show(tabs);
  // The ended run is back in the state, so the silence checked next is not for want of a run.
  expect(getGuardState().run).toMatchObject({ state: 'ABANDONED' });
  expect(notice()).toBeNull();
});
