import { useEffect, useEffectEvent } from 'react';

import { navigate, navigationRef } from '@/core/navigation/navigation';
import { askAside } from '@/core/server/housekeeping';
import { isOperator } from '@/core/session/rights';
import { useAuth } from '@/core/session/session';
import { whileCurrent } from '@/core/state/current';

import { getPhoneStatus } from '../phone_verification/phone_verification_api';

const FIRST_WAIT = 800;
const NEXT_WAIT = 400;

/** Offers to verify the phone number of an account that has not done so, once each time the tabs are shown. */
export function usePhonePrompt() {
  const { user } = useAuth();
  const isAsked = useEffectEvent(() => user !== null && !isOperator(user));

  useEffect(() => {
    if (!isAsked()) return;
    let shown = true;
    const isCurrent = whileCurrent();
    getPhoneStatus(askAside).then((status) => {
      if (shown && status && !status.verified) setTimeout(openWhenReady, FIRST_WAIT, isCurrent);
    });
    return () => {
      shown = false;
    };
  }, []);
}

/** Without a navigator the user may have signed out, and the next one has nothing to do with this. */
function openWhenReady(isCurrent: () => boolean) {
  if (!isCurrent()) return;
  if (navigationRef.isReady()) navigate('PhoneVerification');
  else setTimeout(openWhenReady, NEXT_WAIT, isCurrent);
}
