import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { Alert, AppAlertProvider } from '../dialogs/alerts';
import { usePageWindow } from '../dialogs/open_windows';
import { Overlay } from '../dialogs/overlay';
import { I18nProvider } from '../i18n';
import { ThemeProvider } from '../theme/theme';
import { openRoute, setNavigator } from './waiting_route';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a notification that is pressed while a question is open leads on after its answer, but no next person', async () => {
  const happened: string[] = [];
  const navigate = (name: string) => void happened.push(name);
  setNavigator(navigate);
  render(
    <I18nProvider>
      <ThemeProvider>
        <AppAlertProvider>{null}</AppAlertProvider>
      </ThemeProvider>
    </I18nProvider>,
  );
  /** In steps, between which the windows come and go. */
  const wait = async () => {
    for (let step = 0; step < 10; step++) await act(() => jest.advanceTimersByTimeAsync(100));
  };
  act(() => Alert.alert('Stop the engine?', '', [{ text: 'Stop', onPress: () => void happened.push('stopped') }]));
  await wait();
  openRoute('Calendar');
  openRoute('Alerts');
  await wait();
  expect(happened).toEqual([]);
  fireEvent.press(screen.getByText('Stop'));
  await wait();
  expect(happened).toEqual(['stopped', 'Alerts']);

  act(() => Alert.alert('Session expired'));
  await wait();
  openRoute('ChatConversation');
  setNavigator(undefined);
  fireEvent.press(screen.getByText('OK'));
  setNavigator(navigate);
  await wait();
  expect(happened).toHaveLength(2);
  setNavigator(undefined);
});

test('a call holds up nothing, but a question over it does', () => {
  const navigate = jest.fn();
  setNavigator(navigate);
  function Call() {
    usePageWindow();
    return <Overlay />;
  }
  const { rerender } = render(<Call />);
  openRoute('ChatConversation');
  expect(navigate).toHaveBeenCalledTimes(1);
  rerender(
    <>
      <Call />
      <Overlay />
    </>,
  );
  openRoute('Calendar');
  expect(navigate).toHaveBeenCalledTimes(1);
  setNavigator(undefined);
});
