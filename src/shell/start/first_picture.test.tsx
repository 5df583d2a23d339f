/*
 * Starts the whole application with a stored session and an unreachable server, and checks that
 * the home tab appears without the full-window spinner having been drawn on the way.
 */
import { act, render, screen } from '@testing-library/react-native';

import { createSession } from '@/core/session/session_store';
import { useDemoServer } from '@/core/testing';
import { storage } from '@/platform/storage/index.fake';

import { App } from './app';

/**
 * Jest lifts `jest.mock` above this line and lets its factory use outer variables only if their
 * names begin with `mock`.
 */
const mockSpinner = jest.fn(() => null);
jest.mock('@/kit/pages/full_window_spinner', () => ({ FullWindowSpinner: () => mockSpinner() }));

const server = useDemoServer();

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('who was signed in sees their own pages first, in their language and without the server', async () => {
  await createSession().login('demo', 'demo');
  await storage.set('torvane_lang', 'fr');
  await storage.set('torvane_no_guard', '100:0');
  await storage.set('torvane_user_mode_automatic', 'pro');
  server.offline = true;
  render(<App />);
  // Lets pending promises settle without advancing the clock, so the 1500 ms limit cannot be what
  // opens the window.
  for (let turn = 0; turn < 500 && !screen.toJSON(); turn++) await act(async () => {});
  expect(mockSpinner).not.toHaveBeenCalled();
  expect(screen.getByRole('tab', { name: /Accueil/ })).toBeTruthy();
});
