import { NavigationContainer, NavigationContext } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentType, ReactNode } from 'react';
import { View } from 'react-native';

import { AppAlertProvider } from '@/core/dialogs/alerts';
import { I18nProvider } from '@/core/i18n';
import { navigationRef } from '@/core/navigation/navigation';
import { AuthProvider } from '@/core/session/session';
import { ThemeProvider } from '@/core/theme/theme';
import { storage } from '@/platform/storage';

/** For tests: draws something in English inside the providers that every screen stands in, and lets it settle. */
export async function show(shown: ReactNode) {
  await storage.set('torvane_lang', 'en');
  render(
    <I18nProvider>
      <ThemeProvider>
        <AuthProvider>
          <AppAlertProvider>{shown}</AppAlertProvider>
        </AuthProvider>
      </ThemeProvider>
    </I18nProvider>,
  );
  await settle();
}

/** Lets what is under way come to its end, as far as it waits for nothing else than the demonstration's answers. */
export const settle = () =>
  act(async () => {
    for (let turn = 0; turn < 50; turn++) await Promise.resolve();
  });

/** Moves the fake clock on in steps, between which what was answered is drawn and sets its next timer. */
export async function wait(ms: number) {
  await act(() => jest.advanceTimersByTimeAsync(0));
  for (let left = ms; left > 0; left -= 250) await act(() => jest.advanceTimersByTimeAsync(Math.min(250, left)));
  await settle();
}

/** The one of the window on top. */
export const button = (name: string | RegExp) => screen.getAllByRole('button', { name }).at(-1)!;

export const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getAllByLabelText(label).at(-1)!, text);

/** Presses buttons in turn, each once the dialog of the one before has come or gone. Needs the fake clock. */
export async function press(...names: (string | RegExp)[]) {
  for (const name of names) {
    fireEvent.press(button(name));
    await wait(500);
  }
}

const Stack = createNativeStackNavigator();

/** A screen in a navigator, opened from another one that it can go back to. */
export const asRoute = (opened: ComponentType<never>, params?: object) => (
  <NavigationContainer ref={navigationRef} initialState={{ routes: [{ name: 'Before' }, { name: 'Opened', params }] }}>
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      <Stack.Screen name="Before" component={View} />
      <Stack.Screen name="Opened" component={opened as ComponentType} />
    </Stack.Navigator>
  </NavigationContainer>
);

/** For tests: the place of a screen in a navigator. `<place.Provider>` stands around the screen. */
export function fakeNavigation() {
  let isFocused = true;
  const listeners = new Set<() => void>();
  const navigation = {
    goBack: jest.fn(() => setFocused(false)),
    isFocused: () => isFocused,
    addListener(_: string, listener: () => void) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
  function setFocused(next: boolean) {
    isFocused = next;
    for (const listener of [...listeners]) listener();
  }
  const Provider = ({ children }: { children: ReactNode }) => (
    <NavigationContext value={navigation as never}>{children}</NavigationContext>
  );
  return { navigation, setFocused, Provider };
}
