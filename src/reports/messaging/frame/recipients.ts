import type { TextKey, Translate } from '@/core/i18n';
import { Refused } from '@/core/server/replies';

/** A text for `t`: the server wants the country's code first, without a plus or zeros. Bare, it would pass for an entry. */
export const EXAMPLE_NUMBER = 'e.g. 237600000000';

/** The addresses of a text that has them one a line, or between commas or semicolons. */
export const addressesIn = (typed: string) =>
  typed
    .split(/[,;\r\n]/)
    .map((piece) => piece.trim())
    .filter(Boolean);

export const countAddresses = (typed: string) => addressesIn(typed).length;

/**
 * Sends what two people have made of a record together. Each may have taken off one half of its recipients, and without any
 * it would reach nobody.
 */
export async function sendWhole(t: Translate, lacking: TextKey | undefined, send: () => Promise<void>) {
  if (lacking) throw new Refused(`${t('This has been changed meanwhile')}\n${t(lacking)}`);
  await send();
}
