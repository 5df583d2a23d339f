/*
 * Tests beginning a patrol while the position is slow to come: the run exists early, but
 * navigation waits. The real engine and store are used, with a fake position, fake timers and a
 * mocked navigation.
 */
import { screen } from '@testing-library/react-native';

import { press, show, wait } from '@/kit/testing';
import { position } from '@/platform/position/index.fake';

import { TEMPLATES } from '../demonstration/data';
import { getGuardState, INITIAL_STATE, replaceState } from '../engine/state';
import { GuardPatrolsScreen } from './guard_patrols_screen';

/**
 * Kept before a test changes it, so that afterEach can put it back.
 */
const here = position.here;
const navigation = { navigate: jest.fn(), isFocused: jest.fn(() => true) };

beforeEach(() => {
  jest.useFakeTimers();
  navigation.navigate.mockClear();
});
afterEach(() => {
  position.here = here;
  replaceState(INITIAL_STATE);
  jest.useRealTimers();
});

/**
 * The store is filled before rendering, so the templates are there from the first render.
 */
const open = () => {
  replaceState({ ...INITIAL_STATE, status: 'guard', templates: TEMPLATES });
  return show(<GuardPatrolsScreen navigation={navigation as never} route={{} as never} />);
};

test('a patrol opens once its position is known, and one at a time is begun', async () => {
  position.here = undefined;
  await open();
  expect(screen.getByText('≥ 10 min')).toBeTruthy();
  await press(/^Ronde de nuit/, 'Start');
  const { run } = getGuardState();
  expect(run?.template.mode).toBe('ORDERED');
  // A start is still pending, so this press neither asks nor navigates.
  await press(/^Tour libre/);
  expect(screen.queryByText('Start this patrol?')).toBeNull();
  expect(navigation.navigate).not.toHaveBeenCalled();
  await wait(6000);
  expect(navigation.navigate).toHaveBeenCalledTimes(1);

  // From now on every patrol leads to the one under way.
  await press(/^Tour libre/);
  expect(navigation.navigate).toHaveBeenCalledTimes(2);
  // The same object, so the second press began no new run.
  expect(getGuardState().run).toBe(run);
});

test('whoever has left the tab meanwhile is not called back to it', async () => {
  position.here = undefined;
  await open();
  await press(/^Tour libre/, 'Start');
  // Holds for one call only; later calls answer true again.
  navigation.isFocused.mockReturnValueOnce(false);
  await wait(6000);
  expect(getGuardState().run?.state).toBe('IN_PROGRESS');
  expect(navigation.navigate).not.toHaveBeenCalled();
});
