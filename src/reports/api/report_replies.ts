import { RequestFailed } from '@/core/server/http';
import { parseJson } from '@/core/server/read';
import { accepted, refusal, Refused } from '@/core/server/replies';

/** For `t`: what a reply that is no report is called. */
export const SERVER_ERROR = 'Server returned an error.';

/** The selected ids travel in the address, and servers take only so long a one: trying again would never help. */
export function explainLongAddress(failure: unknown): never {
  const isTooLong = failure instanceof RequestFailed && (failure.status === 414 || failure.status === 431);
  throw isTooLong ? new Refused('The selection is too long. Select everything, or fewer items.') : failure;
}

/** The report service may write notices around its JSON. What holds none reads as an empty record. */
export function coerceJson(body: unknown): unknown {
  return typeof body === 'string' ? (jsonIn(body) ?? {}) : body;
}

/** As `coerceJson`; a refusal fails with its message, and so does a page of HTML in the reply's place. */
export function acceptedJson(body: unknown): unknown {
  if (typeof body !== 'string') return accepted(body);
  const mark = refusal(body);
  if (mark) throw new Refused(mark);
  return coerceJson(accepted(jsonIn(body) ?? body));
}

function jsonIn(body: string) {
  const first = body.search(/[[{]/);
  const last = Math.max(body.lastIndexOf(']'), body.lastIndexOf('}'));
  return parseJson(body.trim()) ?? (first >= 0 ? parseJson(body.slice(first, last + 1)) : undefined);
}
