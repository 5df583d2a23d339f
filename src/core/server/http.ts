import { config } from '@/config';
import { encodeText } from '@/core/text/encode';

import { accountGeneration, CREDENTIAL_KEYS as KEYS, tokenStorage } from './credentials';
import { currentWire, NothingSent, RequestFailed, type WireRequest } from './wire';

export { RequestFailed };

export type Field = string | number | boolean | null | undefined;
/** Query parameters or form fields. Those without a value are not sent. */
export type Fields = Readonly<Record<string, Field>>;

export interface ApiOptions {
  params?: Fields;
  timeout?: number;
  /** "text" leaves JSON unread; "arraybuffer" gives bytes. */
  responseType?: 'json' | 'text' | 'arraybuffer';
  /**
   * Never sent again by itself. For every call that moves money, sends a message, gives a vehicle a command or creates
   * a record: a request that timed out may have been carried out.
   */
  once?: boolean;
  /** No screen waits for it: it leaves the connections to what one waits for. It ends with the account that asked. */
  canWait?: boolean;
  /** Asked before it is sent again: for a request that could undo what the user has done since. */
  wanted?: () => boolean;
}

export interface ApiReply {
  status: number;
  headers: Record<string, string>;
  /** The body: what its JSON says, else its text. */
  data: unknown;
}

export const HELPER = `${config.mainServer}/Helper`;
const TIMEOUT = 30_000;
const RESEND_AFTER = 2_000;
const HEADERS = {
  'Content-Type': 'application/x-www-form-urlencoded',
  Accept: 'application/json',
  'X-Requested-With': 'XMLHttpRequest',
};

/**
 * The client of the main server. The empty path is its "/Helper", where nearly every call goes; the selector stands in
 * the parameters. Refused operations are ordinary replies: see `refusal` and `accepted`.
 */
export const api = {
  get: (path: string, options: ApiOptions = {}) => request('GET', path, undefined, options),
  /** A body record is form-encoded and gets the account's parameters; a text goes as it is. */
  post: (path: string, body?: Fields | string | null, options: ApiOptions = {}) => request('POST', path, body, options),
};

/** How the task of a request begins that only asks. */
const QUESTION = /^(get|list|load|lst)/;
let changes = 0;

/**
 * While `send` runs, no change goes out again by itself: for who looks whether it has arrived. Repeated unseen, half a
 * minute later, it would undo what a colleague has done since. The questions of other screens are repeated as ever.
 */
export async function sentOnce<Result>(send: () => Promise<Result>): Promise<Result> {
  changes += 1;
  try {
    return await send();
  } finally {
    changes -= 1;
  }
}

function isChange(method: 'GET' | 'POST', params?: Fields, body?: Fields | string | null) {
  const { task } = { ...params, ...(typeof body === 'object' ? body : undefined) };
  return task ? !QUESTION.test(String(task)) : method === 'POST';
}

export function clearCookies() {
  currentWire().clearCookies();
}

/** The account's parameters as requests carry them now; none when nobody is signed in. */
export function accountParams(): Fields {
  const token = tokenStorage.syncGet(KEYS.TOKEN);
  if (!token) return {};
  return {
    acc_token: token,
    acc_id: tokenStorage.syncGet(KEYS.ACC_ID),
    acc_sid: tokenStorage.syncGet(KEYS.SUB_ID),
    acc_pt: tokenStorage.syncGet(KEYS.PARTNER),
    acc_spt: tokenStorage.syncGet(KEYS.S_PARTNER),
    acc_pti: tokenStorage.syncGet(KEYS.PTI),
    acc_psi: tokenStorage.syncGet(KEYS.PSI),
  };
}

export function encodeFields(fields: Fields): string {
  return Object.entries(fields)
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([name, value]) => `${encodeText(name)}=${encodeText(String(value))}`)
    .join('&');
}

async function request(
  method: 'GET' | 'POST',
  path: string,
  body: Fields | string | null | undefined,
  options: ApiOptions,
) {
  const url = resolve(path);
  // The session belongs to the main server; any other host would learn it.
  const own = isMainServer(url);
  const asked = accountGeneration();
  if (options.canWait) {
    // The session may be renewed meanwhile: what speaks for it is written afterwards.
    await currentWire().giveWay?.();
    if (asked !== accountGeneration()) throw new NothingSent();
  }
  const once = options.once || (changes > 0 && isChange(method, options.params, body));
  const signedIn = tokenStorage.syncGet(KEYS.TOKEN) !== '';
  const account = () => (own ? accountParams() : {});
  // Encoded once: a second sending carries exactly the first body.
  const encoded = typeof body === 'object' && body ? encodeFields({ ...body, ...account() }) : (body ?? undefined);
  const send = () => {
    const query = { ...options.params, ...(method === 'GET' && account()), _rnd: Date.now() };
    return exchange(
      {
        method,
        url: withQuery(url, query),
        headers: HEADERS,
        body: encoded,
        timeout: options.timeout ?? TIMEOUT,
        binary: options.responseType === 'arraybuffer',
        cookies: own,
        secret: own,
      },
      options.responseType === 'text',
    );
  };
  try {
    return await send();
  } catch (error) {
    if (once || !(error instanceof RequestFailed) || error.status !== undefined) throw error;
    await new Promise((done) => setTimeout(done, RESEND_AFTER));
    // One account's request must not be carried out for the next one.
    if (signedIn && asked !== accountGeneration()) throw error;
    if (options.wanted && !options.wanted()) throw error;
    return send().catch((second: unknown) => {
      // The first one may have arrived all the same.
      throw second instanceof NothingSent ? error : second;
    });
  }
}

async function exchange(sent: WireRequest, asText = false): Promise<ApiReply> {
  const { status, headers, body } = await currentWire().send(sent);
  const data = typeof body !== 'string' || asText ? body : readBody(body);
  if (status < 200 || status > 299) throw new RequestFailed('Server error', status, data);
  return { status, headers, data };
}

function readBody(body: string): unknown {
  try {
    return JSON.parse(body);
  } catch {
    return body;
  }
}

function resolve(path: string) {
  if (!path) return HELPER;
  if (/^https?:\/\//i.test(path)) return path;
  return path.startsWith('/') ? config.mainServer + path : `${HELPER}/${path}`;
}

function isMainServer(url: string) {
  const origin = /^https?:\/\/[^/?#\\]+/i.exec(url)?.[0];
  return origin?.toLowerCase() === config.mainServer.toLowerCase();
}

export function withQuery(url: string, fields: Fields) {
  const query = encodeFields(fields);
  return query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url;
}

export interface DirectOptions {
  method?: WireRequest['method'];
  headers?: Record<string, string>;
  params?: Fields;
  /** A record is sent as JSON. */
  body?: string | FormData | object;
  timeout?: number;
  responseType?: ApiOptions['responseType'];
}

/**
 * The few requests that go around `api`: uploads, the video relay, storage servers, the update manifest. Sent as given:
 * once, without account parameters, time-out or cache-buster unless named here.
 */
export function direct(url: string, options: DirectOptions = {}): Promise<ApiReply> {
  const { body } = options;
  const own = isMainServer(resolve(url));
  const json = typeof body === 'object' && !(body instanceof FormData);
  return exchange(
    {
      method: options.method ?? (body === undefined ? 'GET' : 'POST'),
      url: withQuery(resolve(url), options.params ?? {}),
      headers: { ...(json && { 'Content-Type': 'application/json' }), ...options.headers },
      body: json ? JSON.stringify(body) : (body as string | FormData | undefined),
      timeout: options.timeout ?? 0,
      binary: options.responseType === 'arraybuffer',
      cookies: own,
      secret: own,
    },
    options.responseType === 'text',
  );
}
