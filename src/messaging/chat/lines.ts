/** The chat's lines on the realtime socket: "CHAT", a verb and its fields, joined by "|". */
import { isRecord, list, parseJson, type Row } from '@/core/server/read';
import { wsManager } from '@/core/socket/socket';
import { wellFormed } from '@/core/text/encode';

/** Before the server has let the socket in, a line would be lost. */
export const canSend = () => wsManager.isSignedIn;

/** Gives whether it went out: no line is answered for certain, and none is sent again by itself. */
export function sendLine(verb: string, ...fields: (string | number)[]): boolean {
  const can = canSend();
  if (can) wsManager.send(['CHAT', verb, ...fields].join('|'));
  return can;
}

/** As a text comes back: it may hold what separates the fields, and half characters, which no socket carries. */
export const fieldOf = (text: string) => wellFormed(text).replaceAll('|', '!');
/** What a text is known again by: a server may take out blanks, emojis or the end of a long one. */
export const gistOf = (text: string) =>
  fieldOf(text)
    .replace(/[\s?\ufffd\ufe0f\u200d\ud800-\udfff]/g, '')
    .slice(0, 100);
export const searchField = (text: string) => text.trim().replaceAll('|', '/');

/** The last field is JSON, which may hold the separator itself. */
export const payloadAt = (fields: readonly string[], from: number) => parseJson(fields.slice(from).join('|'));

export const rowsAt = (fields: readonly string[], from: number): Row[] | undefined => {
  const payload = payloadAt(fields, from);
  return Array.isArray(payload) ? list(payload).filter(isRecord) : undefined;
};

/** The same where fields of no interest may stand before it. */
export function payloadFrom(fields: readonly string[], from: number) {
  const start = fields.findIndex((field, at) => at >= from && /^[{[]/.test(field));
  return start < 0 ? undefined : payloadAt(fields, start);
}
