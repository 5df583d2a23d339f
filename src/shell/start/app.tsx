import { useEffect, useState } from 'react';
import { Dimensions, StyleSheet } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';

import { AppAlertProvider } from '@/core/dialogs/alerts';
import { I18nProvider } from '@/core/i18n';
import { networkStatus } from '@/core/server/network_status';
import { AuthProvider } from '@/core/session/session';
import { SESSION_RECORD } from '@/core/session/session_record';
import { useStoredText } from '@/core/state/stored_text';
import { ThemeProvider } from '@/core/theme/theme';
import { GestureRoot } from '@/platform/gesture_root';

import { AppNavigator } from '../navigator/app_navigator';
import { ErrorBoundary } from './error_boundary';
import { useFirstPicture } from './first_picture';
import { CallOverlay, ChatProvider, ReminderGuard, UpdatePrompt, WebSocketConnector } from './late_parts';
import { MapProviderProvider } from './map_provider';
import { SplashScreen } from './splash_screen';

/** A browser's window has no bars of its own. Without a first measure nothing would be drawn until one has been taken. */
const WINDOW = {
  frame: { x: 0, y: 0, ...Dimensions.get('window') },
  insets: { top: 0, bottom: 0, left: 0, right: 0 },
};

export function App() {
  const { isRead, isDrawn } = useFirstPicture();
  return isRead && <Root isDrawn={isDrawn} />;
}

/**
 * What every screen lives in, from the outside in, and what stands beside the navigator. What is not seen begins once the
 * first picture is drawn.
 */
function Root({ isDrawn }: { isDrawn: boolean }) {
  const [splashVisible, setSplashVisible] = useState(true);
  // Only its presence counts here, the session reads the rest.
  const splashFast = Boolean(useStoredText(SESSION_RECORD));

  useEffect(() => {
    networkStatus.start();
    return () => networkStatus.stop();
  }, []);

  return (
    <GestureRoot style={styles.root}>
      <SafeAreaProvider initialMetrics={initialWindowMetrics ?? WINDOW}>
        <ErrorBoundary>
          <I18nProvider>
            <ThemeProvider>
              <AuthProvider>
                <MapProviderProvider>
                  <AppAlertProvider>
                    {isDrawn && <WebSocketConnector />}
                    <ReminderGuard />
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

const styles = StyleSheet.create({ root: { flex: 1 } });
