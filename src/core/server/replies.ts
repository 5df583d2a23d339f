import { flag, isRecord, text, type Row } from './read';
import { NothingSent, RequestFailed } from './wire';

/** A refusal is an ordinary reply. This failure carries its message past the functions that only give results. */
export class Refused extends Error {
  override name = 'Refused';
}

/** The server's mark for it, and what the user is told. */
export const SESSION_ENDED = 'NOT_AUTHENTICATED';
export const LOG_IN_AGAIN = 'Session expired, please log in again.';

/** Asking again can't help then. */
export const hasSessionEnded = (failure: unknown) =>
  failure instanceof Refused && failure.message.includes(SESSION_ENDED);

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

/**
 * The reply, for a question whose refusal is an answer too, such as that there is no such record. Once the session has
 * ended the server says nothing of the kind, and this fails.
 */
export function inSession(reply: unknown): unknown {
  if (refusal(reply)?.includes(SESSION_ENDED)) throw new Refused(SESSION_ENDED);
  return reply;
}

/** The reply itself; a refused one fails with its message. In a plain text that may stand behind a warning. */
export function accepted(reply: unknown): unknown {
  if (isPage(reply)) throw new RequestFailed('Server returned an error.');
  const marks = typeof reply === 'string' ? reply.match(/(?<!\w)_[A-Z0-9]+(?:_[A-Z0-9]+)*_/g) : null;
  const message = refusal(reply) ?? marks?.find(isErrorMarker);
  if (message !== undefined) throw new Refused(message);
  return reply;
}

/** For replies that are told apart by the marks in them, wherever those stand: one mark of all their capitals. */
export function marksOf(reply: unknown) {
  const said = typeof reply === 'string' ? reply : JSON.stringify(reply ?? '');
  return said.replace(/[^A-Z_]/g, '').replace(/^_*/, '_');
}

/** The reply. A page or nothing in its place, such as a proxy's, says neither what there is nor what became of a change. */
export function answered(reply: unknown): unknown {
  if (reply === '') throw new RequestFailed('Empty response');
  if (typeof reply === 'string' && (isPage(reply) || /^\s*(<|$)/.test(reply))) throw new RequestFailed('Server error');
  return reply;
}

/**
 * As `accepted`, for a change whose sender looks how things stand where it got no answer. Nothing, a proxy's page, or a text
 * without a mark, such as "Too many connections", says neither that it was done nor that it wasn't.
 */
export function carriedOut(reply: unknown): unknown {
  accepted(reply);
  if (typeof reply === 'string' && !reply.includes('_OK_')) throw new RequestFailed('Server error');
  return reply;
}

/** As `carriedOut`, for a reply that must say that it succeeded. */
export function confirmed(reply: unknown): unknown {
  carriedOut(reply);
  if (typeof reply === 'string' || (isRecord(reply) && flag(reply.success))) return reply;
  throw new Refused(isRecord(reply) ? messageOf(reply) : '');
}

/** A proxy's page, or what a script says that broke off, as HTML or not. A mere warning may have an answer behind it. */
const isPage = (reply: unknown) =>
  typeof reply === 'string' &&
  (/^\s*<(!doctype|html|head|body)\b/i.test(reply) || /(^|>|PHP )(Fatal|Parse) error\b/m.test(reply));

/** Nobody knows whether the change was carried out. */
export const gotNoAnswer = (failure: unknown) =>
  failure instanceof RequestFailed &&
  !(failure instanceof NothingSent) &&
  (failure.status === undefined || failure.status >= 500);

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
