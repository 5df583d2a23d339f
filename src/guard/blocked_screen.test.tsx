import { act, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { show } from '@/kit/testing';

import { BlockedScreen } from './blocked_screen';
import { set } from './engine/state';

const server = useDemoServer();

test.each([
  ['NOT_A_GUARD', 'This account is not a guard account', ['Logout']],
  ['TENANT_DISABLED', 'Patrova is not activated on this account yet', ['Try again', 'See a demonstration', 'Logout']],
  ['SERVER_ERROR', 'The Patrova server returned an error', ['Try again', 'See a demonstration', 'Logout']],
  ['HTTP_403', 'No connection to the server', ['Try again', 'Logout']],
  [null, 'No connection to the server', ['Try again', 'Logout']],
])('who is no guard, or not known to be one, is told why and what to do: %s', async (detectCode, title, buttons) => {
  await server.signIn('demo');
  set({ detectCode, detectCid: 'demo-7f3a' }, false);
  await show(<BlockedScreen />);
  expect(screen.getByRole('header')).toHaveTextContent(title);
  expect(screen.getAllByRole('button').map(({ props }) => props.accessibilityLabel)).toEqual(buttons);
  expect(Boolean(screen.queryByText('demo-7f3a'))).toBe(detectCode === 'SERVER_ERROR');
  act(() => void set({ detectCode: null }, false));
});
