/** The phone numbers of a rule that warns by SMS. */
import type { TextKey, Translate } from '@/core/i18n';
import type { Agree } from '@/core/state/write';
import { readPhoneNumber } from '@/core/text/phone_number';

export const PHONES = ['sms1', 'sms2', 'sms3'] as const;

type Phones = Record<(typeof PHONES)[number], string>;

/** Some write their numbers in groups, and the server takes digits alone. */
const read = (typed: string) => readPhoneNumber(typed.replace(/[-.()]/g, ''));

/** As they are sent. What is none stays as it was typed. */
export const phonesOf = ({ sms1, sms2, sms3 }: Phones): Phones => ({
  sms1: read(sms1) ?? sms1.trim(),
  sms2: read(sms2) ?? sms2.trim(),
  sms3: read(sms3) ?? sms3.trim(),
});

const NO_PHONE = 'Invalid phone number.' satisfies TextKey;

/** Without a word an SMS to "12 Jean" would reach nobody, night after night. */
export const lackOfPhones = (rule: Phones) =>
  PHONES.some((phone) => rule[phone].trim() && !read(rule[phone])) ? NO_PHONE : undefined;

/** A country's own numbers have up to nine digits, or begin with a single 0. */
const isWithoutCountry = (phone: string) => /^(\d{7,9}|0[1-9]\d*)$/.test(phone);

/** Asks about numbers without a country's code that were not there before. */
export async function agreeToPhones(rule: Phones, was: Phones | undefined, agree: Agree, t: Translate) {
  const known = was ? Object.values(phonesOf(was)) : [];
  const doubtful = Object.values(phonesOf(rule)).filter((phone) => isWithoutCountry(phone) && !known.includes(phone));
  if (doubtful.length) await agree({ title: t('Add country code'), text: doubtful.join('\n'), accept: t('Save') });
}
