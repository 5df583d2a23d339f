import type { SendRequest } from './types';

export const sendRequest: SendRequest = async ({ method, url, headers, body, timeout, binary, cookies, secret }) => {
  const reply = await fetch(url, {
    method,
    headers,
    body: body || null,
    credentials: cookies ? 'include' : 'same-origin',
    // A browser stores a request whatever its Cache-Control says, and another origin would have to allow that header.
    cache: secret ? 'no-store' : 'default',
    signal: timeout ? AbortSignal.timeout(timeout) : null,
  });
  const bytes = await reply.arrayBuffer();
  return {
    status: reply.status,
    headers: Object.fromEntries(reply.headers),
    body: binary ? bytes : decoderFor(reply.headers.get('Content-Type')).decode(bytes),
  };
};

/** A reply's own `text` takes everything for UTF-8; a phone reads the character set that the server names. */
function decoderFor(type: string | null) {
  try {
    return new TextDecoder(/charset="?([\w-]+)/i.exec(type ?? '')?.[1]);
  } catch {
    return new TextDecoder();
  }
}
