import { flag, isRecord, text, type Row } from './read';
import { NothingSent, RequestFailed } from './wire';

/** A refusal is an ordinary reply. This failure carries its message past the functions that only give results. */
export class Refused extends Error {
  override name = 'Refused';
}

/**
 * The message of a refused reply, "" when it has none; undefined for a good one. A reply that does not say whether it
 * succeeded is a good one, as lists and records are.
 */
export function refusal(reply: unknown): string | undefined {
  if (typeof reply === 'string') return refusedText(reply);
  if (!isRecord(reply)) return undefined;
  if (reply.success === undefined || reply.success === null) {
    const marker = messageOf(reply);
    return isErrorMarker(marker) ? marker : undefined;
  }
  return flag(reply.success) ? undefined : messageOf(reply);
}

/** As `refusal`, but a reply must say that it succeeded: for writes whose success must never be assumed. */
export function unconfirmed(reply: unknown): string | undefined {
  if (typeof reply === 'string') return refusedText(reply) ?? (reply.includes('_OK_') ? undefined : reply.trim());
  if (isRecord(reply) && flag(reply.success)) return undefined;
  return isRecord(reply) ? messageOf(reply) : '';
}

/** The reply itself; a refused one fails with its message. In a plain text that may stand behind a warning. */
export function accepted(reply: unknown): unknown {
  if (isPage(reply)) throw new RequestFailed('Server returned an error.');
  const marks = typeof reply === 'string' ? reply.match(/(?<!\w)_[A-Z0-9]+(?:_[A-Z0-9]+)*_/g) : null;
  const message = refusal(reply) ?? marks?.find(isErrorMarker);
  if (message !== undefined) throw new Refused(message);
  return reply;
}

/** As `accepted`, for a reply that must say that it succeeded. */
export function confirmed(reply: unknown): unknown {
  const message = unconfirmed(answered(reply));
  if (message !== undefined) throw new Refused(message);
  return reply;
}

/**
 * The message of a refusal for the user: a text for `t`. The server's marks, such as "_REC_EXISTS_", say nothing to most;
 * what it says in words stays as it is. `fallback` stands where it gives no reason.
 */
export function inWords(refused: string, fallback: string): string {
  if (/^[^_]/.test(refused)) return refused;
  if (refused.includes('RIGHT')) return 'Permission denied';
  return refused.includes('EXISTS') ? 'The record already exists' : fallback;
}

/** For replies that are told apart by the marks in them, wherever those stand: one mark of all their capitals. */
export function marksOf(reply: unknown) {
  const said = typeof reply === 'string' ? reply : JSON.stringify(reply ?? '');
  return said.replace(/[^A-Z_]/g, '').replace(/^_*/, '_');
}

/** The reply. A page or nothing in its place, such as a proxy's, says neither what there is nor what became of a change. */
export function answered(reply: unknown): unknown {
  if (reply === '') throw new RequestFailed('Empty response');
  if (typeof reply === 'string' && /^\s*(<|$)/.test(reply)) throw new RequestFailed('Server error');
  return reply;
}

const isPage = (reply: unknown) => typeof reply === 'string' && /^\s*<(!doctype|html|head|body)\b/i.test(reply);

/** Nobody knows whether the change was carried out. */
export const gotNoAnswer = (failure: unknown) =>
  failure instanceof RequestFailed &&
  !(failure instanceof NothingSent) &&
  (failure.status === undefined || failure.status >= 500);

/** A change that got no answer. */
export const MAY_BE_DONE =
  'The server did not answer, and it may have been done. See how it stands before doing it again.';

/** A new record that got no answer. */
export const MAY_EXIST =
  'The server did not answer, and it may have been saved. Check the list before saving it again.';

/** Texts for `t`. */
export interface FailureTexts {
  /** Where the server refuses without a reason that can be shown. */
  refused?: string;
  /** What the server's marks mean here: `{ EXISTS: 'This group already exists' }`. */
  reasons?: Readonly<Record<string, string>>;
  /** Where no usable reply came, though it may have been carried out. */
  unreachable?: string;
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

function refusedText(reply: string) {
  const shown = reply.trim();
  if (isPage(shown)) return '';
  return isErrorMarker(shown) ? shown : undefined;
}

function isErrorMarker(shown: string) {
  return /^_[A-Z0-9]+(_[A-Z0-9]+)*_/.test(shown) && !shown.startsWith('_OK_');
}

function messageOf(reply: Row): string {
  const errors = isRecord(reply.errors) ? reply.errors.msg : reply.errors;
  return [reply.msg, reply.message, errors, reply.error].map((part) => text(part).trim()).find(Boolean) ?? '';
}

/** What a failure says of itself, else `otherwise`. */
export const failureText = (failure: unknown, otherwise = '') =>
  (failure instanceof Error && failure.message) || otherwise;
