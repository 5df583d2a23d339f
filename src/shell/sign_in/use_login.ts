import { useEffect, useEffectEvent, useState } from 'react';

import { useT } from '@/core/i18n';
import { gotNoAnswer } from '@/core/server/replies';
import { authApi } from '@/core/session/auth_api';
import { useAuth } from '@/core/session/session';
import { smsCode } from '@/platform/sms_code';

import { codeIn, codeRefusal, isComplete, type LoginFields, type LoginMode } from './login_messages';

const EMPTY: LoginFields = { username: '', password: '', phone: '', code: '' };

/** What the sign-in page holds and does. Success needs nothing here: the navigator then shows the user's screens. */
export function useLogin() {
  const t = useT();
  const { login, loginWithOTP, loading, error, clearError } = useAuth();
  const [mode, setMode] = useState<LoginMode>('credentials');
  const [fields, setFields] = useState(EMPTY);
  const [sending, setSending] = useState(false);
  const [codeError, setCodeError] = useState('');

  const change = (changed: Partial<LoginFields>) => setFields((now) => ({ ...now, ...changed }));
  const clearErrors = () => {
    clearError();
    setCodeError('');
  };

  const requestCode = async () => {
    if (sending) return;
    setSending(true);
    clearErrors();
    const { phone } = fields;
    const { isSent, error: reason } = await askForCode(phone, t);
    setCodeError(reason);
    if (isSent) {
      // The code belongs to the number that it was sent to, whatever was typed meanwhile.
      change({ phone });
      // Whoever went back to the password meanwhile stays there.
      setMode((now) => (now === 'phone' ? 'otp' : now));
    }
    setSending(false);
  };

  const readMessage = useEffectEvent((message: string) => {
    const code = codeIn(message);
    if (!code || loading) return;
    change({ code });
    void loginWithOTP(fields.phone, code);
  });
  useEffect(() => (mode === 'otp' ? smsCode.listen(readMessage) : undefined), [mode]);

  const complete = isComplete(mode, fields);
  const busy = loading || sending;
  return {
    mode,
    fields,
    change,
    /** For the fields whose old error says nothing about the new text. */
    type(changed: Partial<LoginFields>) {
      clearError();
      change(changed);
    },
    error: error || codeError,
    clearErrors,
    sending,
    busy,
    ready: complete && !busy,
    switchTo(next: LoginMode) {
      clearErrors();
      setMode(next);
      change({ code: '' });
    },
    submit() {
      if (!complete || busy) return;
      if (mode === 'credentials') void login(fields.username.trim(), fields.password);
      else if (mode === 'phone') void requestCode();
      else void loginWithOTP(fields.phone, fields.code);
    },
    resend() {
      change({ code: '' });
      void requestCode();
    },
  };
}

/**
 * Asks the server to send a code, and says what went wrong. Where the answer was lost, the code may be on its way all the
 * same, and needs its field.
 */
async function askForCode(phone: string, t: ReturnType<typeof useT>) {
  // With this application's hash in the message the phone can hand it over by itself.
  const hash = await smsCode.applicationHash().catch(() => undefined);
  try {
    const reply = await authApi.requestOTP(phone, hash);
    return { isSent: reply.success, error: reply.success ? '' : codeRefusal(reply.message, t) };
  } catch (failure) {
    return { isSent: gotNoAnswer(failure), error: t('Server connection error') };
  }
}
