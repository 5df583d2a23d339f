import { NavigationContainer } from '@react-navigation/native';
import { useEffect } from 'react';

import { navigationRef } from '@/core/navigation/navigation';
import { useAuth } from '@/core/session/session';
import { useTheme } from '@/core/theme/theme';
import { guardKeyOf } from '@/guard/shared/guard_key';
import { backButton } from '@/platform/back_button';

import { appInfo } from '../start/app_info';
import { endGuard, runGuard, SignedIn } from './composition';
import { RootStack } from './root_stack';

/** Headers and tabs are written like everything else. */
const FONTS = {
  regular: { fontFamily: 'System', fontWeight: '400' },
  medium: { fontFamily: 'System', fontWeight: '500' },
  bold: { fontFamily: 'System', fontWeight: '600' },
  heavy: { fontFamily: 'System', fontWeight: '700' },
} as const;

export { recallGuard } from './composition';

/** Everything that a signed-in user sees. */
export function UserPages() {
  const { user } = useAuth();
  const { colors, dark } = useTheme().theme;
  const accountKey = user?.accid ? guardKeyOf(user) : undefined;

  useEffect(() => (accountKey ? runGuard(accountKey) : undefined), [accountKey]);
  useEffect(() => endGuard, []);
  useEffect(() => backButton.subscribe(goBack), []);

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
      <SignedIn>
        <RootStack />
      </SignedIn>
    </NavigationContainer>
  );
}

/** The navigation library follows the phone's back button alone, not the browser's. */
function goBack() {
  if (!navigationRef.isReady() || !navigationRef.canGoBack()) return false;
  navigationRef.goBack();
  return true;
}
