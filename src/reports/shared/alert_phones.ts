/** The phone numbers of a rule that warns by SMS. */
import type { TextKey, Translate } from '@/core/i18n';
import type { Agree } from '@/core/state/write';
import { readPhoneNumber } from '@/core/text/phone_number';

import { EXAMPLE_NUMBER } from '../messaging/frame/recipients';

export const PHONES = ['sms1', 'sms2', 'sms3'] as const;

type Phones = Record<(typeof PHONES)[number], string>;

/** Some write their numbers in groups, and the server takes digits alone. More than 15 are two numbers. */
function read(typed: string) {
  const phone = readPhoneNumber(typed.replace(/[-.()\u2010-\u2015]/g, ''));
  return phone && /^\+?\d{1,15}$/.test(phone) ? phone : undefined;
}

/** As they are sent. What is none stays as it was typed. */
export const phonesOf = ({ sms1, sms2, sms3 }: Phones): Phones => ({
  sms1: read(sms1) ?? sms1.trim(),
  sms2: read(sms2) ?? sms2.trim(),
  sms3: read(sms3) ?? sms3.trim(),
});

const NO_PHONE = 'Invalid phone number.' satisfies TextKey;

const knownIn = (was: Phones | undefined) => (was ? Object.values(phonesOf(was)) : []);

/**
 * Without a word an SMS to "12 Jean" would reach nobody, night after night. But what is stored already may be a short
 * number, or two in one field, and reach somebody.
 */
export function lackOfPhones(rule: Phones, was: Phones | undefined) {
  const known = knownIn(was).filter((phone) => /(\d\D*){3}/.test(phone));
  const isNone = (phone: string) => phone && !read(phone) && !known.includes(phone);
  return Object.values(phonesOf(rule)).some(isNone) ? NO_PHONE : undefined;
}

/** A country's own numbers have up to nine digits, or begin with a single 0. */
const isWithoutCountry = (phone: string) => /^(\d{7,9}|0[1-9]\d*)$/.test(phone);

/** Asks about numbers without a country's code that were not there before. */
export async function agreeToPhones(rule: Phones, was: Phones | undefined, agree: Agree, t: Translate) {
  const known = knownIn(was);
  const doubtful = Object.values(phonesOf(rule)).filter((phone) => isWithoutCountry(phone) && !known.includes(phone));
  if (!doubtful.length) return;
  const text = [...doubtful, '', t(EXAMPLE_NUMBER)].join('\n');
  await agree({ title: t('Add country code'), text, decline: t('Edit'), accept: t('Save') });
}
