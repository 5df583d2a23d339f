import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { MAY_BE_DONE } from '@/core/server/failure_texts';
import { failureText, gotNoAnswer } from '@/core/server/replies';
import { authApi } from '@/core/session/auth_api';
import { useAuth } from '@/core/session/session';
import { CONNECTION_ERROR } from '@/core/session/sign_in_refusals';

import { CODE_DIGITS } from './login_messages';
import { COUNTRIES, fullNumber, MIN_DIGITS, translateErr, type Country } from './phone_numbers';

const RESEND_AFTER = 60;

export function usePhoneLogin() {
  const t = useT();
  const { loginWithTaxiOTP, error } = useAuth();
  const [step, setStep] = useState<'phone' | 'code'>('phone');
  const [country, setCountry] = useState<Country>(COUNTRIES[0]);
  const [number, setNumber] = useState('');
  const [code, setCode] = useState('');
  const [busy, setBusy] = useState(false);
  const [refusedCodes, setRefusedCodes] = useState(0);
  /** A code works once, and the server may have taken it without its answer coming through. */
  const mayBeSpent = useRef(false);
  const phone = fullNumber(country, number);

  const onSendOtp = async () => {
    if (busy) return;
    if (number.replace(/\D/g, '').length < MIN_DIGITS) {
      Alert.alert(t('Invalid number'), t('Enter a valid number (e.g. 690123456)'));
      return;
    }
    setBusy(true);
    const goOn = () => {
      mayBeSpent.current = false;
      // The code belongs to the number that it was sent to, whatever was typed meanwhile.
      setNumber(number);
      setCountry(country);
      setStep('code');
    };
    try {
      const reply = await authApi.requestTaxiOTP(phone, undefined, country.code);
      if (reply.success) goOn();
      else Alert.alert(t('Error'), t(translateErr(reply.msg) ?? 'Could not send OTP'));
    } catch (failure) {
      // The code may be on its way all the same, and needs its field.
      const isUnclear = gotNoAnswer(failure);
      if (isUnclear) goOn();
      Alert.alert(t('Connection error'), t(isUnclear ? MAY_BE_DONE : failureText(failure, 'Cannot contact server.')));
    }
    setBusy(false);
  };

  const onVerifyCode = async (typed: string) => {
    setBusy(true);
    const signedIn = await loginWithTaxiOTP(phone, typed).catch(() => false);
    setBusy(false);
    if (signedIn) return;
    setCode('');
    setRefusedCodes((count) => count + 1);
  };

  // The session tells why it refused, but only in the drawing that follows its answer.
  const explain = useEffectEvent(() => {
    const wasSpent = mayBeSpent.current;
    mayBeSpent.current ||= error === CONNECTION_ERROR;
    if (error === CONNECTION_ERROR) Alert.alert(t('Connection error'), t('Cannot contact server.'));
    else if (wasSpent) Alert.alert(t('Error'), t('Code expired. Request a new one.'));
    else Alert.alert(t('Incorrect code'), t('Check the received code.'));
  });
  useEffect(() => {
    if (refusedCodes > 0) explain();
  }, [refusedCodes]);

  return {
    step,
    country,
    setCountry,
    number,
    setNumber,
    code,
    typeCode(typed: string) {
      setCode(typed);
      if (typed.length === CODE_DIGITS && !busy) void onVerifyCode(typed);
    },
    busy,
    onSendOtp,
    resend() {
      setCode('');
      void onSendOtp();
    },
    changeNumber() {
      setStep('phone');
      setCode('');
    },
  };
}

/** Seconds until a code may be asked for again, counted from when the code page was opened. */
export function useCountdown() {
  const [seconds, setSeconds] = useState(RESEND_AFTER);
  useEffect(() => {
    const end = Date.now() + RESEND_AFTER * 1000;
    const timer = setInterval(() => {
      const left = Math.max(0, Math.ceil((end - Date.now()) / 1000));
      setSeconds(left);
      if (left === 0) clearInterval(timer);
    }, 1000);
    return () => clearInterval(timer);
  }, []);
  return seconds;
}
