/*
 * Drives a sign-in and a sign-out through one small screen, which shows the company or 'Nobody'
 * and asks for the opposite state when pressed.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { useDemoServer } from '../testing';
import { AuthProvider, useAuth } from './session';

useDemoServer();

function Door() {
  const { user, initialized, login, logout } = useAuth();
  if (!initialized) return null;
  return <Text onPress={() => void (user ? logout() : login('demo', 'demo'))}>{user ? user.company : 'Nobody'}</Text>;
}

test('screens follow who is signed in', async () => {
  render(<Door />, { wrapper: AuthProvider });
  const press = async (shown: string) => {
    // Lets pending promises settle first: the screen draws nothing until `initialized` is true,
    // and `getByText` does not wait.
    await act(async () => undefined);
    fireEvent.press(screen.getByText(shown));
  };
  await press('Nobody');
  await press('Demo Fleet');
  expect(await screen.findByText('Nobody')).toBeTruthy();
});

test('a screen outside the provider is a mistake', () => {
  jest.spyOn(console, 'error').mockImplementation(() => undefined);
  expect(() => render(<Door />)).toThrow('useAuth must be used within AuthProvider');
});
