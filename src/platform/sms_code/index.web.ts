import type { SmsCode } from './types';

export const smsCode: SmsCode = {
  applicationHash: async () => undefined,
  listen: () => () => {},
};
