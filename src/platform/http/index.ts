import type { SendRequest } from './types';

/**
 * Not `fetch`: on a phone that one is another client, which knows neither the cookies that `clearCookies` clears nor
 * forms with files that the phone reads itself.
 */
export const sendRequest: SendRequest = ({ method, url, headers, body, timeout, binary, cookies, secret }) =>
  new Promise((answer, fail) => {
    const request = new XMLHttpRequest();
    request.onload = () =>
      answer({
        status: request.status,
        headers: readHeaders(request.getAllResponseHeaders()),
        body: (request.response as string | ArrayBuffer | null) ?? '',
      });
    request.onerror = request.onabort = request.ontimeout = () => fail(new Error('No reply came.'));
    request.open(method, url);
    request.responseType = binary ? 'arraybuffer' : 'text';
    request.timeout = timeout;
    request.withCredentials = cookies;
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
    if (secret) request.setRequestHeader('Cache-Control', 'no-store');
    request.send(body || null);
  });

/** One a line, as "name: value". */
function readHeaders(text: string | null): Record<string, string> {
  const lines = (text ?? '').split(/\r?\n/).map((line) => /^([^:]+):(.*)$/.exec(line));
  return Object.fromEntries(lines.flatMap((line) => (line ? [[line[1]!.toLowerCase(), line[2]!.trim()]] : [])));
}
