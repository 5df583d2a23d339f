import { useEffect } from 'react';

import { useAuth } from '@/core/session/session';
import { useTheme } from '@/core/theme/theme';
import { FullWindowSpinner } from '@/kit/pages/full_window_spinner';
import { lazyScreen } from '@/kit/pages/lazy_screen';
import { device } from '@/platform/device';

import { GuestPages } from './guest_pages';
import { userPages } from './user_pages_entry';

const UserPages = lazyScreen(userPages);

/** What the window shows: a spinner until it is known who is signed in, then the guest's or the user's screens. */
export function AppNavigator() {
  const { user, initialized } = useAuth();
  const { colors, dark } = useTheme().theme;

  useEffect(() => {
    device.setSystemBars(colors.tabBar, dark).catch(() => {});
  }, [colors.tabBar, dark]);

  if (!initialized) return <FullWindowSpinner />;
  return user ? <UserPages /> : <GuestPages />;
}
