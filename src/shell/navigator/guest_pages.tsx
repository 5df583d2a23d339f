import { useEffect, useState } from 'react';

import type { Screen } from '@/core/navigation/route_table';
import { lazyScreen, loadScreen } from '@/kit/pages/lazy_screen';
import { pageParameter } from '@/platform/page';

import { LoginScreen } from '../sign_in/login_screen';
import { userPages } from './user_pages_entry';

const PhoneLogin = lazyScreen({
  load: () => import('../sign_in/phone_login_screen').then((module) => module.PhoneLoginScreen),
}) as Screen<{ onLeave: () => void }>;

/** While somebody types a name and a password there is time for what they will see next. */
const SPARE_TIME = 1000;

/** The pages of somebody who is not signed in. There are two, which need no navigation library. */
export function GuestPages() {
  const [page, open] = useState(pageParameter('route') === 'PhoneLogin' ? 'PhoneLogin' : 'Login');

  useEffect(() => {
    const timer = setTimeout(() => loadScreen(userPages).catch(() => {}), SPARE_TIME);
    return () => clearTimeout(timer);
  }, []);

  return page === 'Login' ? <LoginScreen /> : <PhoneLogin onLeave={() => open('Login')} />;
}
