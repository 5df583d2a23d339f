import type { TextKey } from '@/core/i18n';
import { table } from '@/core/text/table';

import { digits } from './login_messages';

export interface Country {
  code: string;
  prefix: string;
  flag: string;
  name: string;
}

/** Where the service takes new members; the first is offered at the start. */
export const COUNTRIES: readonly [Country, ...Country[]] = [
  { code: 'CM', prefix: '+237', flag: '🇨🇲', name: 'Cameroun' },
  { code: 'FR', prefix: '+33', flag: '🇫🇷', name: 'France' },
  { code: 'GA', prefix: '+241', flag: '🇬🇦', name: 'Gabon' },
  { code: 'TD', prefix: '+235', flag: '🇹🇩', name: 'Tchad' },
  { code: 'CF', prefix: '+236', flag: '🇨🇫', name: 'Centrafrique' },
];

export const MIN_DIGITS = 8;

/** The number as the server takes it: country prefix and digits, without a sign. It may have been pasted with its prefix. */
export const fullNumber = ({ prefix }: Country, typed: string) =>
  digits(prefix, 4) + digits(typed.replace(prefix, ''), typed.length);

const REFUSALS = table<TextKey>({
  rate_limit: 'Too many requests. Try again in 1h.',
  invalid_phone: 'Invalid number.',
  code_expired: 'Code expired. Request a new one.',
  invalid_code: 'Incorrect code.',
  too_many_attempts: 'Too many attempts. Request a new code.',
  no_code_requested: 'Request a code first.',
  account_creation_failed: 'Account creation failed.',
});

/** The English text for the server's word, if it is one of those it is known to say. */
export const translateErr = (word: string): string | undefined => REFUSALS[word];
