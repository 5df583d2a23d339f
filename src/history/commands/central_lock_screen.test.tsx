import { act, fireEvent, screen } from '@testing-library/react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { settle, show } from '@/kit/testing';

import { CentralLockScreen } from './central_lock_screen';

jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual<object>('@react-navigation/native'),
  useIsFocused: () => true,
}));

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function press(name: string) {
  fireEvent.press(screen.getAllByRole('button', { name }).at(-1)!);
  await act(async () => jest.advanceTimersByTime(500));
  await settle();
}

const given = () =>
  server
    .asked('CarLock')
    .map(({ params }) => params.task)
    .filter((task) => task !== 'status');

test('one task at a time, the engine only after a question, and silence is no success', async () => {
  await server.signIn();
  const route = { params: { vindex: 101, tag: 'Truck' } };
  await show(<CentralLockScreen {...({ navigation: {}, route } as unknown as ScreenProps<'CentralLock'>)} />);
  const release = server.hold('CarLock');
  await press('Arm');
  await press('Siren');
  release();
  await settle();
  expect(given()).toEqual(['arm']);
  expect(screen.getByLabelText('Armed: ON')).toBeTruthy();

  await press('Kill engine');
  expect(screen.getByText('Truck\nKill engine ?')).toBeTruthy();
  await press('Cancel');
  await press('Kill engine');
  server.reply('CarLock', { rows: [] });
  await press('OK');
  expect(given()).toEqual(['arm', 'kill']);
  expect(screen.getByText('Device Offline')).toBeTruthy();
  expect(screen.getByLabelText('Engine: ON')).toBeTruthy();
});
