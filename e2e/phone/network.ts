/*
 * Passes the application's requests and sockets to the demo server and returns its answers as the
 * events React Native listens for. Requests and downloads share one path, `exchange`, which notes
 * them for the tests and carries the session's cookie from one to the next. Sockets are kept by
 * the id that the application chose.
 */
import type { Demo, DemoReply, DemoRequest } from '../../demo_server/answer';
import type { DemoSocket } from '../../demo_server/types';

export interface Exchange {
  request: DemoRequest;
  /** The request's, with names in small letters. */
  headers: Record<string, string>;
  reply: DemoReply;
}

type Pairs = [string, string][];

/** React Native's two modules for the network, answered by the demo server's function. */
export function createNetwork(demo: Demo, emit: (name: string, event: unknown) => void) {
  const exchanges: Exchange[] = [];
  const sockets = new Map<number, DemoSocket>();
  let cookie: string | undefined;

  function exchange(method: DemoRequest['method'], address: string, headers: Pairs, body?: string) {
    const { origin, pathname, searchParams } = new URL(address);
    // Fields of the body come after those of the address and win: `?page=1` with the body `page=2`
    // gives "2". The raw body is passed on as well.
    const params = Object.fromEntries([...searchParams, ...new URLSearchParams(body)]);
    const request = { method, origin, path: pathname, params, cookie, body };
    const reply = demo.answer(request);
    exchanges.push({ request, headers: inSmallLetters(headers), reply });
    // Only the part before the first semicolon is sent back: `sid=1; Path=/` is kept as `sid=1`. A
    // reply that sets no cookie leaves the present one.
    cookie = inSmallLetters(Object.entries(reply.headers ?? {}))['set-cookie']?.split(';')[0] ?? cookie;
    return reply;
  }

  const Networking = {
    async sendRequest(
      method: DemoRequest['method'],
      address: string,
      id: number,
      headers: Pairs,
      data: { string?: string },
      wanted: 'text' | 'base64',
    ) {
      const reply = exchange(method, address, headers, data.string);
      const bytes = await bytesOf(reply);
      // The order matters: status and headers, then the data, then the end. All three carry the
      // request's id, by which the application finds the request they belong to.
      emit('didReceiveNetworkResponse', [id, reply.status, reply.headers ?? {}, address]);
      emit('didReceiveNetworkData', [id, bytes.toString(wanted === 'base64' ? 'base64' : 'utf8')]);
      // Null means that the transfer had no error. That holds for a status such as 500 too, which
      // the application has to judge by itself.
      emit('didCompleteNetworkResponse', [id, null]);
    },
    clearCookies(done: (hadSome: boolean) => void) {
      cookie = undefined;
      done(true);
    },
  };

  const WebSocketModule = {
    connect(address: string, _protocols: unknown, _options: unknown, id: number) {
      // Told before the server connects, since the server may speak at once and no message should
      // come ahead of the opening.
      emit('websocketOpen', { id });
      const tell = (data: string) => emit('websocketMessage', { id, type: 'text', data });
      const socket = demo.connect(tell, () => emit('websocketClosed', { id, code: 1000 }), address);
      sockets.set(id, socket);
    },
    // A line for a socket that is unknown or already closed is dropped.
    send: (line: string, id: number) => sockets.get(id)?.receive(line),
    close(code: number, reason: string, id: number) {
      sockets.get(id)?.left();
      sockets.delete(id);
      emit('websocketClosed', { id, code, reason });
    },
  };

  async function download(address: string) {
    // Downloads send the cookie too and appear in `exchanges`, but without headers.
    const reply = exchange('GET', address, []);
    return { status: reply.status, bytes: await bytesOf(reply) };
  }

  return { exchanges, download, modules: { Networking, WebSocketModule } };
}

async function bytesOf(reply: DemoReply) {
  const body = await reply.body;
  // Texts and bytes go out as they are, everything else as JSON; a missing body becomes the text
  // `null`.
  return Buffer.from(body instanceof Uint8Array || typeof body === 'string' ? body : JSON.stringify(body ?? null));
}

const inSmallLetters = (pairs: Pairs) => Object.fromEntries(pairs.map(([name, value]) => [name.toLowerCase(), value]));
