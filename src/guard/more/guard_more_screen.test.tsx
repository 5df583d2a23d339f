/*
 * Checks that signing out asks first while a patrol, queued items or an SOS are still on the
 * phone, and goes ahead at once when there are none. The guard's state is put in place directly,
 * and the requests that reached the demo server tell whether the logout was really made.
 */
import { act, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show } from '@/kit/testing';

import { TEMPLATES } from '../demonstration/data';
import { INITIAL_STATE, replaceState } from '../engine/state';
import { GuardMoreScreen } from './guard_more_screen';

const server = useDemoServer();
const item = { id: '', payload: {}, createdAt: 0, attempts: 0, nextAttemptAt: 0, state: 'PENDING' } as const;
const isSignedOut = () => server.asked(({ params }) => params.sys === 'DoLogout').length > 0;

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('whoever signs out is asked first when something waits on the phone', async () => {
  await server.signIn('guard');
  const run = { template: TEMPLATES[0], state: 'IN_PROGRESS' } as never;
  const outbox = ['sos', 'patrol_visit', 'patrol_visit'].map((kind) => ({ ...item, kind }));
  replaceState({ ...INITIAL_STATE, status: 'guard', run, outbox });
  await show(<GuardMoreScreen />);
  await press('Logout');
  // The running patrol is told by the name of its template. Items of one kind are told together:
  // two visits become "Checkpoint scan (2)", while a single SOS has no number.
  expect(screen.getByText(/^This stays on the phone/)).toHaveTextContent(
    new RegExp(`${TEMPLATES[0]!.name}\\s*Waiting to be sent: SOS, Checkpoint scan \\(2\\)$`),
  );
  await press('Cancel');
  expect(isSignedOut()).toBe(false);

  // One that still looks for the phone's position is not queued yet.
  act(() => replaceState({ ...INITIAL_STATE, status: 'guard', sos: { client_uuid: 'a', state: 'QUEUED' } as never }));
  await press('Logout');
  expect(screen.getByText(/^This stays on the phone/)).toHaveTextContent(/Waiting to be sent: SOS$/);
  await press('Cancel');

  // Nothing is left behind now, so the same button needs no second press.
  act(() => replaceState({ ...INITIAL_STATE, status: 'guard' }));
  await press('Logout');
  expect(isSignedOut()).toBe(true);
});
