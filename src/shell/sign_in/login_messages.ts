import type { TextKey } from '@/core/i18n';
import type { Translate } from '@/core/i18n';
import { table } from '@/core/text/table';

export type LoginMode = 'credentials' | 'phone' | 'otp';

export interface LoginFields {
  username: string;
  password: string;
  /** National mobile number, digits only. */
  phone: string;
  code: string;
}

export const PHONE_DIGITS = 9;
export const CODE_DIGITS = 6;

export const digits = (typed: string, atMost: number) => typed.replace(/\D/g, '').slice(0, atMost);

export const PHONE_PREFIX = '+237';

/** A number that was pasted with its prefix is the same number. */
export const phoneDigits = (typed: string) => digits(typed.replace(PHONE_PREFIX, ''), PHONE_DIGITS);

export function isComplete(mode: LoginMode, { username, password, phone, code }: LoginFields) {
  if (mode === 'credentials') return username.trim() !== '' && password !== '';
  return mode === 'phone' ? phone.length === PHONE_DIGITS : code.length === CODE_DIGITS;
}

/** The code in a text message: its first six digits in a row. */
export const codeIn = (message: string) => /\d{6}/.exec(message)?.[0];

const REFUSALS = table<TextKey>({
  PHONE_NOT_FOUND: 'Number not registered',
  INVALID_PHONE: 'Invalid phone number.',
  RATE_LIMIT: 'Too many requests, try again in a few minutes',
  RATE_LIMITED: 'Too many requests, try again in a few minutes',
  SERVER_ERROR: 'Server error, please retry',
});

/** Why no code was sent: the server's word for it, else what it wrote itself. */
export function codeRefusal(message: string, t: Translate) {
  const known = REFUSALS[message];
  return known ? t(known) : message || t('Failed to send SMS');
}
