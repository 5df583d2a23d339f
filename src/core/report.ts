import { Refused } from './server/replies';
import { RequestFailed } from './server/wire';

/** A request that was given up, and a part of the application that a browser could not fetch. */
const WITHOUT_NETWORK = ['AbortError', 'AsyncRequireError'];

/**
 * Keeps a trace of a mistake in the code that would vanish where its failure is caught. What the server refuses and a
 * network that is gone are the user's news, and leave none. This is the one place to hang a crash service on.
 */
export function report(where: string, failure: unknown) {
  if (failure instanceof Refused || failure instanceof RequestFailed) return;
  const { name, message, stack = '' } = failure instanceof Error ? failure : new Error(`A thrown ${typeof failure}`);
  if (WITHOUT_NETWORK.includes(name)) return;
  // eslint-disable-next-line no-console -- the error output is all there is until then
  console.error(withoutContent(`${name}: ${message} [${where}]\n${stack}`));
}

/**
 * The parameters of an address can hold a password or a token; the line and column behind it stay. What could not be
 * read as JSON is quoted, and may be part of a reply.
 */
const withoutContent = (trace: string) =>
  trace.replace(/\?(?!\.)\S*?(?=(:\d+)*['")]*(\s|$))/g, '').replace(/".*"/gs, '"…"');
