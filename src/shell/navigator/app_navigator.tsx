import { NavigationContainer } from '@react-navigation/native';
import { useEffect } from 'react';

import { useAuth } from '@/core/session';
import { useTheme } from '@/core/theme';
import { backButton } from '@/platform/back_button';
import { device } from '@/platform/device';

import { runGuard, SignedIn } from '../composition';
import { navigationRef } from '../navigation';
import { appInfo } from '../start/app_info';
import { FullWindowSpinner } from './full_window_spinner';
import { GuestStack } from './guest_stack';
import { RootStack } from './root_stack';

/** Headers and tabs are written like everything else. */
const FONTS = {
  regular: { fontFamily: 'System', fontWeight: '400' },
  medium: { fontFamily: 'System', fontWeight: '500' },
  bold: { fontFamily: 'System', fontWeight: '600' },
  heavy: { fontFamily: 'System', fontWeight: '700' },
} as const;

/** What the window shows: a spinner until it is known who is signed in, then the guest's or the user's screens. */
export function AppNavigator() {
  const { user, initialized } = useAuth();
  const { theme } = useTheme();
  const { colors, dark } = theme;
  const accountKey = user?.accid ? `${user.accid}:${user.subid}` : undefined;

  useEffect(() => runGuard(accountKey), [accountKey]);
  useEffect(() => {
    device.setSystemBars(colors.tabBar, dark).catch(() => {});
  }, [colors.tabBar, dark]);
  useEffect(() => backButton.subscribe(goBack), []);

  if (!initialized) return <FullWindowSpinner />;
  return (
    <NavigationContainer
      ref={navigationRef}
      documentTitle={{ formatter: () => appInfo.displayName }}
      theme={{
        dark,
        fonts: FONTS,
        colors: {
          primary: colors.primary,
          background: colors.background,
          card: colors.headerBackground,
          text: colors.headerText,
          border: colors.border,
          notification: colors.danger,
        },
      }}
    >
      {user ? (
        <SignedIn>
          <RootStack />
        </SignedIn>
      ) : (
        <GuestStack />
      )}
    </NavigationContainer>
  );
}

/** The navigation library follows the phone's back button alone, not the browser's. */
function goBack() {
  if (!navigationRef.isReady() || !navigationRef.canGoBack()) return false;
  navigationRef.goBack();
  return true;
}
