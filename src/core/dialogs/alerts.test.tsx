import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { useEffect, type ReactNode } from 'react';
// eslint-disable-next-line no-restricted-imports -- to find the windows by
import { Modal, Text } from 'react-native';

import { storage } from '@/platform/storage';

import { I18nProvider, useI18n } from '../i18n';
import { tokenStorage } from '../server/credentials';
import { ThemeProvider, useColors, useTheme } from '../theme/theme';
import { Alert, AppAlertProvider, useAppAlert } from './alerts';
import { Overlay } from './overlay';

jest.mock('../server/server_menu', () => ({ switchServerLanguage: jest.fn(async () => {}) }));

let tools: ReturnType<typeof useAppAlert> & ReturnType<typeof useTheme> & { setLang: (mode: string) => void };

function Page() {
  const { t, setMode: setLang } = useI18n();
  const all = { ...useAppAlert(), ...useTheme(), setLang };
  useEffect(() => {
    tools = all;
  });
  return <Text>{t('Password')}</Text>;
}

const app = (windows?: ReactNode) => (
  <I18nProvider>
    <ThemeProvider>
      <AppAlertProvider>
        <Page />
        {windows}
      </AppAlertProvider>
    </ThemeProvider>
  </I18nProvider>
);

async function start() {
  render(app());
  await act(() => jest.advanceTimersByTimeAsync(50));
}
const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => jest.useFakeTimers());
afterEach(async () => {
  jest.useRealTimers();
  await storage.remove('torvane_lang', 'torvane_theme_mode');
});

test('dialogs asked for before anybody shows them wait, and the last one stays', async () => {
  Alert.alert('First');
  Alert.alert('Second');
  await start();
  expect(screen.queryByText('First')).toBeNull();
  expect(screen.getByText('Second')).toBeTruthy();
});

test('a double tap runs the callback once, after the closing', async () => {
  await start();
  const pay = jest.fn();
  act(() =>
    Alert.alert('Pay?', '', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Pay', onPress: pay },
    ]),
  );
  const button = screen.getByText('Pay');
  fireEvent.press(button);
  fireEvent.press(button);
  await wait(150);
  expect(pay).not.toHaveBeenCalled();
  await wait(400);
  expect(pay).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('Pay?')).toBeNull();
});

test('the second half of the double tap that raised a dialog does not answer it', async () => {
  await start();
  const stop = jest.fn();
  act(() => Alert.alert('Stop the engine?', '', [{ text: 'Confirm', onPress: stop }]));
  const tap = async () => {
    fireEvent(screen.getByRole('button', { name: 'Confirm' }), 'pressIn');
    fireEvent.press(screen.getByRole('button', { name: 'Confirm' }));
    await wait(400);
  };
  await wait(150);
  await tap();
  expect(stop).not.toHaveBeenCalled();
  await tap();
  expect(stop).toHaveBeenCalledTimes(1);
});

test('the end of one dialog does not close the next', async () => {
  await start();
  act(() => Alert.alert('First'));
  fireEvent.press(screen.getByText('OK'));
  act(() => Alert.alert('Second'));
  await wait(1000);
  expect(screen.getByText('Second')).toBeTruthy();
});

test('a dialog that only its button closes is answered before the next one shows', async () => {
  await start();
  const leave = jest.fn();
  act(() => tools.custom({ title: 'Stored', buttons: [{ text: 'OK', onPress: leave }], dismissible: false }));
  act(() => Alert.alert('Photo not sent'));
  act(() => Alert.alert('Command not sent'));
  expect(screen.queryByText(/sent/)).toBeNull();
  fireEvent.press(screen.getByText('OK'));
  await wait(500);
  expect(leave).toHaveBeenCalledTimes(1);
  expect(screen.getByText('Photo not sent')).toBeTruthy();
  fireEvent.press(screen.getByText('OK'));
  await wait(500);
  expect(screen.getByText('Command not sent')).toBeTruthy();
  expect(screen.queryByText('Stored')).toBeNull();
});

test('a question outlasts what comes meanwhile; a double tap asks once, and of reminders the last one stays', async () => {
  await start();
  const pay = jest.fn();
  const ask = () => tools.confirm({ title: 'Pay?', confirmLabel: 'Pay', onConfirm: pay });
  const remind = (title: string) => tools.custom({ title, buttons: [{ text: 'OK' }, { text: 'View' }], passing: true });
  act(ask);
  act(ask);
  act(() => remind('A task is due'));
  act(() => remind('Another task is due'));
  const seen: string[] = [];
  for (const button of ['Pay', 'OK']) {
    seen.push(screen.getByRole('header').props.children);
    fireEvent.press(screen.getByText(button));
    await wait(500);
  }
  expect(seen).toEqual(['Pay?', 'Another task is due']);
  expect(screen.queryByRole('header')).toBeNull();
  expect(pay).toHaveBeenCalledTimes(1);
});

test('a tap outside runs no callback, and closes only what may be left', async () => {
  await start();
  const callback = jest.fn();
  act(() => tools.confirm({ title: 'Sure?', onCancel: callback, onConfirm: callback }));
  fireEvent.press(screen.getByTestId('backdrop', { includeHiddenElements: true }));
  await wait(500);
  expect(screen.queryByText('Sure?')).toBeNull();
  act(() => tools.custom({ title: 'Stay', dismissible: false }));
  fireEvent.press(screen.getByTestId('backdrop', { includeHiddenElements: true }));
  await wait(500);
  expect(screen.getByText('Stay')).toBeTruthy();
  expect(callback).not.toHaveBeenCalled();
});

test('a second toast stands for its own time', async () => {
  await start();
  act(() => tools.toast('One'));
  await wait(2000);
  act(() => tools.toast('Two'));
  await wait(2300);
  expect(screen.getByText('Two')).toBeTruthy();
  await wait(1000);
  expect(screen.queryByText('Two')).toBeNull();
});

test('a toast stands in the uppermost window, and keeps its time when that one closes', async () => {
  await start();
  const holders = () => screen.UNSAFE_queryAllByType(Modal).map((modal) => !!within(modal).queryByText('Sent'));
  screen.rerender(app([<Overlay key="lower" />]));
  act(() => tools.toast('Sent'));
  expect(holders()).toEqual([true]);
  screen.rerender(app([<Overlay key="upper" />, <Overlay key="lower" />]));
  expect(holders()).toEqual([true, false]);
  await wait(2000);
  screen.rerender(app());
  expect(screen.getByText('Sent')).toBeTruthy();
  await wait(1000);
  expect(screen.queryByText('Sent')).toBeNull();
});

describe('when the account changes', () => {
  const enter = (accountId: number) => tokenStorage.updateCache({ token: 'T', accountId, subId: -1 });
  beforeEach(() => enter(1));

  test.each([
    ['a sign-out', () => tokenStorage.clearCache()],
    ['a switch', () => enter(2)],
  ])('by %s, all that was shown goes, and what is said afterwards stays', async (_, change) => {
    await start();
    act(() => {
      Alert.alert('Old question');
      tools.toast('Old toast');
      tools.loading('Old wait');
    });
    act(() => enter(1));
    expect(screen.getAllByText(/Old/)).toHaveLength(3);
    act(change);
    expect(screen.queryAllByText(/Old/).length).toBe(0);
    act(() => {
      enter(3);
      Alert.alert('New');
    });
    await wait(1000);
    expect(screen.getByText('New')).toBeTruthy();
  });

  test('a dialog that waited is dropped, and an answer just given is not carried out', async () => {
    Alert.alert('Waiting');
    enter(2);
    await start();
    expect(screen.queryByText('Waiting')).toBeNull();
    const stop = jest.fn();
    act(() => tools.confirm({ title: 'Stop the engine?', confirmLabel: 'Stop', onConfirm: stop }));
    fireEvent.press(screen.getByText('Stop'));
    act(() => enter(3));
    await wait(1000);
    expect(stop).not.toHaveBeenCalled();
  });
});

test('language and theme change at once and are found again', async () => {
  await storage.set('torvane_theme_mode', 'DARK');
  await start();
  expect([tools.mode, tools.isDark]).toEqual(['auto', false]);
  act(() => {
    tools.setLang('fr');
    tools.setMode('dark');
  });
  await wait(50);
  expect(screen.getByText('Mot de passe')).toBeTruthy();
  expect(tools.theme.colors.background).toBe('#030712');
  screen.unmount();
  await start();
  expect(screen.getByText('Mot de passe')).toBeTruthy();
  expect(tools.isDark).toBe(true);
});

test('outside their providers the accessors say what is missing', () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  const Reader = ({ read }: { read: () => unknown }) => <Text>{String(read())}</Text>;
  expect(() => render(<Reader read={useI18n} />)).toThrow('useI18n must be used within I18nProvider');
  expect(() => render(<Reader read={useColors} />)).toThrow('useTheme must be used within ThemeProvider');
  expect(() => render(<Reader read={useAppAlert} />)).toThrow('useAppAlert must be used within <AppAlertProvider>');
});
