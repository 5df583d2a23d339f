import type { SmsCode } from './sms_code.types';

export const smsCode: SmsCode = {
  applicationHash: async () => undefined,
  listen: () => () => {},
};
