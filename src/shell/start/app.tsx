import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { AppAlertProvider } from '@/core/alerts';
import { I18nProvider } from '@/core/i18n';
import { networkStatus } from '@/core/network_status';
import { AuthProvider } from '@/core/session';
import { WebSocketConnector } from '@/core/socket_connector';
import { ThemeProvider } from '@/core/theme';
import { GestureRoot } from '@/platform/gesture_root';
import { storage } from '@/platform/storage';

import { CallOverlay, ChatProvider, UpdatePrompt } from '../composition';
import { AppNavigator } from '../navigator/app_navigator';
import { ErrorBoundary } from './error_boundary';
import { loadFonts } from './fonts';
import { MapProviderProvider } from './map_provider';
import { SplashScreen } from './splash_screen';

/** The root: what every screen lives in, from the outside in, and what stands beside the navigator. */
export function App() {
  const [splashVisible, setSplashVisible] = useState(true);
  const splashFast = useStoredSession();

  useEffect(() => {
    loadFonts();
    networkStatus.start();
    return () => networkStatus.stop();
  }, []);

  return (
    <GestureRoot style={styles.root}>
      <SafeAreaProvider>
        <ErrorBoundary>
          <I18nProvider>
            <ThemeProvider>
              <AuthProvider>
                <MapProviderProvider>
                  <AppAlertProvider>
                    <WebSocketConnector />
                    <ChatProvider />
                    <AppNavigator />
                    <CallOverlay />
                    <UpdatePrompt />
                    {splashVisible && <SplashScreen fast={splashFast} onFinish={() => setSplashVisible(false)} />}
                  </AppAlertProvider>
                </MapProviderProvider>
              </AuthProvider>
            </ThemeProvider>
          </I18nProvider>
        </ErrorBoundary>
      </SafeAreaProvider>
    </GestureRoot>
  );
}

/** Whether a session was kept from the last run; only its presence counts here, the session reads the rest. */
function useStoredSession() {
  const [stored, setStored] = useState(false);
  useEffect(() => {
    storage
      .get('torvane_user_session')
      .then((session) => setStored(!!session))
      .catch(() => {});
  }, []);
  return stored;
}

const styles = StyleSheet.create({ root: { flex: 1 } });
