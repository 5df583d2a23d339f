import { addListener, getHash, getOtp } from 'react-native-otp-verify';

import type { SmsCode } from './types';

/** What the library sends in place of a message when none came in time. */
const TIME_OUT = 'Timeout Error.';

export const smsCode: SmsCode = {
  async applicationHash() {
    try {
      return (await getHash())[0];
    } catch {
      return undefined;
    }
  },
  listen(listener) {
    // Each start serves one message or five minutes. A phone without the service reads none; the user types the code.
    const start = () => void getOtp().catch(() => {});
    const subscription = addListener((message) => {
      start();
      if (message && message !== TIME_OUT) {
        listener(message);
      }
    });
    start();
    return () => subscription.remove();
  },
};
