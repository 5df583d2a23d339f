/** How failures are told to the user. */
import type { TextKey } from '@/i18n/tables/text_key';

import { failureText, LOG_IN_AGAIN, Refused, SESSION_ENDED } from './replies';
import { RequestFailed } from './wire';

/** A change that got no answer. */
export const MAY_BE_DONE =
  'The server did not answer, and it may have been done. See how it stands before doing it again.';

/** A new record that got no answer. */
export const MAY_EXIST =
  'The server did not answer, and it may have been saved. Check the list before saving it again.';

/** Texts for `t`. */
export interface FailureTexts {
  /** Where the server refuses without a reason that can be shown. */
  refused?: TextKey;
  /** What the server's marks mean here: `{ EXISTS: 'This group already exists' }`. */
  reasons?: Readonly<Record<string, TextKey>>;
  /** Where no usable reply came, though it may have been carried out. */
  unreachable?: TextKey;
}

/** Why a write failed, for the user: a text for `t`. */
export function failureInWords(failure: unknown, { refused, reasons = {}, unreachable }: FailureTexts = {}): string {
  // Turned away, such as for its length, it was not carried out, whatever is said of those that got no answer.
  const wasTurnedAway = failure instanceof RequestFailed && Math.floor((failure.status ?? 0) / 100) === 4;
  if (wasTurnedAway && unreachable) return refused ?? 'Could not save';
  if (!(failure instanceof Refused)) return unreachable ?? failureText(failure, 'Connection error');
  const known = Object.entries(reasons).find(([mark]) => failure.message.includes(mark));
  return known?.[1] ?? inWords(failure.message, refused ?? 'Could not save');
}

/** Why something could not be read, where older or other things show around it: a text for `t`. */
export const whyUnread = (failure: unknown) =>
  failureInWords(failure, { refused: 'Server returned an error.', unreachable: 'Cannot contact server.' });

/** "_REC_EXISTS_", also with something behind it, and "NOT_FOUND". */
const MARK = /^(_|[A-Z0-9]+(_[A-Z0-9]+)+$)/;

/**
 * The message of a refusal for the user: a text for `t`. The server's marks say nothing to most; what it says in words
 * stays as it is. `fallback` stands where it gives no reason.
 */
export function inWords(refused: string, fallback: string): string {
  if (refused && !MARK.test(refused)) return refused;
  if (refused.includes(SESSION_ENDED)) return LOG_IN_AGAIN;
  if (/RIGHT|DENIED/.test(refused)) return 'Permission denied';
  return refused.includes('EXISTS') ? 'The record already exists' : fallback;
}
