import { clearCookies } from '@/platform/cookies';

export interface WireRequest {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE';
  url: string;
  headers: Record<string, string>;
  body?: string | FormData;
  /** Milliseconds; 0 waits for ever. */
  timeout: number;
  binary: boolean;
  /** Whether the server's cookies are kept and sent. */
  cookies: boolean;
}

export interface WireReply {
  status: number;
  headers: Record<string, string>;
  body: string | ArrayBuffer;
}

export interface Wire {
  /** Any HTTP status is a reply. Without a reply it fails with a `RequestFailed`. */
  send(request: WireRequest): Promise<WireReply>;
  clearCookies(): void;
}

/** A request that brought no usable reply. */
export class RequestFailed extends Error {
  override name = 'RequestFailed';
  constructor(
    /** For the user: a text for `t`. */
    message: string,
    /** The HTTP status; undefined when no reply came. */
    readonly status?: number,
    /** The body of a reply with an error status. */
    readonly data?: unknown,
  ) {
    super(message);
  }
}

const FORM = 'application/x-www-form-urlencoded';

/**
 * Not `fetch`: on a phone that one is another client, which knows neither the cookies that `clearCookies` clears nor
 * forms with files that the phone reads itself.
 */
const network: Wire = {
  async send({ method, url, headers, body, timeout, binary, cookies }) {
    if (held) await held;
    return new Promise((answer, fail) => {
      // A phone does not tell a request that took too long from a connection that broke.
      const failed = () => fail(new RequestFailed('Connection error'));
      const request = new XMLHttpRequest();
      request.onload = () =>
        answer({
          status: request.status,
          headers: readHeaders(request.getAllResponseHeaders()),
          body: (request.response as string | ArrayBuffer | null) ?? '',
        });
      request.onerror = failed;
      request.onabort = failed;
      request.ontimeout = failed;
      try {
        request.open(method, url);
        request.responseType = binary ? 'arraybuffer' : 'text';
        request.timeout = timeout;
        request.withCredentials = cookies;
        // A phone refuses to send a text of no declared type.
        const sent = typeof body === 'string' ? { 'Content-Type': FORM, ...headers } : headers;
        for (const [name, value] of Object.entries(sent)) request.setRequestHeader(name, value);
        request.send(body || null);
      } catch {
        // An address or a header that cannot be sent.
        failed();
      }
    });
  },
  clearCookies,
};

let held: Promise<unknown> | undefined;

/** Lets requests wait. A start would send a dozen before it has drawn anything, and draw the later for it. */
export function holdRequests(until: Promise<unknown>) {
  held = until.then(() => (held = undefined));
}

/** One a line, as "name: value". */
function readHeaders(text: string | null): Record<string, string> {
  const lines = (text ?? '').split(/\r?\n/).map((line) => /^([^:]+):(.*)$/.exec(line));
  return Object.fromEntries(lines.flatMap((line) => (line ? [[line[1]!.toLowerCase(), line[2]!.trim()]] : [])));
}

let wire = network;

export const currentWire = () => wire;

/** Tests put a demo server in the network's place; nothing puts the network back. */
export function setWire(next: Wire | undefined) {
  wire = next ?? network;
}
