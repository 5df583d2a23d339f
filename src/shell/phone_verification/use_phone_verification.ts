import { useEffect, useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { gotNoAnswer } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import { smsCode } from '@/platform/sms_code';

import { CODE_DIGITS, codeIn, digits } from '../sign_in/login_messages';
import { getPhoneStatus, mapError, requestPhoneOTP, verifyPhoneOTP, type PhoneReply } from './phone_verification_api';

const MIN_DIGITS = 6;
const MAX_DIGITS = 12;

/** `close` leaves the screen. */
export function usePhoneVerification(close: () => void) {
  const t = useT();
  const [step, setStep] = useState<'phone' | 'code'>('phone');
  /** Undefined until the user types: then what the server knows, however late it says so, no longer counts. */
  const [typed, setTyped] = useState<string>();
  const [known, setKnown] = useState('');
  const [code, setCode] = useState('');
  /** How many codes were sent. */
  const [sent, setSent] = useState(0);
  const [requesting, setRequesting] = useState(false);
  const [verifying, setVerifying] = useState(false);
  const [error, setError] = useState<string>();

  const number = typed ?? known;
  const phone = number.replace(/\D/g, '');

  useEffect(() => {
    let open = true;
    getPhoneStatus().then((status) => {
      if (open && status?.phone) setKnown(status.phone);
    });
    return () => {
      open = false;
    };
  }, []);

  useEffect(() => {
    if (step !== 'code') return;
    return smsCode.listen((message) => {
      const received = codeIn(message);
      if (received) setCode(received);
    });
  }, [step]);

  /** Shows why a call brought nothing; gives whether it did, and nothing where only the server knows. */
  const succeeds = async (call: () => Promise<PhoneReply>) => {
    setError(undefined);
    try {
      const { success, message } = await call();
      if (!success) setError(mapError(message, t));
      return success;
    } catch (failure) {
      setError(t('Server connection error'));
      return gotNoAnswer(failure) ? undefined : false;
    }
  };

  const requestCode = async () => {
    if (requesting) return;
    if (phone.length < MIN_DIGITS) return setError(t('Invalid number'));
    setRequesting(true);
    const call = async () => requestPhoneOTP(phone, await smsCode.applicationHash().catch(() => ''));
    // Where the answer was lost, the code may be on its way all the same, and needs its field.
    if ((await succeeds(call)) !== false) {
      setStep('code');
      // Whatever was typed meanwhile, the code belongs to the number that it was sent to.
      setTyped(number);
      setCode('');
      setSent((count) => count + 1);
    }
    setRequesting(false);
  };

  const verify = async () => {
    if (verifying) return;
    if (code.length !== CODE_DIGITS) return setError(t('6-digit code required'));
    setVerifying(true);
    const current = whileCurrent();
    if ((await succeeds(() => verifyPhoneOTP(phone, code))) && current()) {
      const buttons = [{ text: 'OK', onPress: close }];
      Alert.alert(t('Phone verified'), t('Your phone number has been verified.'), buttons);
    }
    setVerifying(false);
  };

  return {
    step,
    number,
    code,
    sent,
    requesting,
    verifying,
    error,
    requestCode,
    verify,
    clearError: () => setError(undefined),
    typeNumber(entry: string) {
      // Cut here and not by the field, which would count the blanks and the sign of a pasted number.
      setTyped(digits(entry, MAX_DIGITS));
      setError(undefined);
    },
    typeCode(entry: string) {
      setCode(digits(entry, CODE_DIGITS));
      setError(undefined);
    },
    changeNumber() {
      setStep('phone');
      setError(undefined);
    },
  };
}
