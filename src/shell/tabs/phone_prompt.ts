import { useEffect, useEffectEvent } from 'react';

import { navigate, navigationRef } from '@/core/navigation/navigation';
import { isOperator } from '@/core/session/rights';
import { useAuth } from '@/core/session/session';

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
    getPhoneStatus().then((status) => {
      if (shown && status && !status.verified) setTimeout(openWhenReady, FIRST_WAIT);
    });
    return () => {
      shown = false;
    };
  }, []);
}

function openWhenReady() {
  if (navigationRef.isReady()) navigate('PhoneVerification');
  else setTimeout(openWhenReady, NEXT_WAIT);
}
