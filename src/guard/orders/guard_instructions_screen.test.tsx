/*
 * Takes the orders screen through confirming orders without network and through a later refresh
 * from the server. The engine is started for one guard, and the orders are then set straight into
 * its state. Saved state and outbox are kept under that guard's key, so they are emptied
 * afterwards.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { button, press, show, wait } from '@/kit/testing';

import type { GuardInstruction } from '../api/records';
import { resetGuard, startGuard } from '../engine/engine';
import { refreshReferenceData } from '../engine/profile';
import { getGuardState, set, storedOutbox, storedState } from '../engine/state';
import { GuardInstructionsScreen } from './guard_instructions_screen';

const server = useDemoServer();
const GUARD = '300:0';

// The engine is reset and given a second first, or a late write could fill the stores again after
// they were emptied.
afterEach(async () => {
  resetGuard();
  await wait(1000);
  await Promise.all([storedState(GUARD).change(() => ({})), storedOutbox(GUARD).change(() => [])]);
  jest.useRealTimers();
});

/**
 * Takes work that has already begun. Time is moved on before the await, since work that hangs on a
 * faked timer would not settle otherwise.
 */
async function done(work: Promise<void>) {
  await wait(1000);
  await work;
}
const order = (id: string, acknowledged: boolean): GuardInstruction => ({
  id,
  acknowledged,
  site: null,
  title: `Order ${id}`,
  body: `Text ${id}`,
  version: 2,
  updated_at: '',
});
const titles = () => screen.getAllByText(/^Order/).map(({ props }) => props.children as string);

test('unread orders come first, each confirmed one opens the next, and stays read until the server knows it', async () => {
  jest.useFakeTimers();
  await server.signIn('guard');
  await done(startGuard(GUARD));
  set({ instructions: [order('A', false), order('B', true), order('C', false)] });

  await show(<GuardInstructionsScreen />);
  expect(titles()).toEqual(['Order A', 'Order C', 'Order B']);
  expect(screen.getByText('Text A')).toBeTruthy();
  server.offline = true;
  await wait(500);
  fireEvent.press(button('I have read and understood'));
  // The end of a double tap.
  await press('I have read and understood');
  // Only A was confirmed. The second press met the button of C, which had just opened, and was
  // dropped.
  expect(titles()).toEqual(['Order C', 'Order A', 'Order B']);
  expect(screen.getByText('Text C')).toBeTruthy();
  await press('I have read and understood');
  // With everything read, the orders stand in their original sequence again and none is open.
  expect(titles()).toEqual(['Order A', 'Order B', 'Order C']);
  expect(screen.queryByText(/^Text/)).toBeNull();

  server.offline = false;
  // The server still calls A unread, but the phone's confirmation holds. C comes in version 3
  // while version 2 was confirmed, so it has to be read again. B is not in the answer and goes.
  server.reply(({ params }) => params.task === 'guard.instructions', {
    success: true,
    rows: [order('A', false), { ...order('C', false), version: 3 }],
  });
  await done(refreshReferenceData());
  expect(getGuardState().instructions).toMatchObject([{ acknowledged: true }, { acknowledged: false }]);
});
