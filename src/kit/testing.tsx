import { act, render } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { AppAlertProvider } from '@/core/dialogs/alerts';
import { I18nProvider } from '@/core/i18n';
import { AuthProvider } from '@/core/session/session';
import { ThemeProvider } from '@/core/theme/theme';
import { storage } from '@/platform/storage';

/** For tests: draws something in English inside the providers that every screen stands in, and lets it settle. */
export async function show(screen: ReactNode) {
  await storage.set('torvane_lang', 'en');
  render(
    <I18nProvider>
      <ThemeProvider>
        <AuthProvider>
          <AppAlertProvider>{screen}</AppAlertProvider>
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
