/** Blanks, and the unseen marks of direction that come along when a number is copied from a list of contacts. */
const UNSEEN = /[\s\u200b-\u200f\u202a-\u202e\u2060-\u2069]/g;

/** What is printed in groups, such as a serial, as one word. */
export const inOneWord = (typed: string) => typed.replace(UNSEEN, '');

/** A number as it is sent; undefined for what is none. */
export function readPhoneNumber(typed: string): string | undefined {
  const phone = inOneWord(typed);
  return /^[+\d]\d{6,}$/.test(phone) ? phone : undefined;
}
