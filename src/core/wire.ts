import axios, { AxiosError } from 'axios';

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
    message: string,
    /** The HTTP status; undefined when no reply came. */
    readonly status?: number,
    /** The body of a reply with an error status. */
    readonly data?: unknown,
    readonly timedOut = false,
  ) {
    super(message);
  }
}

const network: Wire = {
  async send({ method, url, headers, body, timeout, binary, cookies }) {
    try {
      const reply = await axios.request<string | ArrayBuffer>({
        method,
        url,
        headers,
        // Undefined would make the library drop the content type, which the server expects on every request.
        data: body ?? null,
        timeout,
        responseType: binary ? 'arraybuffer' : 'text',
        withCredentials: cookies,
        validateStatus: () => true,
        transformRequest: (data: unknown) => data,
        transformResponse: (data: unknown) => data,
      });
      const read = Object.entries(reply.headers).map(([name, value]) => [name.toLowerCase(), String(value)]);
      return { status: reply.status, headers: Object.fromEntries(read), body: reply.data ?? '' };
    } catch (error) {
      const timedOut = error instanceof AxiosError && (error.code === 'ECONNABORTED' || error.code === 'ETIMEDOUT');
      throw new RequestFailed('Connection error', undefined, undefined, timedOut);
    }
  },
  clearCookies,
};

let wire = network;

export const currentWire = () => wire;

/** Tests put a demo server in the network's place; nothing puts the network back. */
export function setWire(next: Wire | undefined) {
  wire = next ?? network;
}
